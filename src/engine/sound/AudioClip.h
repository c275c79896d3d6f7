#pragma once

#include "engine/core/Asset.h"

namespace Engine {

/// A recording with one or two channels. It stays compressed, or in its file, until it is played.
class AudioClip : public Asset {
 public:
  struct File {
    std::string path;
  };

  /// From the content of a file or a download: Ogg, WAV, FLAC or MP3. What holds no sound throws an
  /// InvalidDataError.
  explicit AudioClip(std::string content);
  /// The same from a file that stays where it is, so that the clip need hold none of it.
  explicit AudioClip(File file);
  /// From samples between -1 and 1, those of one moment side by side.
  AudioClip(std::vector<float> samples, int channels, int rate);

  /// In seconds.
  float length() const { return float(_frames) / float(_rate); }
  int channels() const { return _channels; }
  /// Samples of each channel in a second.
  int rate() const { return _rate; }
  std::vector<float> samples() const;

 private:
  void ReadHeader(std::string_view content);
  bool TryReadOggPages(std::string_view content);

  std::string _content, _path;
  std::vector<float> _samples;
  int64_t _frames = 0;
  int _channels = 1, _rate = 1;
};

/// The recording at that address of the app's content; a voice's address ends in its language. Where there
/// is none, that is an error in the log and the answer is nothing. A file that is missing or holds no sound
/// throws a FileError.
Ref<AudioClip> FindClip(const std::string& address);
/// The same without the error in the log, for a recording that need not be there.
Ref<AudioClip> TryFindClip(const std::string& address);

}  // namespace Engine
