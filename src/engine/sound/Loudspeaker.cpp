#include "engine/sound/Loudspeaker.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#ifdef __linux__
#include <alsa/asoundlib.h>
#endif

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdlib>
#include <future>
#include <list>

#include "engine/core/App.h"
#include "engine/core/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/OutputGroup.h"

namespace Engine {

namespace {

template <class Function>
Function Extension(const char* name) {
  return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}

/// A device that is off keeps its sounds where they are, and wakes nobody. One that is on plays silence where
/// there is nothing to hear.
void Switch(ALCdevice* device, bool isOn) {
  static const auto pause = Extension<LPALCDEVICEPAUSESOFT>("alcDevicePauseSOFT");
  static const auto resume = Extension<LPALCDEVICERESUMESOFT>("alcDeviceResumeSOFT");
  (isOn ? resume : pause)(device);
}

}  // namespace

/// A sound card, or the memory that stands in for one, and the clips that are decoded for it.
class Card {
 public:
  explicit Card(ALCdevice* device, const ALCint* format = nullptr)
      : _device(device), _context(device ? alcCreateContext(device, format) : nullptr) {}
  ~Card() {
    if (_switching.valid()) _switching.wait();
    if (alcGetCurrentContext() == _context) alcMakeContextCurrent(nullptr);
    if (_context) alcDestroyContext(_context);
    if (_device) alcCloseDevice(_device);
  }
  Card(const Card&) = delete;

  /// Whether it is heard: a headset can be pulled out, and a sound service can end.
  bool isConnected() const {
    if (isSwitching()) return true;  // the device would answer only afterwards
    ALCint answer = ALC_FALSE;
    if (_context) alcGetIntegerv(_device, ALC_CONNECTED, 1, &answer);
    return answer;
  }

  ALuint BufferOf(const AudioClip& clip, const OutputGroup* group) {
    const auto known = std::ranges::find_if(_decoded, [&](const Decoded& decoded) {
      return decoded.clip == clip.id() && decoded.group == group;
    });
    if (known != _decoded.end()) {
      _decoded.splice(_decoded.begin(), _decoded, known);
    } else {
      MakeRoom();
      _decoded.push_front(Decode(clip, group));
    }
    return _decoded.front().buffer;
  }

  /// Switches the device in the background, one time after another, since that waits for the sound service.
  void SwitchOn(bool isOn) {
    _isOn = isOn;
    _switching = std::async(std::launch::async, [this, before = std::move(_switching)] {
      if (before.valid()) before.wait();
      Switch(_device, _isOn);
    });
  }

  ALCdevice* device() const { return _device; }
  ALCcontext* context() const { return _context; }

 private:
  bool isSwitching() const {
    return _switching.valid() && _switching.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
  }

  struct Decoded {
    ObjectId clip;
    const OutputGroup* group;  ///< Only compared, never dereferenced.
    ALuint buffer = 0;
    size_t bytes = 0;
  };

  static Decoded Decode(const AudioClip& clip, const OutputGroup* group) {
    std::vector<float> samples = clip.samples();
    if (group) group->Filter(samples, clip.channels(), clip.rate());
    Decoded decoded{.clip = clip.id(), .group = group, .bytes = samples.size() * sizeof(float)};
    alGenBuffers(1, &decoded.buffer);
    alBufferData(decoded.buffer, clip.channels() == 1 ? AL_FORMAT_MONO_FLOAT32 : AL_FORMAT_STEREO_FLOAT32,
                 samples.data(), ALsizei(decoded.bytes), clip.rate());
    return decoded;
  }

  /// Keeps only what was played lately. The device refuses to give up a buffer that a voice still holds.
  void MakeRoom() {
    constexpr size_t enough = 2 << 20;
    size_t kept = 0;
    alGetError();
    _decoded.remove_if([&](const Decoded& known) {
      if (IsAlive(known.clip) && kept + known.bytes <= enough) {
        kept += known.bytes;
        return false;
      }
      alDeleteBuffers(1, &known.buffer);
      return alGetError() == AL_NO_ERROR;
    });
  }

  ALCdevice* const _device;
  ALCcontext* const _context;
  std::atomic<bool> _isOn = false;
  std::future<void> _switching;
  std::list<Decoded> _decoded;  ///< The last one played comes first.
};

namespace {

/// What this run plays on: nothing while no card is connected.
struct Output {
  std::shared_ptr<Card> card;
  Event<> onOpened;

