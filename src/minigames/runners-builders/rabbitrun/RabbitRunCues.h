#pragma once

#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/input/MinigamePlayer.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunAudio.h"

namespace Tandrel::RabbitRun {

/// Plays the sounds of every rabbit, and of what it meets.
class RabbitRunAudioController : public MinigameModule {
  void OnEnableModule() override;
  void Sound(Event<>& cue, const Ref<SFXAudioEvent>& effect, int layer = 0);

  Needs<RabbitRunAudio> _audio{*this};
  Needs<MinigamePlayer> _players{*this};
  Needs<MinigameFlow> _flow{*this};
};

/// Comments on the run, on a source of its own. A line is dropped while another one is being said.
class RabbitRunMinigameVoxManager : public Component {
 public:
  Ref<VOXAudioEvent> getPickable = FindVoice("rabbitrun.pickup.1"),
                     straightGetPickables = FindVoice("rabbitrun.pickup.2"),
                     successfulJump = FindVoice("rabbitrun.cleared.1"),
                     straightSuccessfulJump = FindVoice("rabbitrun.cleared.2"),
                     hitObstacle = FindVoice("rabbitrun.bump.1"),
                     straightHitObstacles = FindVoice("rabbitrun.bump.2"),
                     singlePlayerStart = FindVoice("rabbitrun.start.1"),
                     multiplayerStart = FindVoice("rabbitrun.twostart.1"),
                     welcome = FindVoice("rabbitrun.welcome.1"),
                     singlePlayerEnd = FindVoice("rabbitrun.end.1"),
                     multiplayerEnd = FindVoice("rabbitrun.twoend.1"),
                     correctTarget = FindVoice("rabbitrun.target.1"),
                     wrongTarget = FindVoice("rabbitrun.target.2"),
                     pleaseWaitForNextTarget = FindVoice("rabbitrun.target.3");

  // The third pickup or jump in a row is praised, and the fifth more so. A hit breaks both rows.
  void GetPickableEvent() { Praise(_consecutiveGetPickables, getPickable, straightGetPickables); }
  void SuccessfulJumpEvent() { Praise(_consecutiveSuccessfulJump, successfulJump, straightSuccessfulJump); }
  void HitObstacleEvent();

  void StartGameEvent(int playerCount);
  void EndGameEvent(int playerCount);
  void WelcomeEvent() { Play(welcome); }
  void CorrectTargetEvent() { Play(correctTarget); }
  void WrongTargetEvent() { Play(wrongTarget); }
  void PleaseWaitForNextTargetEvent() { Play(pleaseWaitForNextTarget); }

 private:
  void Praise(int& inARow, const Ref<VOXAudioEvent>& praise, const Ref<VOXAudioEvent>& streak);
  void Play(const Ref<VOXAudioEvent>& line);

  const Ref<AudioSource> _source = Attach<AudioSource>();
  int _consecutiveSuccessfulJump = 0, _consecutiveGetPickables = 0, _consecutiveHitObstacles = 0;
};

/// Chimes for what has gone well, on a source of its own.
class RabbitRunMinigameSFXManager : public Component {
 public:
  Ref<SFXAudioEvent> collectPickable = FindEffect("rabbitrun-basket"),
                     successfulJump = FindEffect("rabbitrun-cleared");

  void CollectPickUpEvent() { collectPickable->Play(_source); }
  void SuccessfulJumpEvent() { successfulJump->Play(_source); }

 private:
  const Ref<AudioSource> _source = Attach<AudioSource>();
};

}  // namespace Tandrel::RabbitRun
