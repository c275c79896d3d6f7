#pragma once

#include "engine/core/Math.h"
#include "engine/data/JSONNode.h"
#include "literacy/words/FirstSoundAnalysis.h"
#include "literacy/words/GPCGrouping.h"

namespace TandrelDatabase {

/// Words found in a directory. The pointers are valid as long as the directory lives.
using GameWords = std::vector<const GameWord*>;

/// The word whose `difficultyValue` is nearest; of equally near ones, the first.
const GameWord& GetGameWordWithClosestDifficultyValue(const GameWords& words, float difficultyValue);

/// All the words that games play with, in the order of their file. Keys are compared ignoring case.
class GameWordsDirectory {
 public:
  /// Throws an error that names the place in the file and what is wrong there. A faulty or repeated word is
  /// only logged and left out.
  explicit GameWordsDirectory(const JSONNode& json);
  static GameWordsDirectory Load(std::string_view text);

  const std::vector<GameWord>& words() const { return _words; }
  /// Null when there is no such word.
  const GameWord* Find(std::string_view key) const;
  const GameWord& operator[](std::string_view key) const;

  GameWords Search(const GameWordsQuery& query) const;
  /// The words with these keys, in the order given. Unknown keys are skipped.
  GameWords Search(const std::vector<std::string>& keys) const;

  const GPCGrouping& gPCGrouping() const { return _gPCGrouping; }
  const FirstSoundAnalysis& firstSoundAnalysis() const { return _firstSoundAnalysis; }
  // Whether the file has these sections. One that it lacks is computed from the words.
  bool hasGPCGrouping() const { return _hasGPCGrouping; }
  bool hasFirstSoundAnalysis() const { return _hasFirstSoundAnalysis; }
  /// Words that name a colour are shown as that colour.
  const OrderedMap<std::string, Color>& colors() const { return _colors; }

 private:
  void ReadWords(const ContentNode& words, bool isOldFormat);
  void ReadFamiliar(const ContentNode& keys);
  void ReadColors(const ContentNode& colors);

  std::vector<GameWord> _words;
  OrderedMap<std::string, size_t> _places;
  OrderedMap<std::string, Color> _colors;
  GPCGrouping _gPCGrouping;
  FirstSoundAnalysis _firstSoundAnalysis;
  bool _hasGPCGrouping, _hasFirstSoundAnalysis;
};

}  // namespace TandrelDatabase