  void PlayOn(std::shared_ptr<Card> next) {
    constexpr float asRecorded = 1.68f;  // a clip's one channel is spread over two, each 4.5 decibels softer
    alcMakeContextCurrent(next->context());
    alListenerf(AL_GAIN, asRecorded);
    card = std::move(next);
    onOpened();
  }
};

/// Opens a card, and another one whenever it is lost. That takes several frames, so it is done beside them.
Task<> KeepCardOpen() {
  Output& output = RunState<Output>();
  for (;;) {
    alcMakeContextCurrent(nullptr);
    auto opening = std::async(std::launch::async, [lost = std::exchange(output.card, nullptr)]() mutable {
      lost.reset();
#ifdef __linux__
      snd_config_update_free_global();  // or a sound service that starts after the app is never found
#endif
      ALCdevice* const device = alcOpenDevice(nullptr);
      Switch(device, false);  // the app may be paused by then
      return std::make_shared<Card>(device);
    });
    co_await Until([&] { return opening.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    if (std::shared_ptr<Card> next = opening.get(); next->isConnected()) {
      output.PlayOn(next);
      next->SwitchOn(true);
    }
    do co_await RealSeconds(1);
    while (output.card && output.card->isConnected());
  }
}

/// Switches the card off while the app is paused.
class CardSwitch : public Component {
  void OnAppPause(bool isPaused) override {
    if (const auto& card = RunState<Output>().card) card->SwitchOn(!isPaused);
  }
};

#ifdef __linux__
void SayNothing(const char*, int, const char*, int, const char*, ...) {}
#endif

}  // namespace

void Loudspeaker::OpenCard() {
  setenv("ALSOFT_LOGLEVEL", "0", false);
#ifdef __linux__
  snd_lib_error_set_handler(&SayNothing);
#endif
  App::Current().scenes.persistent().Add<CardSwitch>();
  KeepCardOpen();
}

void Loudspeaker::OpenMemory() {
  static constexpr ALCint format[] = {ALC_FORMAT_CHANNELS_SOFT,
                                      ALC_STEREO_SOFT,
                                      ALC_FORMAT_TYPE_SOFT,
                                      ALC_FLOAT_SOFT,
                                      ALC_FREQUENCY,
                                      rate,
                                      0};
  static const auto open = Extension<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT");
  RunState<Output>().PlayOn(std::make_shared<Card>(open(nullptr), format));
}

std::vector<float> Loudspeaker::Hear(float seconds) {
  std::vector<float> heard(std::lround(seconds * rate)), both(2 * heard.size());
  static const auto render = Extension<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
  if (const auto& card = RunState<Output>().card) render(card->device(), both.data(), ALCsizei(heard.size()));
  for (size_t i = 0; i < heard.size(); ++i) heard[i] = both[2 * i];
  return heard;
}

Event<>& Loudspeaker::onOpened() { return RunState<Output>().onOpened; }

Voice::~Voice() {
  if (hasSource()) alDeleteSources(1, &_source);
}

void Voice::Play(const AudioClip& clip, const Tuning& tuning, const OutputGroup* group, float from) {
  const std::shared_ptr<Card>& card = RunState<Output>().card;
  if (!card) return;
  if (!hasSource()) alGenSources(1, &_source);
  _card = card;
  alSourceStop(_source);
  alSourcei(_source, AL_BUFFER, ALint(card->BufferOf(clip, group)));
  alSourcef(_source, AL_SEC_OFFSET, from);
  Tune(tuning);
  alSourcePlay(_source);
}

void Voice::Tune(const Tuning& tuning) {
  if (!hasSource()) return;
  alSourcef(_source, AL_GAIN, tuning.volume);
  alSourcef(_source, AL_PITCH, tuning.pitch);
  alSourcei(_source, AL_LOOPING, tuning.loops);
}

void Voice::Pause() {
  if (hasSource()) alSourcePause(_source);
}

void Voice::Unpause() {
  if (State() == AL_PAUSED) alSourcePlay(_source);
}

void Voice::Stop() {
  if (hasSource()) alSourceStop(_source);
}

bool Voice::isOver() const { return State() == AL_STOPPED; }

int Voice::State() const {
  ALint state = AL_STOPPED;
  if (hasSource()) alGetSourcei(_source, AL_SOURCE_STATE, &state);
  return state;
}

}  // namespace Engine
