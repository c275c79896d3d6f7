#include "minigames/search-shooters/assessment/office/PostOffice.h"
#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Rope.h"
#include "app-frame/scenery/Sea.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::ReadingAssessor {

constexpr float breath = .25f;

PostOffice::PostOffice(const std::string& customer) {
  const auto canvas = Add<Canvas>(Layer::Backdrop, 1);
  Scenery::OpenSea(*canvas, -90);
  Scenery::Waves(*canvas, -150);
  canvas->At(Centre).Add<Rope>(9, Vec2{-790, 386}, Vec2{790, 386}, 39)->color = 0xC99F63_rgb;

  _letter = canvas->At(Centre, letterPlace).Add<Image>("letter-to-stamp", 190);
  _letter->object().localAngles({0, 0, -6});
  HoldLetter(false);
  _customer =
      canvas->At(Centre, {customer == "pelican" ? -452.f : -480.f, 18}).Add<SkeletonAnimation>(customer, 610);
  _customer->SetAnimation("idle", true);

  canvas->At(Centre).Add<Image>("post-office", 1500);
  canvas->At(Centre, {-640, -330}).Add<Image>("package", 190);
  canvas->At(Centre, {-430, -352}).Add<Image>("bellhop-bell", 120);
  canvas->At(Centre, {-190, -396})
      .Add<Image>("snail-mail", 140)
      ->Attach<Moving>(Moving::Way{.move = {-16, 0}, .seconds = 6});

  _air = Add<Canvas>(Layer::Screen, 50);
  _air->Attach<CanvasGroup>()->blocksRaycasts = false;
}

// The title hangs where the customer stands, who comes up from behind the counter once it has gone.
void PostOffice::OnEnableModule() {
  if (!_flow) return;
  const Vec2 place = _customer->object().anchoredPosition(), below = place - Vec2{0, 660};
  _customer->object().anchoredPosition(below);
  Listen(_flow->titleScreen->onLeave, [=, this] {
    Animate({.seconds = .8f, .ease = EaseType::EaseOutBack, .step = [=, this](float way) {
               _customer->object().anchoredPosition(Blend(below, place, way));
             }});
  });
}

void PostOffice::React(bool isRight) {
  After(.4f, [=, this] { _customer->Act(isRight ? "cheer" : "puzzled"); });
}

Routine PostOffice::Say(std::string audioKey) {
  co_await Seconds(breath);
  co_await AudioChannel::Say(FindVoice(audioKey));
}

Routine PostOffice::Say(Ref<AudioClip> clip) {
  co_await Seconds(breath);
  const auto voice = minigameBehaviour().GetModel<MinigameAudio>()->runtimeVOX();
  AudioChannel::Play(voice, clip);
  co_await AudioChannel::UntilSaid(voice);
}

void PostOffice::OnFrame() {
  const bool isSpeaking = AudioChannel::GetVOXAudioSource()->isPlaying();
  if (_customer->animation() == (isSpeaking ? "idle" : "talk"))
    _customer->SetAnimation(isSpeaking ? "talk" : "idle", true);
}

void AddPegs(Builder& screen, float middle, float apart) {
  for (const float side : {-1.f, 1.f}) screen.At(Centre, {middle + side * apart, 344}).Add<Image>("peg", 96);
}

}  // namespace Tandrel::ReadingAssessor
