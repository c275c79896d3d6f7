#pragma once

#include <array>

#include "engine/data/OrderedMap.h"
#include "literacy/words/GameWord.h"

namespace TandrelDatabase {

/// How many words begin with each sound, so that games ask only for sounds with enough words.
class FirstSoundAnalysis {
 public:
  /// Which words are counted: all, or those with a picture, a recording or both.
  enum class AnalysisType { All, ImageOnly, AudioOnly, ImageAndAudio };

  FirstSoundAnalysis() = default;
  /// Reads the counts from `json`, and takes those that it lacks from `words`.
  FirstSoundAnalysis(const ContentNode& json, const std::vector<GameWord>& words);

  std::vector<PhonemeKey> GetValidPhonemeKeys(AnalysisType type) const;
  void Describe(ContentRecord& record);

 private:
  int _minValidWordCount = 4;
  std::array<OrderedMap<PhonemeKey, int>, 4> _wordCounts;  // by AnalysisType
};

}  // namespace TandrelDatabase
