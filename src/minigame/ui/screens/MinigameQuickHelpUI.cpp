#include "minigame/ui/screens/MinigameQuickHelpUI.h"

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/PlayButton.h"
#include "engine/core/Time.h"
#include "engine/input/Pointers.h"

namespace Tandrel {

void MinigameQuickHelpUI::Build(Hush& hush) {
  _puffin = hush.LetDownPuffin({0, -400}, 600);
  const auto speech = _puffin->object().parent()->At(Centre, {330, 700}).Add<Image>("speech", 320);
  speech->At(Centre, {-76, 26}).Add<Image>("help", 170, Theme::ink);
  speech->At(Centre, {48, 20})
      .Add<Image>("tutorial-hand", 170)
      ->Attach<Moving>(Moving::Way{.move = {6, -10}, .seconds = .5f, .isRealTime = true});

  // Neither button is a tick or a cross, which a child would take for the answers to the game's own question.
  _yes = hush.Named("yes").At(Centre, {-480, -150}).Add<IconButton>("ear", Theme::otherAction);
  _yes->Attach<Moving>(Moving::Way{.move = {0, 7}, .seconds = .6f, .isRealTime = true});
  const auto no = hush.Named("no").At(Centre, {480, -150}).Add<PlayButton>(Theme::otherAction.height);
  no->isPointedOut = false;
  _no = no;

  _yes->onClicked += {this, &MinigameQuickHelpUI::PlayInstructions};
  _no->onClicked += {flow->helpScreen, &Node::PopUntilRemoved};
  Speak(Offer());
}

// Nothing but the child's answer ends the screen, so the question must not be missed. A child who has gone
// away isn't asked all night.
Routine MinigameQuickHelpUI::Offer() {
  constexpr double patience = 15, longestSilence = 180;
  const auto isSomebodyThere = [] {
    return Time::unscaledNow() - Pointers::Current().latest().downTime() < longestSilence;
  };
  while (true) {
    co_await Say(FindVoice("screens.help.1"), _puffin);
    co_await RealSeconds(patience);
    co_await Until(isSomebodyThere);
  }
}

Routine MinigameQuickHelpUI::Explain() {
  if (isShown()) {
    _yes->SetActive(false);
    _no->SetActive(false);
  }
  if (instructionVOX) co_await Say(instructionVOX, _puffin);
  co_await EndOfFrame();
  if (isShown()) flow->helpScreen->PopUntilRemoved();
  onInstructionsPlayed();
}

}  // namespace Tandrel
