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
  bool isFamiliar = false;  ///< Any child names its picture at once, so tutorials take it.
  // Other words, by their keys.
  std::vector<std::string> imageDecoys, decoys, rhymes, nonRhymes;
  std::vector<std::string> confusingImages;  ///< Words whose pictures one could take for this one's.

  /// `isOldFormat` says that the file has the version 2.0.
  GameWord(std::string key, const ContentNode& json, bool isOldFormat);

  bool Check(const GameWordsQuery& query) const;

 private:
  bool Has(ExternalQuery asked) const;

  // These are computed once from the pronunciation, so that searches are quick.
  PhonemeKeyFlags _phonemes;
  LetterKeyFlags _letters;
  int _letterCount;
  bool _isCVC;
};

}  // namespace TandrelDatabase
