#pragma once

#include "minigame/models/MinigameComplexity.h"
#include "minigame/models/MinigameLives.h"
#include "minigame/models/MinigameScorer.h"
#include "minigame/ui/input/MinigameInputUI.h"
#include "minigames/cards-memory/egg-bounce/RiziAudio.h"
#include "minigames/cards-memory/egg-bounce/RiziMinigameData.h"
#include "minigames/cards-memory/egg-bounce/RiziMinigameHUDUI.h"

namespace Tandrel::Rizi {

/// The rules: a press launches the first egg, each paddle hit scores, and a life is lost when no flying egg
/// is left. The game grows harder while an egg flies, and eases after each lost life.
class RiziGameLogic : public GameLogicController {
 public:
  Event<> onErrorEvent;  ///< A life has been lost.
  Event<Pointer&> onDiskDown, onDiskUp;
  Event<> onEggPaddleHit;
  Event<const RiziEgg&> onEggGone;  ///< An egg has got past a paddle, or has been cleared away.

  bool isEggLaunched() const { return _isEggLaunched; }
  /// Whether eggs wait for a press: before their launch, and again after a pause or help.
  bool isWaitingForPress() const { return !data->eggs.empty() && (!_isEggLaunched || _areEggsHeld); }
  bool isAlive() const { return _lives->Get(0)->isAlive(); }
  /// The disks in use that nobody holds.
  std::vector<Ref<DiskUI>> freeDisks() const;

  void SetupEntry() { _lives->ResetupAll(); }
  void SetupGame();
  void SetupRound();
  /// Clears the eggs away, which costs no life.
  void EndRound();
  void PauseEggs(bool isPaused);

 protected:
  virtual bool OnDiskDownStartGameExtraCondition() const { return true; }
  virtual void ScoreAndCaveColourIncreased();

  Needs<RiziMinigameData> data{*this};

 private:
  void OnEnableModule() override;
  void OnLateFrame() override;
  RiziPaddle& PaddleOn(InputOrientation side) const;
  void OnDiskUIDown(Pointer& finger, DiskUI& disk, RiziPaddle& paddle);
  void OnDiskUIUp(Pointer& finger, DiskUI& disk, RiziPaddle& paddle);
  void LaunchEgg();
  void HoldEggs(bool value);
  void StartAdaptivity();
  void StopAdaptivity();
  Routine AdaptivityRoutine(float frequency, void (RiziMinigameData::*onTimesUp)());

  void OnEggsSpawn();
  void OnEggHitPaddle();
  void OnEggHitEgg();
  void OnEggHitCave();
  void OnEggDespawn(Ref<RiziEgg> egg);
  void LoseLife();
  void CheckLives();

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameComplexity> _complexity{*this};
  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<MinigameLives> _lives{*this};
  Needs<MinigameScorer> _scorer{*this};
  Needs<RiziMinigameHUDUI> _hud{*this};
  Needs<RiziAudio> _audio{*this};
  std::vector<RoutineHandle> _adaptivity;
  bool _isEggLaunched = false, _areEggsHeld = false;
};

}  // namespace Tandrel::Rizi
