#pragma once

#include "engine/core/Math.h"
#include "engine/data/JSONNode.h"
#include "literacy/words/FirstSoundAnalysis.h"
#include "literacy/words/GPCGrouping.h"

namespace TandrelDatabase {

/// Words found in a directory; they live as long as it does.
using GameWords = std::vector<const GameWord*>;

/// The one whose difficulty lies nearest, the first of several.
const GameWord& GetGameWordWithClosestDifficultyValue(const GameWords& words, float difficultyValue);

/// All the words that games play with, in the order of their file. Keys count in any letter case.
class GameWordsDirectory {
 public:
  /// Fails with the place in the file and what is wrong there. A bad word is only left out, and so is one
  /// that differs from an earlier one in nothing but letter case.
  explicit GameWordsDirectory(const JSONNode& json);
  static GameWordsDirectory Load(std::string_view text);

  const std::vector<GameWord>& words() const { return _words; }
  /// The word, or nothing.
  const GameWord* Find(std::string_view key) const;
  const GameWord& operator[](std::string_view key) const;

  GameWords Search(const GameWordsQuery& query) const;
  /// Those of the keys that are words, in the order given.
  GameWords Search(const std::vector<std::string>& keys) const;

  const GPCGrouping& gPCGrouping() const { return _gPCGrouping; }
  const FirstSoundAnalysis& firstSoundAnalysis() const { return _firstSoundAnalysis; }
  // Whether the file has them; they are counted from the words where it hasn't.
  bool hasGPCGrouping() const { return _hasGPCGrouping; }
  bool hasFirstSoundAnalysis() const { return _hasFirstSoundAnalysis; }
  /// Words that name a colour are shown as that colour.
  const OrderedMap<std::string, Color>& colors() const { return _colors; }

 private:
  void ReadWords(const ContentNode& words, bool isOldFormat);
  void ReadColors(const ContentNode& colors);

  std::vector<GameWord> _words;
  OrderedMap<std::string, size_t> _places;
  OrderedMap<std::string, Color> _colors;
  GPCGrouping _gPCGrouping;
  FirstSoundAnalysis _firstSoundAnalysis;
  bool _hasGPCGrouping, _hasFirstSoundAnalysis;
};

}  // namespace TandrelDatabase
