/*
 * Loads the game words from JSON and finds them by key, by query or by difficulty. The words lie
 * in one vector in file order, and a map leads from each lower-case key to its index. Familiar
 * marks and colours are then added to the words already read, and the GPC groups and first sounds
 * are taken from the file or computed from the finished words. Searches return pointers into the
 * vector.
 */
#include "literacy/words/GameWordsDirectory.h"

#include <algorithm>
#include <cmath>

#include "engine/data/HexColor.h"
#include "foundation/json/ContentNode.h"

namespace TandrelDatabase {

const GameWord& GetGameWordWithClosestDifficultyValue(const GameWords& words, float difficultyValue) {
  if (words.empty()) throw InvalidOperationError("There is no word to choose from");
  // The iterator points to a pointer, hence the two dereferences.
  return **std::ranges::min_element(
      words, {}, [&](const GameWord* word) { return std::abs(word->difficultyValue - difficultyValue); });
}

GameWordsDirectory::GameWordsDirectory(const JSONNode& json) {
  const ContentNode root(json);
  // The order matters: the next two steps look words up by key, and ReadColors sets hasImage,
  // which the first sound analysis counts.
  ReadWords(root["words"], root["version"].text() == "2.0");
  ReadFamiliar(root["familiar"]);
  ReadColors(root["colors"]);
  _gPCGrouping = GPCGrouping(root["gpc_grouping"], _words);
  _firstSoundAnalysis = FirstSoundAnalysis(root["first_sound_analysis"], _words);
  _hasGPCGrouping = bool(root["gpc_grouping"]);
  _hasFirstSoundAnalysis = bool(root["first_sound_analysis"]);
}

// Both stages rethrow as InvalidDataError, with a prefix that tells text that isn't JSON from
// content that doesn't fit.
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
      // A repeated key fails before anything is stored, so the first word with it stays.
      if (_places.Has(key)) word.Fail("The word is there already");
      _words.emplace_back(key, word, isOldFormat);
      // The index is noted only once the word has been built, so a faulty word leaves no entry.
      // Indices stay right when the vector grows and moves its words, as pointers would not.
      _places.Add(key, _words.size() - 1);
    });
  });
}

void GameWordsDirectory::ReadFamiliar(const ContentNode& keys) {
  keys.ForEach([&](const ContentNode& key) {
    key.ReadOrLeaveOut([&] {
      const size_t* place = _places.Find(ToLower(key.text()));
      // An unknown key drops only this entry; the rest of the list is still read.
      if (!place) key.Fail("There is no word \"" + key.text() + "\"");
      _words[*place].isFamiliar = true;
    });
  });
}

void GameWordsDirectory::ReadColors(const ContentNode& colors) {
  colors.ForEachMember([&](const ContentNode& name, const ContentNode& color) {
    // A colour that can't be parsed becomes white. The name keeps its case here, while the word is
    // looked up in lower case.
    _colors[name.text()] = ParseHexColor(color.text()).value_or(white);
    // The colour serves as the word's picture, so queries for words with images find it too.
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
    // The result keeps the order of the file and is empty when nothing fits.
    if (word.Check(query)) found.push_back(&word);
  }
  return found;
}

GameWords GameWordsDirectory::Search(const std::vector<std::string>& keys) const {
  GameWords found;
  for (const std::string& key : keys) {
    // A key that is given twice yields its word twice.
    if (const GameWord* word = Find(key)) found.push_back(word);
  }
  return found;
}

}  // namespace TandrelDatabase
