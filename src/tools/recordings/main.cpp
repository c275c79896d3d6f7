/// Makes the app's recordings: what the content says, and the effects. Only what is missing or has changed is
/// made again.
///
/// A phrase list is a JSON object from a recording's name to its text, or to one sound of the language as in
/// "[[s]]". It is called phrases.json or lies in a folder "phrases". Words to read are recorded as well. A
/// sound file in "phrases/recorded" takes the place of the recording whose name it bears.

#include <unistd.h>

#include <fstream>
#include <functional>
#include <iostream>
#include <nlohmann/json.hpp>

#include "tools/recordings/Effects.h"
#include "tools/recordings/Speaker.h"

namespace fs = std::filesystem;
using Json = nlohmann::json;

namespace {

struct Recording {
  std::string origin;  // is kept in the file, so that a change shows
  std::function<Samples()> make;
  double loudness;
  fs::file_time_type changed{};
};

constexpr double spoken = -18;  // so loud is what people say; music and effects stay below it

Samples Trimmed(Samples samples) {
  Trim(samples);
  SoftenEdges(samples, .003, .02);
  return samples;
}

class Recordings {
 public:
  Recordings(Speaker& speaker, const std::vector<fs::path>& contents) : _speaker(speaker) {
    for (const auto& [name, effect] : effects) _all[name] = {"effect", effect.play, effect.loudness};
    for (const fs::path& content : contents) {
      for (const auto& entry : fs::recursive_directory_iterator(content)) Add(entry.path());
    }
    for (const fs::path& file : _recorded) {
      _all[file.stem()] = {"recorded", [=] { return Trimmed(Load(file)); }, spoken,
                           fs::last_write_time(file)};
    }
  }

  void Make(const fs::path& folder, fs::file_time_type programChanged) {
    fs::create_directories(folder);
    for (const auto& entry : fs::directory_iterator(folder)) {
      if (!_all.contains(entry.path().stem())) fs::remove(entry.path());
    }
    std::ofstream(folder / "addresses.json") << Addresses().dump(1);
    std::erase_if(_all, [&](const auto& named) {
      const auto& [name, recording] = named;
      const fs::path file = folder / (name + ".ogg");
      return fs::exists(file) && CommentOf(file) == recording.origin &&
             fs::last_write_time(file) > std::max(recording.changed, programChanged);
    });
    const bool isWatched = isatty(STDOUT_FILENO);
    int count = 0;
    for (const auto& [name, recording] : _all) {
      if (isWatched) std::cout << "\rRecording " << ++count << " of " << _all.size() << std::flush;
      Samples samples = recording.make();
      Level(samples, recording.loudness);
      Save(samples, folder / (name + ".ogg"), recording.origin);
    }
    if (count) std::cout << "\n";
  }

 private:
  void Add(const fs::path& file) {
    const std::string folder = file.parent_path().filename();
    if (folder == "recorded") _recorded.push_back(file);
    if (file.extension() != ".json") return;
    if (folder == "phrases") {
      const Json phrases = Read(file);
      for (const auto& [name, text] : phrases.items()) AddSpoken(name, text);
    } else if (folder == "words") {
      const Json words = Read(file);
      for (const auto& [word, facts] : words.at("words").items()) {
        if (facts.contains("audio")) AddSpoken("wordaudios." + word + ".1", facts["audio"]);
      }
    }
  }

  /// Where the app finds each recording: what is said has an address in British English.
  Json Addresses() const {
    Json addresses;
    for (const auto& [name, recording] : _all) {
      addresses[effects.contains(name) ? name : name + ".en-GB"] = name + ".ogg";
    }
    return addresses;
  }

  static Json Read(const fs::path& file) {
    try {
      return Json::parse(std::ifstream(file));
    } catch (const Json::exception& error) {
      throw std::runtime_error(file.string() + ": " + error.what());
    }
  }

  void AddSpoken(const std::string& name, const std::string& text) {
    _all[name] = {text, [=, this] { return Trimmed(_speaker.Say(text)); }, spoken};
  }

  Speaker& _speaker;
  std::map<std::string, Recording> _all;
  std::vector<fs::path> _recorded;
};

}  // namespace

int main(int count, char** arguments) {
  if (count < 3) {
    std::cerr << "Usage: make-recordings FOLDER CONTENT...\n";
    return 2;
  }
  try {
    const fs::path program = arguments[0];
    Speaker speaker(program.parent_path() / "speech");
    Recordings(speaker, {arguments + 2, arguments + count}).Make(arguments[1], fs::last_write_time(program));
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
