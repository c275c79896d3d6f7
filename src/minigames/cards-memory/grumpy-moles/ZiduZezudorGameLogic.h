#pragma once

#include "minigame/framework/spawning/MinigamePoints.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/models/MinigameCorrectnessCounter.h"
#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/models/MinigameScorer.h"
#include "minigame/models/MinigameTimerWithGracePeriod.h"
#include "minigame/models/rounds/MinigameTargets.h"
#include "minigame/ui/actors/MinigameVFXPlayer.h"
#include "minigames/cards-memory/grumpy-moles/Club.h"
#include "minigames/cards-memory/grumpy-moles/ZiduZezudorAudio.h"
#include "minigames/cards-memory/grumpy-moles/ZiduZezudorHotStreak.h"
#include "minigames/cards-memory/grumpy-moles/ZiduZezudorMinigameData.h"
#include "minigames/cards-memory/grumpy-moles/ZiduZezudorMole.h"

namespace Tandrel::ZiduZezudor {

/// Spawns moles and judges the strikes. Striking an angry mole is correct. Striking a happy one is an error,
/// and so is letting an angry one sink. A strike at the ground doesn't count.
class ZiduZezudorGameLogic : public GameLogicController {
 public:
  Event<> onCorrectTarget, onErrorTarget;  ///< An angry or a happy mole has been struck and counted.
  Event<ZiduZezudorMole&> onMolePoked;

  /// The moles that are out, oldest first.
  const std::vector<Ref<ZiduZezudorMole>>& moles() const { return _moles; }

  /// Lays out the empty burrows for that complexity level, and fits the camera to them.
  void SetupGame(int complexityIndex);
  /// The first mole comes in the next frame.
  void StartSpawningRoutine();
  void StopSpawningRoutine();
  Ref<ZiduZezudorMole> SpawnMole(ZiduZezudorBurrow& burrow);
  /// The finale: all moles sink, then a happy-looking one comes up in every burrow to watch the fireworks.
  void StartEndingSequenceRoutine(Event<> onComplete);

 private:
  void OnEnableModule() override;
  void OnDisableModule() override { _moles.clear(); }
  void ResizeCamera(const ZiduZezudorBurrowGridConfig& gridConfig);
  void OnAdaptivenessValueChanged(float value);
  Routine SpawningRoutine();
  Routine EndingSequenceRoutine(Event<> onComplete);
  void OnClubHit(const ClubHitResult& hitResult);
  void CorrectTargetHit();
  void IncorrectTargetHit();
  void CountError();
  void OnMoleDespawn(ZiduZezudorMole& mole);
  void OnStreakActive();

  Needs<MinigameTimerWithGracePeriod> _timer{*this, Optional};
  Needs<MinigameAdaptiveness> _adaptiveness{*this};
  Needs<MinigameGamingAdaptivenessDriver> _adaptivenessDriver{*this};
  Needs<MinigameVFXPlayer> _vfxPlayer{*this};
  Needs<MinigameTargets> _targets{*this};
  Needs<MinigameScreenPoints> _screenPoints{*this};
  Needs<MinigameScorer> _scorer{*this};
  Needs<MinigameCorrectnessCounter> _correctness{*this};
  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this};
  Needs<Club> _club{*this};
  Needs<ZiduZezudorMinigameData> _data{*this};
  Needs<ZiduZezudorAudio> _audio{*this};
  Needs<ZiduZezudorHotStreak> _hotStreak{*this};
  Needs<ZiduZezudorBurrows> _burrows{*this};
  std::vector<Ref<ZiduZezudorMole>> _moles;
  float _curMoleSpawnRate = 1;
  RoutineHandle _spawningRoutine;
};

}  // namespace Tandrel::ZiduZezudor
