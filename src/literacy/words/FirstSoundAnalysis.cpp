#include "literacy/words/FirstSoundAnalysis.h"

#include <algorithm>

namespace TandrelDatabase {

namespace {

constexpr const char* minValidWordCountKey = "min_valid_word_count";
constexpr std::array lookupKeys{"word_count_lookup_all", "word_count_lookup_image_only",
                                "word_count_lookup_audio_only", "word_count_lookup_image_and_audio"};

}  // namespace

FirstSoundAnalysis::FirstSoundAnalysis(const std::vector<GameWord>& words) {
  for (const GameWord& word : words) {
    if (word.pronunciation.isEmpty()) continue;
    const PhonemeKey first = word.pronunciation[0].phoneme;
    if (first == PhonemeKey::NONE || first == PhonemeKey::MISSING) continue;
    const bool counts[] = {true, word.hasImage, word.hasAudio, word.hasImage && word.hasAudio};
    for (size_t type = 0; type < _wordCounts.size(); ++type) {
      if (counts[type]) ++_wordCounts[type][first];
    }
  }
}

FirstSoundAnalysis::FirstSoundAnalysis(const ContentNode& json)
    : _minValidWordCount(json[minValidWordCountKey].integer(0)) {
  for (size_t type = 0; type < _wordCounts.size(); ++type) {
    json[lookupKeys[type]].ForEachMember([&](const std::string& name, const ContentNode& count) {
      const std::optional<PhonemeKey> phoneme = EnumNames<PhonemeKey>::Parse(name);
      if (!phoneme) count.Fail("No such sound");
      _wordCounts[type][*phoneme] = count.integer(0);
    });
  }
}

JSONNode FirstSoundAnalysis::ToJSON() const {
  JSONNode json = JSONNode::Object().Set(minValidWordCountKey, _minValidWordCount);
  for (size_t type = 0; type < _wordCounts.size(); ++type) {
    JSONNode lookup = JSONNode::Object();
    for (const auto& [phoneme, count] : _wordCounts[type]) lookup.Set(ToText(phoneme), count);
    json.Set(lookupKeys[type], std::move(lookup));
  }
  return json;
}

std::vector<PhonemeKey> FirstSoundAnalysis::GetValidPhonemeKeys(AnalysisType type) const {
  std::vector<PhonemeKey> valid;
  for (const auto& [phoneme, count] : _wordCounts.at(size_t(type))) {
    if (count >= std::max(_minValidWordCount, 1)) valid.push_back(phoneme);
  }
  return valid;
}

}  // namespace TandrelDatabase
