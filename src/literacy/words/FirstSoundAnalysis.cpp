/*
 * Tallies the words by their first phoneme, in one table for each analysis type, and lists the
 * phonemes that reach a minimum. The constructor takes what the content file offers and counts
 * only the tables that are still empty afterwards. GetValidPhonemeKeys then works from the tables
 * alone.
 */
#include "literacy/words/FirstSoundAnalysis.h"

#include "foundation/json/ContentRecord.h"

namespace TandrelDatabase {

namespace {

using enum FirstSoundAnalysis::AnalysisType;

// A word without a pronunciation never counts, which lets Count read its first GPC.
bool Counts(const GameWord& word, FirstSoundAnalysis::AnalysisType type) {
  const bool needsImage = type == ImageOnly || type == ImageAndAudio;
  const bool needsAudio = type == AudioOnly || type == ImageAndAudio;
  return !word.pronunciation.isEmpty() && (word.hasImage || !needsImage) && (word.hasAudio || !needsAudio);
}

OrderedMap<PhonemeKey, int> Count(const std::vector<GameWord>& words, FirstSoundAnalysis::AnalysisType type) {
  OrderedMap<PhonemeKey, int> counts;
  // Every known phoneme starts at 0, so Find gives null only for a key outside that list, and such
  // a word is passed over.
  for (const PhonemeKey phoneme : PhonemeKeyUtility::Keys()) counts[phoneme] = 0;
  for (const GameWord& word : words) {
    int* count = Counts(word, type) ? counts.Find(word.pronunciation[0].phoneme) : nullptr;
    if (count) ++*count;
  }
  return counts;
}

}  // namespace

FirstSoundAnalysis::FirstSoundAnalysis(const ContentNode& json, const std::vector<GameWord>& words) {
  // This must precede Read, which may set another minimum. Without the section the minimum stays
  // 4.
  if (json) _minValidWordCount = 0;  // the default for a file that has the section
  ContentRecord::Read(json, *this);
  for (const AnalysisType type : {All, ImageOnly, AudioOnly, ImageAndAudio}) {
    if (_wordCounts[size_t(type)].isEmpty()) _wordCounts[size_t(type)] = Count(words, type);
  }
}

void FirstSoundAnalysis::Describe(ContentRecord& record) {
  record("min_valid_word_count", _minValidWordCount);
  record("word_count_lookup_all", _wordCounts[size_t(All)]);
  record("word_count_lookup_image_only", _wordCounts[size_t(ImageOnly)]);
  record("word_count_lookup_audio_only", _wordCounts[size_t(AudioOnly)]);
  record("word_count_lookup_image_and_audio", _wordCounts[size_t(ImageAndAudio)]);
}

std::vector<PhonemeKey> FirstSoundAnalysis::GetValidPhonemeKeys(AnalysisType type) const {
  std::vector<PhonemeKey> valid;
  for (const auto& [phoneme, count] : _wordCounts[size_t(type)]) {
    const bool isSound = phoneme != PhonemeKey::MISSING && phoneme != PhonemeKey::NONE;
    // With a minimum of 0, a phoneme that begins no word would pass, so at least 1 is required.
    if (isSound && count >= std::max(_minValidWordCount, 1)) valid.push_back(phoneme);
  }
  return valid;
}

}  // namespace TandrelDatabase
