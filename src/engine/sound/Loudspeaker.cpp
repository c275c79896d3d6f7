#include "engine/sound/Loudspeaker.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#ifdef __linux__
#include <alsa/asoundlib.h>
#endif

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <future>
#include <list>

#include "engine/core/App.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/OutputGroup.h"

namespace Engine {

namespace {

template <class Function>
Function Extension(const char* name) {
  return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}

/// The device that this run plays on, if any, and the clips that it has decoded for it.
class Output {
 public:
  ~Output() {
    if (!isOpen()) return;
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(_context);
    alcCloseDevice(_device);
  }

  void Open(std::future<ALCdevice*> opening, const ALCint* format = nullptr) {
    _opening = std::move(opening);
    _format = format;
  }

  bool isOpen() {
    if (_opening.valid()) {
      _device = _opening.get();
      if (_device) _context = alcCreateContext(_device, _format);
      if (_context) alcMakeContextCurrent(_context);
    }
    return _context;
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

  ALCdevice* device() const { return _device; }

 private:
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

  std::future<ALCdevice*> _opening;
  const ALCint* _format = nullptr;
  ALCdevice* _device = nullptr;
  ALCcontext* _context = nullptr;
  std::list<Decoded> _decoded;  ///< The last one played comes first.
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
  RunState<Output>().Open(std::async(std::launch::async, [] { return alcOpenDevice(nullptr); }));
}

void Loudspeaker::OpenMemory() {
  static constexpr ALCint format[] = {
      ALC_FORMAT_CHANNELS_SOFT, ALC_MONO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, rate, 0};
  RunState<Output>().Open(
      std::async(std::launch::deferred,
                 [] { return Extension<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT")(nullptr); }),
      format);
}

std::vector<float> Loudspeaker::Hear(float seconds) {
  std::vector<float> heard(std::lround(seconds * rate));
  static const auto render = Extension<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
  if (RunState<Output>().isOpen()) render(RunState<Output>().device(), heard.data(), ALCsizei(heard.size()));
  return heard;
}

Voice::~Voice() {
  if (_source) alDeleteSources(1, &_source);
}

void Voice::Play(const AudioClip& clip, const Tuning& tuning, const OutputGroup* group) {
  Output& output = RunState<Output>();
  if (!output.isOpen()) return;
  if (!_source) alGenSources(1, &_source);
  alSourceStop(_source);
  alSourcei(_source, AL_BUFFER, ALint(output.BufferOf(clip, group)));
  Tune(tuning);
  alSourcePlay(_source);
}

void Voice::Tune(const Tuning& tuning) {
  if (!_source) return;
  alSourcef(_source, AL_GAIN, tuning.volume);
  alSourcef(_source, AL_PITCH, tuning.pitch);
  alSourcei(_source, AL_LOOPING, tuning.loops);
}

void Voice::Pause() {
  if (_source) alSourcePause(_source);
}

void Voice::Unpause() {
  if (State() == AL_PAUSED) alSourcePlay(_source);
}

void Voice::Stop() {
  if (_source) alSourceStop(_source);
}

bool Voice::isOver() const { return State() == AL_STOPPED; }

int Voice::State() const {
  ALint state = AL_STOPPED;
  if (_source) alGetSourcei(_source, AL_SOURCE_STATE, &state);
  return state;
}

}  // namespace Engine
