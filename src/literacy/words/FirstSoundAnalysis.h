#pragma once

#include <array>
#include <map>

#include "literacy/words/GameWord.h"

namespace TandrelDatabase {

/// How many words begin with each sound, so that games ask only for sounds with enough words.
class FirstSoundAnalysis {
 public:
  /// Which words count: all, or those that can be shown, heard or both.
  enum class AnalysisType { All, ImageOnly, AudioOnly, ImageAndAudio };

  FirstSoundAnalysis() = default;
  explicit FirstSoundAnalysis(const std::vector<GameWord>& words);
  explicit FirstSoundAnalysis(const ContentNode& json);
  JSONNode ToJSON() const;

  std::vector<PhonemeKey> GetValidPhonemeKeys(AnalysisType type) const;

 private:
  int _minValidWordCount = 4;
  std::array<std::map<PhonemeKey, int>, 4> _wordCounts;  // by AnalysisType
};

}  // namespace TandrelDatabase
