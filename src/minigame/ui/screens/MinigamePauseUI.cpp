#include "minigame/ui/screens/MinigamePauseUI.h"

#include "app-frame/audio/AudioSwitch.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/PlayButton.h"
#include "progress/MinigameVariables.h"

namespace Tandrel {

static void LetDownHammock(Hush& hush) {
  const auto hammock = hush.LetDown({0, 150}, {1088, 600}, 1012);
  hammock->Fill().Add<Image>("hammock-back");
  const auto puffin = hammock->At(Centre, {-20, 60}).Add<Puffin>(510);
  puffin->object().localAngles({0, 0, 64});
  puffin->isRealTime = true;
  puffin->SetAnimation("nap", true);
  hammock->Fill().Add<Image>("hammock-front");
  const auto snore = hammock->At(Centre, {-300, 250}).Add<Image>("zzz", 120);
  snore->isLight = true;
  snore->Attach<Moving>(Moving::Way{.move = {8, 12}, .turn = 6, .isRealTime = true});
}

static Ref<IconButton> AddSideButton(Hush& hush, const std::string& sign, float x) {
  const auto button = hush.At(Centre, {x, -340}).Add<IconButton>(sign, Theme::otherAction);
  button->object().localScale(.7f);
  return button;
}

static void AddSwitch(Hush& hush, const std::string& sign, float x, Ref<AudioSwitch> sound) {
  const auto button = AddSideButton(hush, sign, x);
  const auto show = [=] { button->icon->picture(sound->value() ? sign : sign + "-off"); };
  button->onClicked += [=] {
    sound->value(!sound->value());
    show();
  };
  show();
}

void MinigamePauseUI::OnEnableModule() {
  // Who has skipped the tutorial still plays the game.
  for (const Ref<Node>& node : {flow->initialize, flow->gameStart, flow->roundStart})
    Listen(node->onVisit, [] { MinigameVariables::didSkip->value(false); });
  ShowDuring(flow->gamePause);
}

void MinigamePauseUI::Build(Hush& hush) {
  LetDownHammock(hush);
  AddSwitch(hush, "music", -480, BGMSwitch);
  AddSwitch(hush, "sounds", -290, SFXSwitch);
  hush.At(Centre, {0, -330}).Add<PlayButton>(270)->onClicked += {flow->gamePause, &Node::PopUntilRemoved};
  AddSideButton(hush, "to-ship", 290)->onClicked += {flow->quit, &Node::Set};
  if (_hasSkipButton && _info->type == MinigameType::Minigame) {
    AddSideButton(hush, "skip", 480)->onClicked += {this, &MinigamePauseUI::Skip};
  }
}

void MinigamePauseUI::Skip() {
  MinigameVariables::didSkip->value(true);
  flow->exit->Set();
}

}  // namespace Tandrel
