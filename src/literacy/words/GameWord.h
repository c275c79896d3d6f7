#pragma once

#include "literacy/words/GameWordsQuery.h"

namespace Zelmor {
class ContentNode;
class ContentRecord;
}  // namespace Zelmor

namespace TandrelDatabase {

/// A word that games show, say and ask for.
struct GameWord {
  std::string key;
  std::string asInPhrase;  ///< A short phrase with the word in it.
  GPCText pronunciation;
  float difficultyValue = 0;
  int difficultyLevel = 0;
  bool hasAudio = false, hasImage = false;
  // Other words, by their keys.
  std::vector<std::string> imageDecoys, decoys, rhymes, nonRhymes;
  std::vector<std::string> confusingImages;  ///< Words whose pictures one could take for this one's.

  /// Reads a word of a file's old format, 2.0, or of the present one.
  GameWord(std::string key, const ContentNode& json, bool isOldFormat);

  bool Check(const GameWordsQuery& query) const;

 private:
  bool Has(ExternalQuery asked) const;

  // What searches ask for, worked out once.
  PhonemeKeyFlags _phonemes;
  LetterKeyFlags _letters;
  int _letterCount;
  bool _isCVC;
};

}  // namespace TandrelDatabase
