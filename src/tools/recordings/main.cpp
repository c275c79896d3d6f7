/// Records what the content says, in British English, or lists it for a person to record.
///
/// A phrase list is a JSON object from a recording's name to its text. It lies in a folder "phrases". Words
/// to read are recorded as well. A sound file in "phrases/recorded" takes the place of the recording whose
/// name it bears, and the tables in "phrases/voice" tell the synthesiser what it would get wrong.

#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>

#include "tools/recordings/Recording.h"
#include "tools/recordings/Speaker.h"

namespace fs = std::filesystem;
using Json =
    nlohmann::ordered_json;  // the word list begins with the easiest words, which make the best examples

namespace {

constexpr double loudness = -18;  // music and effects stay below it

/// Every line by the name of its recording: the texts to synthesise, and what a person has recorded.
struct Lines {
  std::map<std::string, std::string> texts;
  Recordings recorded;
};

/// Adds the place to the message of any error.
template <class Step>
auto At(const std::string& place, Step step) {
  try {
    return step();
  } catch (const std::exception& error) {
    throw std::runtime_error(place + ": " + error.what());
  }
}

void AddText(Lines& lines, const std::string& name, const std::string& text) {
  if (lines.texts.emplace(name, text).first->second != text) {
    throw std::runtime_error("\"" + name + "\" says something else elsewhere");
  }
}

void ReadFile(const fs::path& file, Lines& lines, Pronouncer& pronouncer) {
  const std::string folder = file.parent_path().filename();
  const bool isList = file.extension() == ".json" && file.stem() != "addresses";
  if (folder == "recorded") {
    lines.recorded[file.stem()] = Recorded(file, loudness);
  } else if (file.filename() == "pronunciations.txt") {
    std::ifstream list(file);
    for (std::string word; list >> word;) At(word, [&] { pronouncer.Learn(word); });
  } else if (isList && folder == "phrases") {
    const Json phrases = Json::parse(std::ifstream(file));
    for (const auto& [name, text] : phrases.items()) AddText(lines, name, text);
  } else if (isList && folder == "words") {
    const Json words = Json::parse(std::ifstream(file));
    for (const auto& [word, facts] : words.at("words").items()) {
      At(word, [&] { pronouncer.Learn(facts.at("pronunciation")); });
      if (facts.contains("audio")) AddText(lines, "wordaudios." + word + ".1", facts["audio"]);
    }
  }
}

Lines Collect(const std::vector<fs::path>& folders, Pronouncer& pronouncer) {
  Lines lines;
  for (const fs::path& folder : folders) {
    for (const fs::path& file : fs::recursive_directory_iterator(folder)) {
      At(file, [&] { ReadFile(file, lines, pronouncer); });
    }
  }
  std::erase_if(lines.texts, [&](const auto& line) { return lines.recorded.contains(line.first); });
  return lines;
}

/// Prints the lines for a person to record. Sounds and single words come first, since the synthesiser has
/// most trouble with them.
void List(const Lines& lines, const Pronouncer& pronouncer) {
  auto left = lines.texts;
  for (const char* start : {"phonemes.", "letter-names.", "wordaudios.", ""}) {
    for (auto line = left.lower_bound(start); line != left.end() && line->first.starts_with(start);) {
      std::cout << line->first << ".wav\t" << pronouncer.Explained(line->second) << "\n";
      line = left.erase(line);
    }
  }
}

Recordings RecordingsOf(const Lines& lines, const Pronouncer& pronouncer, const fs::path& voice) {
  Recordings recordings = lines.recorded;
  for (const auto& [name, text] : lines.texts) {
    const Script script = At(name, [&] { return pronouncer.ScriptOf(text); });
    // With the script in its origin, a change to the tables remakes only the recordings that it concerns.
    std::string origin = text;
    for (const Utterance& utterance : script) origin += "\n" + utterance.text;
    const auto say = [=] {
      thread_local Speaker speaker(voice);
      return Trimmed(speaker.Say(script));
    };
    recordings[name] = {origin, say, loudness};
  }
  return recordings;
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 3) {
    std::cerr << "Usage: make-recordings (FOLDER | --list) PHRASES [CONTENT...]\n";
    return 2;
  }
  try {
    const fs::path program = arguments[0], output = arguments[1], phrases = arguments[2];
    Pronouncer pronouncer(phrases / "voice");
    const Lines lines = Collect({arguments + 2, arguments + count}, pronouncer);
    if (output == "--list") {
      List(lines, pronouncer);
    } else {
      Make(RecordingsOf(lines, pronouncer, program.parent_path() / "../voice"), output, ".en-GB", program);
    }
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
