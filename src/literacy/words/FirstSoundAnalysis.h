#pragma once

#include <map>

#include "literacy/words/GameWord.h"

namespace TandrelDatabase {

/// How many words begin with each sound, so that games ask only for sounds with enough words.
class FirstSoundAnalysis {
 public:
  /// Which words count: all, or those that can be shown, heard or both.
  enum class AnalysisType { All, ImageOnly, AudioOnly, ImageAndAudio };

  FirstSoundAnalysis() = default;
  /// Counts the words itself where the file doesn't.
  FirstSoundAnalysis(const ContentNode& json, const std::vector<GameWord>& words);

  std::vector<PhonemeKey> GetValidPhonemeKeys(AnalysisType type) const;

 private:
  int _minValidWordCount = 4;
  std::map<AnalysisType, std::map<PhonemeKey, int>> _wordCounts;
};

}  // namespace TandrelDatabase
