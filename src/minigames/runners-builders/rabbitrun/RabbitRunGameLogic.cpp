#include "minigames/runners-builders/rabbitrun/RabbitRunGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunPlayer.h"

namespace Tandrel::RabbitRun {

void RabbitRunGameLogic::OnEnableModule() {
  _rabbits.clear();
  for (const auto& player : _players->GetPlayers<RabbitRunPlayerData>()) {
    _rabbits.push_back(player->playerInstance);
  }
  _isFollowingRabbit = false;
  Listen(_diskUI->onDown, &RabbitRunGameLogic::OnDiskUIDown);
  Listen(_diskUI->onUp, &RabbitRunGameLogic::OnDiskUIUp);
  Listen(_diskUI->onCutOff, &RabbitRunGameLogic::OnDiskUICutOff);
}

void RabbitRunGameLogic::SetupPlayers() {
  for (int i = 0; i < std::ssize(_rabbits); ++i) _rabbits[i]->SetActive(i < _players->playerCount());
  if (_players->isSinglePlayer() && !std::exchange(_isFollowingRabbit, true)) {
    RabbitRunPlayer& rabbit = *First(_rabbits);
    Listen(rabbit.onCarrotInteraction, &RabbitRunGameLogic::OnCharacterCarrotInteraction);
    Listen(rabbit.onCarrotBundleInteraction, &RabbitRunGameLogic::CorrectEvent);
    Listen(rabbit.onObstacleJumpInteraction, &RabbitRunGameLogic::CorrectEvent);
    Listen(rabbit.onObstacleInteraction, &RabbitRunGameLogic::ErrorEvent);
  }
  GenerateFlatPlatform();
}

void RabbitRunGameLogic::OnDiskUIDown() {
  for (const Ref<RabbitRunPlayer>& rabbit : _rabbits) rabbit->ChargeJump();
  onDiskDown();
}

void RabbitRunGameLogic::OnDiskUIUp() {
  for (const Ref<RabbitRunPlayer>& rabbit : _rabbits) rabbit->StartJump();
  onDiskUp();
}

void RabbitRunGameLogic::OnDiskUICutOff() {
  for (const Ref<RabbitRunPlayer>& rabbit : _rabbits) rabbit->playerJump.ResetChargeJump();
}

void RabbitRunGameLogic::OnCharacterCarrotInteraction() {
  if (_data->isOnboarding) return onOnboardingCarrotObtained();
  CorrectEvent();
}

Routine RabbitRunGameLogic::EndSequenceRoutine() {
  constexpr float closeUp = 3;
  const auto playing = _rabbits | std::views::take(_players->playerCount());
  for (const Ref<RabbitRunPlayer>& rabbit : playing) rabbit->StartEndSequence();
  if (const auto camera = _data->cameraScroller) {
    camera->SetFollowTarget(Last(playing)->object());
    camera->SetZoom(closeUp);
  }
  co_await While([this] { return First(_rabbits)->GetMoveSpeed() > 0; });
  _data->platformIndex(PlatformIndex::Start);
  co_await While([] { return AudioChannel::GetVOXAudioSource()->isPlaying(); });  // the call that time is up
  co_await AudioChannel::Say(_players->isSinglePlayer() ? _audio->gameEnd : _audio->gameEndForTwo);
}

}  // namespace Tandrel::RabbitRun
