#pragma once

#include "engine/test/Finger.h"
#include "minigame/test/MinigameTest.h"
#include "minigame/ui/tutorial/Mark.h"
#include "minigames/search-shooters/aiming/AimingGameLogic.h"

namespace Tandrel::Aiming {

/// Plays an aiming game with one finger.
class AimingTest : public MinigameTest {
 protected:
  DiskUI& disk() const { return *the<MinigameInputDiskUI>().orientationLookup[hand]; }
  MinigameTargets& targets() const { return the<MinigameTargets>(); }

  /// Runs until the disk is open. False once the game or its tutorial is over.
  bool WaitForDisk() {
    int frames = 0;  // it is open for a frame or two between the steps of the flow
    const bool isOpen = RunUntil([&] {
      if (isOver() || game->flow->onBoardingEnd->isCurrent()) return true;
      frames = disk().IsInteractable() ? frames + 1 : 0;
      return frames > 4;
    });
    EXPECT_TRUE(isOpen) << "The disk stays closed";
    return isOpen && !isOver() && !game->flow->onBoardingEnd->isCurrent();
  }

  /// Presses the disk until the shot is armed, and for longer than a tap lasts.
  void Hold() {
    finger.Press(disk());
    Run(.5f);
  }

  /// Slides the ring onto the mark.
  void AimAt(const Mark& mark) {
    const LollipopUI& lollipop = *the<MinigameInputLollipopUI>().orientationLookup[hand];
    const Vec2 stick = *Mark(lollipop.reticle()).place() - lollipop.object().anchoredPosition();
    finger.MoveTo((*mark.place() - stick) / canvasUnitsPerFieldUnit);
  }

  /// Lets go, and runs until the shot has been judged.
  void LetGo() {
    bool isJudged = false;
    AimingGameLogic& logic = the<AimingGameLogic>();
    std::vector<Subscription> listening;
    for (Event<>* verdict :
         {&logic.onCorrectTarget, &logic.onErrorTarget, &logic.onCloseMissTarget, &logic.onFumble}) {
      listening.push_back(verdict->Add([&] { isJudged = true; }));
    }
    finger.Release();
    RunUntil([&] { return isJudged || isOver(); }, 5);
    for (const Subscription& handler : listening) handler->Remove();
  }

  /// The target on which the tutorial's ring comes to rest; nothing if it does on none.
  Ref<GameTarget> WaitForDemonstration() {
    const Mark ring(the<MinigameInputLollipopUI>().orientationLookup[hand]->reticle());
    Ref<GameTarget> shown;
    int frames = 0;
    RunUntil([&] {
      const Ref<GameTarget> before = std::exchange(shown, nullptr);
      for (const Ref<GameTarget>& target : targets().allTargets()) {
        const std::optional<Vec2> place = Mark(target).place();
        if (target->isActiveAndEnabled() && place && Length(*place - *ring.place()) < 30) shown = target;
      }
      frames = shown && shown == before ? frames + 1 : 0;
      return frames > 20;
    });
    return shown;
  }

  void Shoot(const Mark& mark) {
    Hold();
    AimAt(mark);
    LetGo();
  }

  InputOrientation hand = InputOrientation::Right;
  Finger finger;
};

}  // namespace Tandrel::Aiming
