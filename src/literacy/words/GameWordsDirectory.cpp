#include "literacy/words/GameWordsDirectory.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "foundation/json/ContentNode.h"

namespace TandrelDatabase {

namespace {

/// Reads "#RGB", "#RGBA", "#RRGGBB" and "#RRGGBBAA"; everything else is white.
Color ReadColor(std::string text) {
  if (!text.starts_with('#')) return white;
  text.erase(0, 1);
  if (text.size() == 3 || text.size() == 4) {
    for (size_t i = 0; i < text.size(); i += 2) text.insert(i, 1, text[i]);
  }
  if (text.size() == 6) text += "ff";
  uint32_t bits;
  const char* end = text.data() + text.size();
  if (text.size() != 8 || std::from_chars(text.data(), end, bits, 16).ptr != end) return white;
  const auto part = [&](int shift) { return float(bits >> shift & 255) / 255; };
  return {part(24), part(16), part(8), part(0)};
}

}  // namespace

const GameWord& GetGameWordWithClosestDifficultyValue(const GameWords& words, float difficultyValue) {
  if (words.empty()) throw InvalidOperationError("There is no word to choose from");
  return **std::ranges::min_element(
      words, {}, [&](const GameWord* word) { return std::abs(word->difficultyValue - difficultyValue); });
}

GameWordsDirectory::GameWordsDirectory(const JSONNode& json) {
  const ContentNode root(json);
  ReadWords(root["words"], root["version"].text() == "2.0");
  ReadColors(root["colors"]);
  _gPCGrouping = GPCGrouping(root["gpc_grouping"], _words);
  _firstSoundAnalysis = FirstSoundAnalysis(root["first_sound_analysis"], _words);
  _hasGPCGrouping = bool(root["gpc_grouping"]);
  _hasFirstSoundAnalysis = bool(root["first_sound_analysis"]);
}

GameWordsDirectory GameWordsDirectory::Load(std::string_view text) {
  JSONNode json;
  try {
    json = JSONNode::Parse(text);
  } catch (const Error& error) {
    throw InvalidDataError("Invalid GameWordsDirectory JSON format! " + std::string(error.what()));
  }
  try {
    return GameWordsDirectory(json);
  } catch (const Error& error) {
    throw InvalidDataError("Error in GameWordsDirectory parsing! " + std::string(error.what()));
  }
}

void GameWordsDirectory::ReadWords(const ContentNode& words, bool isOldFormat) {
  words.ForEachMember([&](const ContentNode& name, const ContentNode& word) {
    word.ReadOrLeaveOut([&] {
      const std::string key = ToLower(name.text());
      if (_places.Has(key)) word.Fail("The word is there already");
      _words.emplace_back(key, word, isOldFormat);
      _places.Add(key, _words.size() - 1);
    });
  });
}

void GameWordsDirectory::ReadColors(const ContentNode& colors) {
  colors.ForEachMember([&](const ContentNode& name, const ContentNode& color) {
    _colors[name.text()] = ReadColor(color.text());
    if (const size_t* place = _places.Find(ToLower(name.text()))) _words[*place].hasImage = true;
  });
}

const GameWord* GameWordsDirectory::Find(std::string_view key) const {
  const size_t* place = _places.Find(ToLower(key));
  return place ? &_words[*place] : nullptr;
}

const GameWord& GameWordsDirectory::operator[](std::string_view key) const {
  if (const GameWord* word = Find(key)) return *word;
  throw KeyNotFoundError("No game word \"" + std::string(key) + "\"");
}

GameWords GameWordsDirectory::Search(const GameWordsQuery& query) const {
  GameWords found;
  for (const GameWord& word : _words) {
    if (word.Check(query)) found.push_back(&word);
  }
  return found;
}

GameWords GameWordsDirectory::Search(const std::vector<std::string>& keys) const {
  GameWords found;
  for (const std::string& key : keys) {
    if (const GameWord* word = Find(key)) found.push_back(word);
  }
  return found;
}

}  // namespace TandrelDatabase
