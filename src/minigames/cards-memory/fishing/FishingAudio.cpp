#include "minigames/cards-memory/fishing/FishingAudio.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/BGMPlayer.h"

namespace Tandrel::Fishing {

static constexpr int reelLayer = 1;

void FishingAudio::OnEnableModule() {
  rodReelSFX->playStrategy = PlayStrategy::Simple;  // so that it can be cut off
  Listen(_flow->entry->onVisit, [this] {
    GetOrAttach<BGMPlayer>()->Play(FindMusic("fishing-sea"));
    AudioChannel::Play(boatMovementSFX);
  });
  Listen(_flow->exit->onVisit, [this] { GetOrAttach<BGMPlayer>()->Stop(); });
  Listen(_rod->onRodCast, [this] {
    AudioChannel::Play(rodCastSFX);
    AudioChannel::Play(rodReelSFX, reelLayer);
  });
  Listen(_rod->onRodReel, [this] { AudioChannel::Play(rodReelSFX, reelLayer); });
  Listen(_rod->onHookOnPointer, [this] { rodReelSFX->Stop(); });
  Listen(_rod->onHookBackToRodStartPoint, [this] {
    rodReelSFX->Stop();
    AudioChannel::Play(rodCatchSFX);
  });
  Listen(_rod->onStoreHookedFish, [] { AudioChannel::Play(FindEffect("fishing-window")); });
  Listen(_rod->onThrowHookedFish, [] { AudioChannel::Play(FindEffect("fishing-splash")); });
}

}  // namespace Tandrel::Fishing
