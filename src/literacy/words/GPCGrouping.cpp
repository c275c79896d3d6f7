#include "literacy/words/GPCGrouping.h"

#include "engine/core/Random.h"

namespace TandrelDatabase {

namespace {

using Counts = std::map<GPC, int>;

std::string OnlyLetters(const std::string& grapheme) {
  std::string letters;
  for (const char character : grapheme) {
    const LetterKey key = LetterKeyUtility::GetLetterKeyForChar(uint8_t(character));
    if (key != LetterKey::NONE) letters += LetterKeyUtility::GetCharForLetterKey(key);
  }
  return letters;
}

Counts Count(const std::vector<GameWord>& words) {
  Counts counts;
  for (const GameWord& word : words) {
    for (const GPC& gPC : word.pronunciation) {
      const std::string letters = OnlyLetters(gPC.grapheme);
      const bool isKnown = gPC.phoneme != PhonemeKey::NONE && gPC.phoneme != PhonemeKey::MISSING;
      if (isKnown && !letters.empty()) ++counts[{letters, gPC.phoneme}];
    }
  }
  return counts;
}

/// Reads groups, each of letters of one length. The old format lists what occurs but not how often.
Counts Read(const ContentNode& groups, bool isOldFormat) {
  Counts counts;
  groups.ForEachMember([&](const std::string&, const ContentNode& group) {
    if (isOldFormat) {
      for (const std::string& text : group.texts()) counts[GPC::Parse(text)] = 99;
    } else {
      group.ForEachMember([&](const std::string& text, const ContentNode& count) {
        counts[GPC::Parse(text)] = count.integer(0);
      });
    }
  });
  return counts;
}

}  // namespace

GPCGrouping::GPCGrouping(const ContentNode& json, const std::vector<GameWord>& words) {
  const bool isOldFormat = json && !json["version"];
  const ContentNode directory = json["directory"], weights = json["weight_table"];
  if (isOldFormat || directory) {
    _counts = Read(isOldFormat ? json : directory, isOldFormat);
  } else {
    _counts = Count(words);
  }
  if (json["culling"]) _culling = json["culling"].integer();
  if (weights) _weights.clear();
  weights.ForEachMember([&](const std::string& length, const ContentNode& weight) {
    if (!ParseNumber<int>(length)) weight.Fail("Not a number of letters");
    _weights[*ParseNumber<int>(length)] = weight.integer(0, 100);
  });
}

std::vector<GPC> GPCGrouping::WeightedSource() const {
  std::vector<GPC> source;
  for (const auto& [gPC, count] : _counts) {
    const auto weight = _weights.find(int(gPC.grapheme.size()));
    if (count >= _culling) source.insert(source.end(), weight == _weights.end() ? 1 : weight->second, gPC);
  }
  return source;
}

std::vector<GPC> GPCGrouping::GenerateDecoys(const GPCText& targets, int count) const {
  std::vector<GPC> decoys, source = WeightedSource();
  GPCText taken = targets;
  while (int(decoys.size()) != count) {
    std::erase_if(source, [&, letters = LettersOf(taken), sounds = SoundsOf(taken)](const GPC& gPC) {
      return sounds.Has(gPC.phoneme) || LettersOf(gPC).Shares(letters);
    });
    if (source.empty()) break;
    taken = source[size_t(Random::Range(0, int(source.size())))];
    decoys.push_back(taken[0]);
  }
  return decoys;
}

}  // namespace TandrelDatabase
