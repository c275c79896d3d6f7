#pragma once

#include <functional>
#include <map>
#include <nlohmann/json_fwd.hpp>

#include "tools/recordings/Samples.h"

/// A sound file that is to be made.
struct Recording {
  std::string origin;             ///< Is kept in the file, so that a change shows.
  std::function<Samples()> make;  ///< Is called on any thread.
  double loudness;
  /// When the file that it is made from has changed. The zero of this clock may lie in the future.
  std::filesystem::file_time_type changed = std::filesystem::file_time_type::min();
};

using Recordings = std::map<std::string, Recording>;

/// Without the silence around it.
Samples Trimmed(Samples samples);
/// What somebody has recorded into that file.
Recording Recorded(const std::filesystem::path& file, double loudness);
/// Fails with the file's name.
nlohmann::json ReadJSON(const std::filesystem::path& file);

/// Brings the folder up to date: only what is missing, has changed or is older than the program is made
/// again. The app finds each recording at its name with the ending.
void Make(Recordings recordings, const std::filesystem::path& folder, const std::string& addressEnding,
          const std::filesystem::path& program);
