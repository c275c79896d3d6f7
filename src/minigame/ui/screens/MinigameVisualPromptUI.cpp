#include "minigame/ui/screens/MinigameVisualPromptUI.h"

#include "app-frame/scenery/PlayButton.h"
#include "literacy/lumaglyph/LumaglyphLayoutContainer.h"
#include "minigame/ui/MinigameDelayedLumaglyphController.h"
#include "minigame/ui/screens/ReadingStyle.h"

namespace Tandrel {

constexpr Vec2 wordBoard{1160, 520}, pictureBoard{580, 580};
constexpr float frame = 26, letterSize = 200, loneLetterSize = 290;

static TextStyle Fitting(const std::string& text, float size) {
  return ReadingStyleToFit(text, size, wordBoard.x - 2 * (frame + Theme::wideGap));
}

MinigameVisualPromptUI::MinigameVisualPromptUI()
    : MinigameHushUI(Question, false), _plainTextFontSize(letterSize) {}

void MinigameVisualPromptUI::OnEnableModule() {
  const auto come = [this] {
    if (_info->promptMode == MinigamePromptMode::Visual) Show();
  };
  Listen(flow->roundPrompt->onVisit, come);
  Listen(flow->roundPrompt->onResume, come);
  Listen(flow->roundPrompt->onSuspend, &MinigameUI::Hide);
  Listen(flow->roundPrompt->onLeave, &MinigameUI::Hide);
  Listen(_target->onChanged, [this](GameElementRef element) { gameElement(std::move(element)); });
}

void MinigameVisualPromptUI::Build(Hush& hush) {
  hush.takesTouch = false;
  const Vec2 size = mode == Mode::Image ? pictureBoard : wordBoard;
  const auto board = hush.LetDown({0, 110}, size, size.x * .6f, 0, false)->Fill().Add<Panel>(Theme::wood);
  board->surface.radius = Theme::page.radius + frame;
  _page = board->Fill(frame).Add<Panel>(Theme::page);
  Present();

  _nextButton = board->At(Centre, {0, -size.y / 2 - 150}).Add<PlayButton>();
  _nextButton->SetActive(_hasNextButton);
  _nextButton->onClicked += {this, [this] {
                               canvasGroup()->interactable(false);
                               onNextButtonClicked();
                               flow->roundPrompt->PopUntilRemoved();
                             }};
}

void MinigameVisualPromptUI::Present() {
  if (!isShown()) return;
  if (_view) _view->object().Destroy();
  if (!_gameElement) return;

  const GPCText& words = _gameElement->gPCText;
  if (mode == Mode::Image) {
    const auto picture = _page->Fill(Theme::gap).Add<Image>();
    picture->picture(_gameElement->image);
    picture->color = _gameElement->imageColor;
    _view = picture;
  } else if (mode == Mode::PlainText) {
    _view = _page->At(Centre).Add<Label>(words.text(), Fitting(words.text(), _plainTextFontSize));
  } else {
    const bool isLetter = _gameElement->letterKey != LetterKey::NONE;
    const auto word = _page->At(Centre).Add<LumaglyphLayoutContainer>(
        words, Fitting(words.text(), isLetter ? loneLetterSize : letterSize));
    if (isLetter) word->lumaglyph->drawMode = LumaglyphDrawModes::letter;
    if (drawMode) word->lumaglyph->drawMode = drawMode;
    word->lumaglyph->Attach<MinigameDelayedLumaglyphController>();
    _view = word;
  }
}

void MinigameVisualPromptUI::gameElement(GameElementRef value) {
  if (std::exchange(_gameElement, value) != value) Present();
}

void MinigameVisualPromptUI::plainTextFontSize(float value) {
  _plainTextFontSize = value;
  if (mode == Mode::PlainText) Present();
}

void MinigameVisualPromptUI::ShowNextButton(bool value) {
  _hasNextButton = value;
  if (_nextButton) _nextButton->SetActive(value);
}

}  // namespace Tandrel
