#include "minigames/cards-memory/snap/SnapMinigameUI.h"

#include "app-frame/juice/JuiceMachine.h"
#include "app-frame/scenery/PressedBySlides.h"
#include "engine/ui/Button.h"
#include "foundation/movement/Gestures.h"

namespace Tandrel::Snap {

namespace {

/// Pops its button in and out. The button starts hidden.
class Entrance : public Component {
 public:
  Entrance() {
    _group->alpha = 0;
    _group->interactable(false);
  }

  void Show() { Move(true, Theme::appear); }
  void Hide() { Move(false, Theme::leave); }

 private:
  void Move(bool isIn, const Motion& motion) {
    _group->blocksRaycasts = isIn;
    _group->interactable(isIn);
    _juice.flows = {{.duration = motion.seconds,
                     .actions = {{.actionType = JuiceAction::Alpha, .floatValue = isIn ? 1.f : 0.f},
                                 {.actionType = JuiceAction::ScaleUniform,
                                  .floatValue = isIn ? 1 : .5f,
                                  .easing = motion.ease}}}};
    _juice.Play(false);
  }

  const Ref<CanvasGroup> _group = Attach<CanvasGroup>();
  JuiceMachine _juice{*this};
};

struct Styles {
  ButtonStyle draw = Theme::otherAction, slap = Theme::action;

  explicit Styles(float size) {
    draw.height *= size;
    slap.height *= size;
  }
  /// Two players have three buttons, which must leave room for the cards.
  static const Styles& For(int playerCount) {
    static const Styles one(1), two(.83f);
    return playerCount == 1 ? one : two;
  }
};

Ref<Button> AddButton(const Spot& spot, const std::string& picture, const ButtonStyle& style) {
  const Ref<SceneObject> place = spot.Size(style.height, style.height).Add("Place");
  const Ref<Button> button = place->At(Centre).Add<IconButton>(picture, style);
  button->Attach<PressedBySlides>();
  button->interactable(false);
  button->Attach<Entrance>();
  return button;
}

}  // namespace

SnapMinigameUI::SnapMinigameUI(int playerCount) {
  const Styles& styles = Styles::For(playerCount);
  _drawButton = AddButton(playerCount == 1 ? At(BottomLeft) : At(Bottom, {0, -34}), "draw-card", styles.draw);
  _drawButton->onClicked += {this, [this] { onDrawButtonClicked(); }};
  for (const Spot& place : {At(BottomRight), At(BottomLeft)}) {
    _snapButtons.push_back(AddButton(place, "slap", styles.slap));
    _snapButtons.back()->onClicked += {this, [this] { onSnapButtonClicked(); }};
  }
  EnableSnapButtons(playerCount);
}

void SnapMinigameUI::OnEnableModule() {
  Listen(_flow->onBoardingStart->onVisit, [this] {
    HideDrawButton();
    HideSnapButtons();
    After(1, [this] { Show(); });
  });
  Listen(_flow->onBoardingStart->onLeave, &MinigameUI::Hide);
  Listen(_flow->gameStart->onVisit, [this] {
    ShowDrawButton();
    ShowSnapButtons();
    Show();
  });
  Listen(_flow->gameEnd->onVisit, &MinigameUI::Hide);
  Listen(_flow->onInterrupted, &SnapMinigameUI::MakeWay);
}

std::vector<Ref<Button>> SnapMinigameUI::snapButtons() const {
  std::vector<Ref<Button>> buttons = _snapButtons;
  std::erase_if(buttons, [](const Ref<Button>& button) { return !button->object().activeSelf(); });
  return buttons;
}

void SnapMinigameUI::EnableSnapButtons(int playerCount) {
  for (int place = 0; const Ref<Button>& button : _snapButtons) button->SetActive(place++ < playerCount);
}

void SnapMinigameUI::SetInteractability(bool value) {
  canvasGroup()->interactable(value);
  SetDrawButtonInteractability(value);
  SetSnapButtonInteractability(value);
}

void SnapMinigameUI::SetDrawButtonInteractability(bool isInteractable) {
  _drawButton->interactable(isInteractable);
}

void SnapMinigameUI::SetSnapButtonInteractability(bool isInteractable) {
  for (const Ref<Button>& button : _snapButtons) button->interactable(isInteractable);
}

void SnapMinigameUI::Beckon() {
  for (const Ref<Button>& button : object().GetAllBelow<Button>()) {
    if (button->interactable()) Gestures::Bump(*button->object().parent(), .6f, .3f);
  }
}

void SnapMinigameUI::ShowDrawButton() { _drawButton->Get<Entrance>()->Show(); }
void SnapMinigameUI::HideDrawButton() { _drawButton->Get<Entrance>()->Hide(); }

void SnapMinigameUI::ShowSnapButtons() {
  for (const Ref<Button>& button : snapButtons()) button->Get<Entrance>()->Show();
}

void SnapMinigameUI::HideSnapButtons() {
  for (const Ref<Button>& button : snapButtons()) button->Get<Entrance>()->Hide();
}

}  // namespace Tandrel::Snap
