#include "tools/effects/Recording.h"

#include <unistd.h>

#include <fstream>
#include <future>
#include <iostream>
#include <nlohmann/json.hpp>

namespace fs = std::filesystem;
using Json = nlohmann::json;

Json ReadJSON(const fs::path& file) {
  try {
    return Json::parse(std::ifstream(file));
  } catch (const Json::exception& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
  }
}

static void MakeSideBySide(const Recordings& recordings, const fs::path& folder) {
  const bool isWatched = isatty(STDOUT_FILENO);
  std::mutex turn;
  auto next = recordings.begin();
  int count = 0;
  const auto work = [&] {
    for (std::unique_lock lock(turn); next != recordings.end(); lock.lock()) {
      const auto& [name, recording] = *next++;
      if (isWatched) std::cout << "\rRecording " << ++count << " of " << recordings.size() << std::flush;
      lock.unlock();
      Samples samples = recording.make();
      Level(samples, recording.loudness);
      Save(samples, folder / (name + ".ogg"), recording.origin);
    }
  };
  std::vector<std::future<void>> workers(std::clamp(std::thread::hardware_concurrency(), 1u, 4u));
  for (auto& worker : workers) worker = std::async(std::launch::async, work);
  for (auto& worker : workers) worker.get();
  if (count) std::cout << "\n";
}

void Make(Recordings recordings, const fs::path& folder, const fs::path& program) {
  fs::create_directories(folder);
  for (const auto& entry : fs::directory_iterator(folder)) {
    if (!recordings.contains(entry.path().stem())) fs::remove(entry.path());
  }
  Json addresses;
  for (const auto& [name, recording] : recordings) addresses[name] = name + ".ogg";
  std::ofstream(folder / "addresses.json") << addresses.dump(1);

  std::erase_if(recordings, [&](const auto& named) {
    const auto& [name, recording] = named;
    const fs::path file = folder / (name + ".ogg");
    return fs::exists(file) && CommentOf(file) == recording.origin &&
           fs::last_write_time(file) > fs::last_write_time(program);
  });
  MakeSideBySide(recordings, folder);
}
