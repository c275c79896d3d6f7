#include "literacy/words/FirstSoundAnalysis.h"

#include <algorithm>

namespace TandrelDatabase {

namespace {

using enum FirstSoundAnalysis::AnalysisType;

bool Counts(const GameWord& word, FirstSoundAnalysis::AnalysisType type) {
  const bool needsImage = type == ImageOnly || type == ImageAndAudio;
  const bool needsAudio = type == AudioOnly || type == ImageAndAudio;
  return (word.hasImage || !needsImage) && (word.hasAudio || !needsAudio);
}

std::map<PhonemeKey, int> Count(const std::vector<GameWord>& words, FirstSoundAnalysis::AnalysisType type) {
  std::map<PhonemeKey, int> counts;
  for (const GameWord& word : words) {
    if (!word.pronunciation.isEmpty() && Counts(word, type)) ++counts[word.pronunciation[0].phoneme];
  }
  counts.erase(PhonemeKey::NONE);
  counts.erase(PhonemeKey::MISSING);
  return counts;
}

std::map<PhonemeKey, int> Read(const ContentNode& lookup) {
  std::map<PhonemeKey, int> counts;
  lookup.ForEachMember([&](const std::string& name, const ContentNode& count) {
    const std::optional<PhonemeKey> phoneme = EnumNames<PhonemeKey>::Parse(name);
    if (!phoneme) count.Fail("No such sound");
    counts[*phoneme] = count.integer(0);
  });
  return counts;
}

}  // namespace

FirstSoundAnalysis::FirstSoundAnalysis(const ContentNode& json, const std::vector<GameWord>& words) {
  const ContentNode minValidWordCount = json["min_valid_word_count"];
  if (minValidWordCount) _minValidWordCount = std::max(minValidWordCount.integer(), 1);
  const std::pair<AnalysisType, const char*> lookups[] = {
      {All, "word_count_lookup_all"},
      {ImageOnly, "word_count_lookup_image_only"},
      {AudioOnly, "word_count_lookup_audio_only"},
      {ImageAndAudio, "word_count_lookup_image_and_audio"}};
  for (const auto& [type, key] : lookups) {
    const ContentNode lookup = json[key];
    _wordCounts[type] = lookup ? Read(lookup) : Count(words, type);
  }
}

std::vector<PhonemeKey> FirstSoundAnalysis::GetValidPhonemeKeys(AnalysisType type) const {
  std::vector<PhonemeKey> valid;
  for (const auto& [phoneme, count] : _wordCounts.at(type)) {
    if (count >= _minValidWordCount) valid.push_back(phoneme);
  }
  return valid;
}

}  // namespace TandrelDatabase
