#pragma once

#include "minigame/framework/spawning/MinigamePoints.h"
#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/models/MinigameLifecycle.h"
#include "minigame/models/rounds/MinigameTargets.h"
#include "minigame/ui/SoundSets.h"
#include "minigame/ui/actors/MinigameObstacles.h"
#include "minigame/ui/actors/MinigameVFXPlayer.h"
#include "minigames/search-shooters/roomtidy/RoomTidyBox.h"

namespace Tandrel::RoomTidy {

/// Fills the room, and judges each thing that meets a chest.
class RoomTidyGameLogic : public GameLogicController {
 public:
  using Matchables = std::vector<Ref<RoomTidyMatchable>>;

  Event<> onCorrectTarget, onErrorTarget;
  Event<> onCloseMiss;       ///< A thing has bumped into a wrong chest on its way along the row.
  Event<> onMatchableBoxed;  ///< After each of those three.
  Event<> onGrab;

  bool showsEveryAnswer = false;  ///< Else a thing's chest gapes only after two mistakes with it.

  /// The things that are still to be sorted.
  const Matchables& matchables() const { return _matchables; }
  bool isRoomCleared() const { return _isRoomCleared; }
  /// The element of the thing that met a chest last.
  const GameElementRef& lastBoxed() const { return _lastBoxed; }
  /// The last of the chests that would take the thing.
  Ref<RoomTidyBox> BoxFor(const RoomTidyMatchable& matchable) const;

  void SetupGame() { _obstacles->Spawn({Vec3()}); }
  /// The things wait off the screen until they are scattered.
  void SetupRound(const RoundElements& roundElements);
  void StartScatterMatchablesRoutine();
  void SetMatchableInteractable(bool value);
  /// Says the sound of the chest that was met last, with the word if it fits. Answers how long that takes.
  float SoundOutPlacement() { return _audio->SayAside(_placementClips); }

 private:
  void OnEnableModule() override;
  void CleanupMatchables();
  Routine ScatterMatchablesRoutine(std::vector<Vec3> points);
  void OnGrabMatchable(Ref<RoomTidyMatchable> matchable);
  void OnCorrectMatch(const RoomTidyBox& box, Ref<RoomTidyMatchable> matchable);
  void OnIncorrectMatch(const RoomTidyBox& box, Ref<RoomTidyMatchable> matchable);
  void UpdateHunger();

  Needs<MinigameTargets> _targets{*this};
  Needs<MinigameScreenPoints> _screenPoints{*this};
  Needs<MinigameVFXPlayer> _vfxPlayer{*this};
  Needs<MinigameObstacles> _obstacles{*this};
  Needs<RoomTidyMinigameData> _data{*this};
  Needs<RoomTidyAudio> _audio{*this};
  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
  Matchables _matchables;
  GameElementRef _lastBoxed;
  AudioClips _placementClips;
  RoutineHandle _scattering;
  bool _isRoomCleared = false;
};

}  // namespace Tandrel::RoomTidy
