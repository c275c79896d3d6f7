#include "minigame/models/rounds/SpellingMinigameContentPostProcessor.h"

#include "foundation/collections/ListExtensions.h"
#include "literacy/words/GameWordsDirectory.h"
#include "minigame/models/rounds/MinigameContentFactory.h"

namespace Tandrel {

using MinigameContentFactory::CreateGameElement;

bool SpellingEqualityComparer::Equals(const GPC& a, const GPC& b) const {
  const bool looksAlike = ToLower(a.grapheme) == ToLower(b.grapheme), soundsAlike = a.phoneme == b.phoneme;
  if (mode == Mode::Grapheme) return looksAlike;
  if (mode == Mode::Phoneme) return soundsAlike;
  return mode == Mode::Either ? looksAlike || soundsAlike : looksAlike && soundsAlike;
}

bool SpellingEqualityComparer::HasIntersectingGPCText(const GPCText& a, const GPCText& b) const {
  return std::ranges::find_first_of(a, b, [this](const GPC& x, const GPC& y) { return Equals(x, y); }) !=
         a.end();
}

RoundElements SpellingMinigameContentPostProcessor::ProcessRoundElements(const RoundElements& roundElements) {
  RoundElements spelt;
  for (const Target& whole : roundElements.targets) {
    const GPCText& word = whole.target->gPCText;
    for (const GPC& piece : word) {
      Target& target = spelt.targets.emplace_back(CreateGameElement(piece));
      if (isDecoysForFirstTargetOnly && spelt.targets.size() > 1) continue;
      for (const GPC& decoy : DecoysFor(piece, word, roundElements.knownSpellings))
        target.decoys.push_back(CreateGameElement(decoy));
    }
  }
  return spelt;
}

std::vector<GPC> SpellingMinigameContentPostProcessor::DecoysFor(const GPC& piece, const GPCText& word,
                                                                 const KnownSpellings& known) const {
  const GameWordsDirectory* directory = gameWordsDatabase ? gameWordsDatabase->data() : nullptr;
  if (!directory) return DecoysFromSet(word);
  return directory->gPCGrouping().GenerateDecoys(isDecoysForFirstTargetOnly ? word : piece, decoyCount,
                                                 known);
}

std::vector<GPC> SpellingMinigameContentPostProcessor::DecoysFromSet(const GPCText& word) const {
  const SpellingEqualityComparer comparer{nonRepeatMode};
  std::vector<GPC> decoys;
  std::vector<GPCText> candidates = decoySet;
  for (GPCText taken = word; int(decoys.size()) < decoyCount; taken = decoys.back()) {
    std::erase_if(candidates, [&](const GPCText& candidate) {
      return candidate.isEmpty() || (isNonRepeatDecoy && comparer.HasIntersectingGPCText(candidate, taken));
    });
    if (candidates.empty()) break;
    decoys.push_back(RandomItem(candidates)[0]);
  }
  return decoys;
}

}  // namespace Tandrel
