#include "minigames/runners-builders/rabbitrun/RabbitRunCues.h"

#include "app-frame/audio/AudioChannel.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunPlayer.h"

namespace Tandrel::RabbitRun {

constexpr int praisedInARow = 3, streakLength = 5;

void RabbitRunAudioController::OnEnableModule() {
  constexpr int pickups = 1;  // a layer of their own, where they cut off no sound of movement
  for (const auto& player : _players->GetPlayers<RabbitRunPlayerData>()) {
    RabbitRunPlayer& rabbit = *player->playerInstance;
    RabbitRunCharacterSFXManager& cues = *rabbit.myCharacterSFXController;
    Sound(cues.onJump, _audio->jump);
    Sound(cues.onLand, _audio->land);
    Sound(cues.onSlide, _audio->slide);
    Sound(cues.onKnockback, _audio->knockback);
    Sound(cues.onRun, _audio->step);
    Sound(rabbit.onCarrotInteraction, _audio->carrot, pickups);
    Sound(rabbit.onCarrotBundleInteraction, _audio->carrotBag, pickups);
    Sound(rabbit.onObstacleInteraction, _audio->obstacle);
  }
}

// The rabbits run on behind the screens before and after the game, where they shouldn't be heard.
void RabbitRunAudioController::Sound(Event<>& cue, const Ref<SFXAudioEvent>& effect, int layer) {
  Listen(cue, [=, this] {
    if (_flow->onBoardingStart->isOnStack() || _flow->gameStart->isOnStack() || _flow->gameEnd->isOnStack()) {
      AudioChannel::Play(effect, layer);
    }
  });
}

void RabbitRunMinigameVoxManager::Praise(int& inARow, const Ref<VOXAudioEvent>& praise,
                                         const Ref<VOXAudioEvent>& streak) {
  _consecutiveHitObstacles = 0;
  if (++inARow >= streakLength) {
    inARow = 0;
    Play(streak);
  } else if (inARow % praisedInARow == 0) {
    Play(praise);
  }
}

void RabbitRunMinigameVoxManager::HitObstacleEvent() {
  _consecutiveSuccessfulJump = _consecutiveGetPickables = 0;
  Play(++_consecutiveHitObstacles < streakLength ? hitObstacle : straightHitObstacles);
}

void RabbitRunMinigameVoxManager::StartGameEvent(int playerCount) {
  if (playerCount > 0) Play(playerCount == 1 ? singlePlayerStart : multiplayerStart);
}

void RabbitRunMinigameVoxManager::EndGameEvent(int playerCount) {
  if (playerCount > 0) Play(playerCount == 1 ? singlePlayerEnd : multiplayerEnd);
}

void RabbitRunMinigameVoxManager::Play(const Ref<VOXAudioEvent>& line) {
  if (!line || _source->isPlaying() || AudioChannel::GetVOXAudioSource()->isPlaying()) return;
  line->Play(_source);
  AudioChannel::TrackAudioEvent(line);  // a pause holds it, and the channel's next voice skips it
}

}  // namespace Tandrel::RabbitRun
