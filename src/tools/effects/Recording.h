#pragma once

#include <functional>
#include <map>
#include <nlohmann/json_fwd.hpp>

#include "tools/effects/Samples.h"

/// A sound file that is to be made.
struct Recording {
  std::string origin;             ///< What it is made from; stored in the file, to detect a change.
  std::function<Samples()> make;  ///< May be called on any thread.
  double loudness;
};

using Recordings = std::map<std::string, Recording>;

/// Parses a JSON file; an error's message names the file.
nlohmann::json ReadJSON(const std::filesystem::path& file);

/// Brings the folder up to date: only what is missing, has changed or is older than the program is made
/// again, and other files are removed. A recording's name is its address.
void Make(Recordings recordings, const std::filesystem::path& folder, const std::filesystem::path& program);
