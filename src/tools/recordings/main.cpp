/// Records what the content says, in British English.
///
/// A phrase list is a JSON object from a recording's name to its text, in which "[[s]]" is a single sound of
/// the language. It lies in a folder "phrases". Words to read are recorded as well. A sound file in
/// "phrases/recorded" takes the place of the recording whose name it bears.

#include <iostream>
#include <nlohmann/json.hpp>

#include "tools/recordings/Recording.h"
#include "tools/recordings/Speaker.h"

namespace fs = std::filesystem;
using Json = nlohmann::json;

namespace {

constexpr double loudness = -18;  // music and effects stay below it

/// The texts that a file wants spoken, by the names of their recordings.
std::map<std::string, std::string> TextsOf(const fs::path& file) {
  if (file.extension() != ".json" || file.stem() == "addresses") return {};
  const std::string folder = file.parent_path().filename();
  if (folder == "phrases") return ReadJSON(file);
  std::map<std::string, std::string> texts;
  if (folder == "words") {
    const Json words = ReadJSON(file);
    for (const auto& [word, facts] : words.at("words").items()) {
      if (facts.contains("audio")) texts["wordaudios." + word + ".1"] = facts["audio"];
    }
  }
  return texts;
}

Recordings Collect(Speaker& speaker, const std::vector<fs::path>& contents) {
  Recordings spoken, recorded;
  for (const fs::path& content : contents) {
    for (const fs::path& file : fs::recursive_directory_iterator(content)) {
      if (file.parent_path().filename() == "recorded") recorded[file.stem()] = Recorded(file, loudness);
      for (const auto& [name, text] : TextsOf(file)) {
        if (spoken.contains(name) && spoken[name].origin != text) {
          throw std::runtime_error(file.string() + ": \"" + name + "\" says something else elsewhere");
        }
        spoken[name] = {text, [&speaker, text] { return Trimmed(speaker.Say(text)); }, loudness};
      }
    }
  }
  recorded.merge(spoken);
  return recorded;
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 3) {
    std::cerr << "Usage: make-recordings FOLDER CONTENT...\n";
    return 2;
  }
  try {
    const fs::path program = arguments[0];
    Speaker speaker(program.parent_path() / "speech");
    Make(Collect(speaker, {arguments + 2, arguments + count}), arguments[1], ".en-GB", program);
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
