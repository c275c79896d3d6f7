/*
 * Groups GPCs by grapheme length and draws decoys from them at random. The groups come from either
 * format of the content file, or from counting the words when the file gives none. WeightedSource
 * turns them into a list in which a GPC may stand several times, and GenerateDecoys draws from
 * that list, striking out after each draw whatever resembles the one just taken.
 */
#include "literacy/words/GPCGrouping.h"

#include <map>

#include "foundation/json/ContentRecord.h"
#include "literacy/phonics/PhonicsUtility.h"

namespace TandrelDatabase {

/// The grapheme in lower case, without apostrophes and other punctuation.
static std::string WithoutSigns(const std::string& grapheme) {
  std::string letters;
  for (const char character : grapheme) {
    const LetterKey key = LetterKeyUtility::GetLetterKeyForChar(character);
    if (key != LetterKey::NONE) letters += LetterKeyUtility::GetCharForLetterKey(key);
    // Spaces and hyphens have a place in a grapheme, so a-e keeps its hyphen.
    if (character == ' ' || character == '-') letters += character;
  }
  return letters;
}

GPCGrouping::GPCGrouping(const ContentNode& json, const std::vector<GameWord>& words) {
  // Only the old format lacks a version. Without any section the defaults stay and the words are
  // counted below.
  if (json && !json["version"]) {
    ReadOldFormat(json);
  } else {
    ContentRecord::Read(json, *this);
  }
  if (_groups.isEmpty()) Count(words);
}

void GPCGrouping::Describe(ContentRecord& record) {
  int version = 2;
  record("version", version);
  record("culling", _culling);
  record("weight_table", _weights);
  record("directory", _groups);
  // A weight says how often WeightedSource repeats a whole group, so a huge one would swell the
  // list.
  for (const auto& [length, weight] : _weights) record.Check(weight <= 100, "A weight is at most 100");
}

/// The old format lists GPCs without counts, so each gets a count high enough to pass the culling.
void GPCGrouping::ReadOldFormat(const ContentNode& json) {
  json.ForEachMember([&](const ContentNode& length, const ContentNode& list) {
    OrderedMap<GPC, int>& group = _groups[length.integer()];
    list.ForEach([&](const ContentNode& gPC) { group.Add(GPC::Parse(gPC.text()), 99); });
  });
}

void GPCGrouping::Count(const std::vector<GameWord>& words) {
  for (const GameWord& word : words) {
    for (const GPC& gPC : word.pronunciation) {
      const GPC counted{WithoutSigns(gPC.grapheme), gPC.phoneme};
      // A grapheme of nothing but punctuation is blank by now and is not counted.
      if (!IsBlank(counted.grapheme)) ++_groups[counted.graphemeLength()][counted];
    }
  }
  for (auto& [length, group] : _groups) {
    // Going through a std::map puts each group in the order of its GPCs, whatever the order of the
    // words.
    const std::map<GPC, int> sorted(group.begin(), group.end());
    group.Clear();
    for (const auto& [gPC, count] : sorted) group.Add(gPC, count);
  }
}

std::vector<GPC> GPCGrouping::WeightedSource() const {
  std::vector<GPC> source;
  for (const auto& [length, group] : _groups) {
    const int* weight = _weights.Find(length);
    // By default a GPC of length 4 is entered twice and so is twice as likely to be drawn as one
    // of length 3. A weight of 0 leaves the length out.
    for (int left = weight ? *weight : 1; left > 0; --left) {
      for (const auto& [gPC, count] : group) {
        if (count >= _culling) source.push_back(gPC);
      }
    }
  }
  return source;
}

// A GPC without a definite phoneme is judged by its spelling: one of a, e, i, o, u makes it a
// vowel.
static bool IsVowel(const GPC& gPC) {
  const bool isHeard = gPC.phoneme != PhonemeKey::NONE && gPC.phoneme != PhonemeKey::MISSING;
  if (isHeard) return PhonicsUtility::IsVowel(gPC.phoneme);
  return gPC.grapheme.find_first_of("aeiou") != std::string::npos;
}

std::vector<GPC> GPCGrouping::GenerateDecoys(const GPCText& targets, int count,
                                             const KnownSpellings& known) const {
  std::vector<GPC> decoys, source = WeightedSource();
  std::erase_if(source, [&](const GPC& gPC) { return !known.CanRead(gPC); });
  std::vector<bool> areVowels;  // of the first decoys: one of each kind that is among the targets
  for (const bool isVowel : {true, false}) {
    const auto isOfKind = [=](const GPC& target) { return IsVowel(target) == isVowel; };
    if (std::ranges::any_of(targets, isOfKind)) areVowels.push_back(isVowel);
  }
  // This holds the targets at first and then only the latest decoy. That is enough, since whatever
  // resembled the earlier ones has left the source for good.
  GPCText taken = targets;
  while (int(decoys.size()) != count) {
    std::erase_if(source, [&, letters = LettersOf(taken), sounds = SoundsOf(taken)](const GPC& gPC) {
      // A set of sounds never holds NONE, so it can't show that two GPCs are both silent. When a
      // single GPC was taken, the phonemes are compared directly.
      const bool areSilent = taken.count() == 1 && gPC.phoneme == taken[0].phoneme;
      return areSilent || sounds.Has(gPC.phoneme) || LettersOf(gPC).Shares(letters);
    });
    // When nothing distinct is left, fewer decoys than asked for are returned.
    if (source.empty()) break;
    std::vector<GPC> offered = source;
    // If the targets hold both kinds, the first decoy is to be a vowel and the second a consonant;
    // later ones are free. When none of the wanted kind is left, the draw below falls back to the
    // whole source.
    if (decoys.size() < areVowels.size())
      std::erase_if(offered, [&](const GPC& gPC) { return IsVowel(gPC) != areVowels[decoys.size()]; });
    taken = RandomItem(offered.empty() ? source : offered);
    decoys.push_back(taken[0]);
  }
  return decoys;
}

}  // namespace TandrelDatabase
