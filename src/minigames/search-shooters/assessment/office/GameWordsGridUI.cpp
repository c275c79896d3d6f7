#include "minigames/search-shooters/assessment/office/GameWordsGridUI.h"
#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenery/PressedBySlides.h"
#include "engine/core/Random.h"
#include "minigame/ui/tutorial/Mark.h"

namespace Tandrel::ReadingAssessor {

static constexpr Vec2 middle{366, 56}, stampSize{244, 252};
static constexpr float gap = 6, fullHeight = 556;
static constexpr int columns = 3;

GridButton::GridButton(Color paper) : paper(paper) {
  rect().size = stampSize;
  Fill().Add<Image>("postage-stamp");
  Fill(34).Add<Panel>(Surface{.top = paper, .bottom = Blend(paper, white, .45f), .radius = 14});
  _letter = At(Centre, {0, 4}).Add<Label>("", Theme::display);
  _picture = Fill(48).Add<Image>();
  Attach<PressedBySlides>();  // a stamp asks to be carried to the letter
}

void GridButton::SetGameElement(GameElementRef gameElement) {
  if (!gameElement) return;
  _gameElement = std::move(gameElement);
  const bool isLetter = _gameElement->letterKey != LetterKey::NONE;
  _letter->text(isLetter ? std::string{LetterKeyUtility::GetCharForLetterKey(_gameElement->letterKey)} : "");
  _picture->SetActive(!isLetter);
  _picture->picture(_gameElement->image);
  _picture->color = _gameElement->imageColor;
}

GameWordsGridUI::GameWordsGridUI() {
  static constexpr Color papers[] = {0xFFB59E_rgb, 0xFFD98A_rgb, 0xB9E2B4_rgb,
                                     0x9FDDE2_rgb, 0xB3CBF5_rgb, 0xDDBDEB_rgb};
  Surface sheet = Theme::card;
  sheet.top = 0xF6E0B8_rgb;
  sheet.bottom = 0xE9C691_rgb;
  _sheet = At(Centre, middle).Size(800, fullHeight).Add<Panel>(sheet);
  const auto grid = _sheet->At(Centre).Add<Grid>(columns, gap);
  _look = grid->Attach<CanvasGroup>();
  AddPegs(*this, middle.x, 246);
  for (const Color paper : papers) {
    const auto button = _buttons.emplace_back(grid->Add<GridButton>(paper));
    button->onClicked += {this, [=, this] { Select(*button); }};
  }
}

void GameWordsGridUI::PopulateGrid(GameElementSet choices) {
  if (_stuck) _stuck->object().Destroy();
  Random::Shuffle(choices);
  for (size_t i = 0; i < _buttons.size(); ++i) {
    _buttons[i]->SetActive(i < choices.size());
    if (i < choices.size()) _buttons[i]->SetGameElement(choices[i]);
  }
  // A single row hangs on a sheet half as high.
  const float cut = int(choices.size()) > columns ? 0 : stampSize.y + gap;
  _sheet->rect().size.y = fullHeight - cut;
  _sheet->object().anchoredPosition(middle + Vec2{0, cut / 2});
}

void GameWordsGridUI::ToggleGridInteractability(bool value) {
  for (const Ref<GridButton>& button : _buttons) button->interactable(value);
  _look->alpha = value ? 1 : closedAlpha;
}

std::vector<Ref<GridButton>> GameWordsGridUI::buttons() const {
  std::vector<Ref<GridButton>> shown = _buttons;
  std::erase_if(shown, [](const Ref<GridButton>& button) { return !button->object().activeSelf(); });
  return shown;
}

Ref<GridButton> GameWordsGridUI::ButtonOf(const GameElementRef& element) const {
  for (const Ref<GridButton>& button : buttons()) {
    if (button->gameElement() == element) return button;
  }
  return {};
}

// The letter stays for as long as a stamp is on it.
void GameWordsGridUI::OnHide() { office->HoldLetter(bool(_stuck)); }

void GameWordsGridUI::Select(const GridButton& button) {
  ToggleGridInteractability(false);
  Stick(button);
  onButtonSelected(button.gameElement());
}

void GameWordsGridUI::Stick(const GridButton& button) {
  if (_stuck) _stuck->object().Destroy();
  const Vec2 from = Mark(Ref<SceneObject>(button.object())).place().value_or(Vec2());
  const auto copy = _stuck = office->air().At(Centre, from).Add<GridButton>(button.paper);
  copy->SetGameElement(button.gameElement());
  AudioChannel::Play(FindEffect("post-paper"));
  copy->Animate({.seconds = .5f, .ease = EaseType::EaseInOutCubic, .step = [=](float way) {
                   copy->object().anchoredPosition(Blend(from, PostOffice::postagePlace, way));
                   copy->object().localScale(Blend(1.f, .36f, way));
                   copy->object().localAngles({0, 0, -6 * way});
                 }});
  After(1.4f, [=, this] {
    if (copy) copy->object().Destroy();
    office->HoldLetter(isShown());
  });
}

}  // namespace Tandrel::ReadingAssessor
