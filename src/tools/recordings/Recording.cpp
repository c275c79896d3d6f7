#include "tools/recordings/Recording.h"

#include <unistd.h>

#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>

namespace fs = std::filesystem;
using Json = nlohmann::json;

Samples Trimmed(Samples samples) {
  Trim(samples);
  SoftenEdges(samples, .003, .02);
  return samples;
}

Recording Recorded(const fs::path& file, double loudness) {
  return {"recorded", [=] { return Trimmed(Load(file)); }, loudness, fs::last_write_time(file)};
}

Json ReadJSON(const fs::path& file) {
  try {
    return Json::parse(std::ifstream(file));
  } catch (const Json::exception& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
  }
}

void Make(Recordings recordings, const fs::path& folder, const std::string& addressEnding,
          const fs::path& program) {
  fs::create_directories(folder);
  for (const auto& entry : fs::directory_iterator(folder)) {
    if (!recordings.contains(entry.path().stem())) fs::remove(entry.path());
  }
  Json addresses;
  for (const auto& [name, recording] : recordings) addresses[name + addressEnding] = name + ".ogg";
  std::ofstream(folder / "addresses.json") << addresses.dump(1);

  std::erase_if(recordings, [&](const auto& named) {
    const auto& [name, recording] = named;
    const fs::path file = folder / (name + ".ogg");
    return fs::exists(file) && CommentOf(file) == recording.origin &&
           fs::last_write_time(file) > std::max(recording.changed, fs::last_write_time(program));
  });
  const bool isWatched = isatty(STDOUT_FILENO);
  int count = 0;
  for (const auto& [name, recording] : recordings) {
    if (isWatched) std::cout << "\rRecording " << ++count << " of " << recordings.size() << std::flush;
    Samples samples = recording.make();
    Level(samples, recording.loudness);
    Save(samples, folder / (name + ".ogg"), recording.origin);
  }
  if (count) std::cout << "\n";
}
