#include "library/selection/LibraryWelcomeAudio.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Log.h"
#include "progress/LibraryVariables.h"

namespace Tandrel::Library {

using Greeting = AssetOf<AudioCatVOXAudioEvent>;

static const Greeting firstTimeWelcome("First library greeting", [](auto& voice) {
  voice.audioKeys = {{"library", "firstwelcome", 1}};
});
static const Greeting welcome("Library greeting",
                              [](auto& voice) { voice.audioKeys = {{"library", "welcome", 1}}; });

static Ref<VOXAudioEvent> Fitting() { return LibraryVariables::isFTUE->value() ? firstTimeWelcome : welcome; }

Task<> LibraryWelcomeAudio::LoadAsync() {
  try {
    co_await firstTimeWelcome->LoadAsync();
    co_await welcome->LoadAsync();
  } catch (const std::exception& error) {
    Log::Warning(std::string("The owl's greeting can't be had: ") + error.what());
  }
}

void LibraryWelcomeAudio::PlayWelcomeAudio() {
  AudioChannel::StopAllTrackedAudioEvent();
  if (!Fitting()->clips.empty()) AudioChannel::Play(Fitting());
}

void LibraryWelcomeAudio::StopWelcomeAudio() { Fitting()->Stop(); }

}  // namespace Tandrel::Library
