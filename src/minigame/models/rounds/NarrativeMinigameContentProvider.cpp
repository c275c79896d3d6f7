#include "minigame/models/rounds/NarrativeMinigameContentProvider.h"

#include "engine/core/Random.h"
#include "minigame/models/rounds/MinigameContentFactory.h"

namespace Tandrel {

using NarrativeMinigame::Content;

void NarrativeMinigameContentProvider::OnEnableModule() {
  if (_step)
    Listen(_step->onNarrativeMinigameLessonStepSet, &NarrativeMinigameContentProvider::SetContentSet);
}

template <class Element>
RoundElements NarrativeMinigameContentProvider::CreateRound(const Content<Element>& content) const {
  const auto create = [this](const NarrativeMinigame::ContentTarget<Element>& written) {
    const GameElementRef element = MinigameContentFactory::CreateGameElement(written.element);
    element->audio = FindAudio(written.audioKey);
    return element;
  };
  GameElementSet choices{create(content.target)};
  for (const auto& written : content.decoys) {
    const GameElementRef decoy = create(written);
    if (std::ranges::none_of(choices, [&](const auto& choice) { return choice->SoundsLike(*decoy); }))
      choices.push_back(decoy);
  }
  RoundElements round{.targets = {{choices.front(), {choices.begin() + 1, choices.end()}}}};
  for (const GameElementRef& choice : choices) {
    if (choice->phonemeKey != PhonemeKey::NONE) round.phonemeKeys.push_back(choice->phonemeKey);
  }
  return round;
}

RoundElements NarrativeMinigameContentProvider::CreateRound(
    const NarrativeMinigame::GPCSequence& word) const {
  RoundElements round{.completedAudio = FindAudio(word.completedAudioKey)};
  for (const Content<GPC>& piece : word.subContents) round.targets.push_back(CreateRound(piece).targets[0]);
  return round;
}

void NarrativeMinigameContentProvider::SetContentSet(const NarrativeMinigame::ContentSet& contentSet) {
  ClearRounds();
  std::visit(
      [this](const auto& contents) {
        for (const auto& content : contents) AddRound(CreateRound(content));
      },
      contentSet);
}

Content<PhonemeKey> NarrativeMinigameContentProvider::CreateRandomContent() {
  std::vector<PhonemeKey> keys = PhonemeKeyUtility::Keys();
  Random::Shuffle(keys);
  const AssetKey none{.version = 1};
  return {{keys[0], none}, {{keys[1], none}, {keys[2], none}, {keys[3], none}}};
}

Ref<AudioClip> NarrativeMinigameContentProvider::FindAudio(const AssetKey& key) const {
  for (const Ref<LoadableAudioDirectory>& directory : audioDirectories) {
    if (const Ref<AudioClip> clip = directory->Find(key)) return clip;
  }
  return {};
}

}  // namespace Tandrel
