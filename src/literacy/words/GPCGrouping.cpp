#include "literacy/words/GPCGrouping.h"

#include <algorithm>

#include "engine/core/Random.h"

namespace TandrelDatabase {

namespace {

constexpr int oldFormatCount = 99;  // the old format lists what occurs, not how often

int ReadLength(const std::string& name, const ContentNode& member) {
  const std::optional<int> length = ParseNumber<int>(name);
  if (!length) member.Fail("Not a number of letters");
  return *length;
}

std::string OnlyLetters(const std::string& grapheme) {
  std::string letters;
  for (const char character : grapheme) {
    const LetterKey key = LetterKeyUtility::GetLetterKeyForChar(uint8_t(character));
    if (key != LetterKey::NONE) letters += LetterKeyUtility::GetCharForLetterKey(key);
  }
  return letters;
}

}  // namespace

GPCGrouping::GPCGrouping(const std::vector<GameWord>& words) {
  for (const GameWord& word : words) {
    for (const GPC& gPC : word.pronunciation) {
      const std::string letters = OnlyLetters(gPC.grapheme);
      const bool isKnown = gPC.phoneme != PhonemeKey::NONE && gPC.phoneme != PhonemeKey::MISSING;
      if (isKnown && !letters.empty()) ++_counts[{letters, gPC.phoneme}];
    }
  }
}

GPCGrouping::GPCGrouping(const ContentNode& json) {
  const bool isOldFormat = !json["version"];
  const auto readGroup = [&](const std::string& length, const ContentNode& group) {
    ReadLength(length, group);
    if (isOldFormat) {
      for (const std::string& text : group.texts()) _counts[GPC::Parse(text)] = oldFormatCount;
    } else {
      group.ForEachMember([&](const std::string& text, const ContentNode& count) {
        _counts[GPC::Parse(text)] = count.integer(0);
      });
    }
  };
  const ContentNode directory = json["directory"], weights = json["weight_table"];
  (isOldFormat ? json : directory).ForEachMember(readGroup);
  if (json["culling"]) _culling = json["culling"].integer();
  if (weights) _weights.clear();
  weights.ForEachMember([&](const std::string& length, const ContentNode& weight) {
    _weights[ReadLength(length, weight)] = weight.integer(0, 100);
  });
}

JSONNode GPCGrouping::ToJSON() const {
  JSONNode weights = JSONNode::Object(), directory = JSONNode::Object();
  for (const auto& [length, weight] : _weights) weights.Set(ToText(length), weight);
  std::map<size_t, JSONNode> groups;
  for (const auto& [gPC, count] : _counts) groups[gPC.grapheme.size()].Set(gPC.gPCString(), count);
  for (auto& [length, group] : groups) directory.Set(ToText(length), std::move(group));
  return JSONNode::Object()
      .Set("version", 2)
      .Set("culling", _culling)
      .Set("weight_table", std::move(weights))
      .Set("directory", std::move(directory));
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
