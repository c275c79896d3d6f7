#include "engine/sound/AudioClip.h"

#include <sndfile.h>

#include <algorithm>
#include <cstring>

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"

namespace Engine {

namespace {

/// Reads an audio file that lies in memory.
class Decoder {
 public:
  explicit Decoder(std::string_view content) : _content(content) {
    static SF_VIRTUAL_IO reader{&Length, &Seek, &Read, nullptr, &Tell};
    _file = sf_open_virtual(&reader, SFM_READ, &info, this);
    if (!_file) throw InvalidDataError(std::string("No sound can be read: ") + sf_strerror(nullptr));
  }
  ~Decoder() { sf_close(_file); }
  Decoder(const Decoder&) = delete;

  /// Goes by what is there, whatever the header says of its length.
  std::vector<float> Decode() {
    std::vector<float> samples, piece(size_t(info.channels) << 12);
    while (const sf_count_t count = sf_read_float(_file, piece.data(), sf_count_t(piece.size()))) {
      samples.insert(samples.end(), piece.begin(), piece.begin() + count);
    }
    return samples;
  }

  SF_INFO info{};

 private:
  static Decoder& From(void* self) { return *static_cast<Decoder*>(self); }
  static sf_count_t Length(void* self) { return sf_count_t(From(self)._content.size()); }
  static sf_count_t Tell(void* self) { return From(self)._position; }
  static sf_count_t Seek(sf_count_t offset, int whence, void* self) {
    const sf_count_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? Tell(self) : Length(self);
    return From(self)._position = std::clamp<sf_count_t>(from + offset, 0, Length(self));
  }
  static sf_count_t Read(void* target, sf_count_t count, void* self) {
    count = std::min(count, Length(self) - Tell(self));
    std::memcpy(target, From(self)._content.data() + Tell(self), count);
    From(self)._position += count;
    return count;
  }

  std::string_view _content;
  sf_count_t _position = 0;
  SNDFILE* _file;
};

uint64_t LittleEndian(std::string_view bytes) {
  uint64_t value = 0;
  for (size_t i = 0; i < bytes.size(); ++i) value |= uint64_t(uint8_t(bytes[i])) << (8 * i);
  return value;
}

}  // namespace

AudioClip::AudioClip(std::string content) : _content(std::move(content)) { ReadHeader(_content); }

AudioClip::AudioClip(File file) : _path(std::move(file.path)) {
  const std::string content = ReadFile(_path);
  if (!TryReadOggPages(content)) ReadHeader(content);
}

// Setting up a decoder takes half a millisecond, and a game may look up many clips in one frame. The first
// Ogg page tells the format, and the last one the length: for Opus at 48 kHz, with some samples to skip.
bool AudioClip::TryReadOggPages(std::string_view content) {
  constexpr size_t pageHeader = 27, firstPage = 47;
  constexpr std::string_view endOfStream("OggS\0\4", 6);
  if (content.size() < firstPage) return false;
  const std::string_view format = content.substr(pageHeader + 1);
  const bool isOpus = format.starts_with("OpusHead");
  if (!isOpus && !format.starts_with("\1vorbis")) return false;
  const size_t lastPage = content.rfind(endOfStream, content.size() - pageHeader);
  if (lastPage == std::string_view::npos) return false;
  _channels = format[isOpus ? 9 : 11];
  _rate = int(LittleEndian(format.substr(12, 4)));
  _frames = int64_t(LittleEndian(content.substr(lastPage + 6, 8)));
  if (isOpus) {
    if (_rate <= 0 || 48000 % _rate) return false;
    _frames = (_frames - int64_t(LittleEndian(format.substr(10, 2)))) / (48000 / _rate);
  }
  return (_channels == 1 || _channels == 2) && _rate > 0 && _frames > 0;
}

void AudioClip::ReadHeader(std::string_view content) {
  Decoder decoder(content);
  const SF_INFO& info = decoder.info;
  if (info.channels > 2) throw InvalidDataError("A clip has one or two channels");
  // The header of a file that was written as a stream may give a wrong length.
  const bool isLikely = info.frames < int64_t(content.size()) * 100;
  _frames = isLikely ? info.frames : int64_t(decoder.Decode().size()) / info.channels;
  _channels = info.channels;
  _rate = info.samplerate;
}

AudioClip::AudioClip(std::vector<float> samples, int channels, int rate)
    : _samples(std::move(samples)), _channels(channels), _rate(rate) {
  if (channels < 1 || channels > 2) throw OutOfRangeError("A clip has one or two channels", "channels");
  if (rate < 1) throw OutOfRangeError("A clip has at least one sample a second", "rate");
  _frames = int64_t(_samples.size()) / channels;
}

std::vector<float> AudioClip::samples() const {
  if (!_path.empty()) return Decoder(ReadFile(_path)).Decode();
  return _content.empty() ? _samples : Decoder(_content).Decode();
}

Ref<AudioClip> FindClip(const std::string& address) {
  const Ref<AudioClip> clip = TryFindClip(address);
  if (!clip) Log::Error("There is no recording " + address);
  return clip;
}

Ref<AudioClip> TryFindClip(const std::string& address) {
  if (const Ref<AudioClip> known = assets().Find<AudioClip>(address)) return known;
  const std::string file = ContentTable::Current().FileAt(address, ".ogg");
  if (file.empty()) return nullptr;
  try {
    return MakeAsset<AudioClip>(address, AudioClip::File{file});
  } catch (const InvalidDataError& error) {
    throw FileError(file + ": " + error.what());
  }
}

}  // namespace Engine
