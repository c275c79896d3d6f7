#include "minigame/models/rounds/TargettingMinigameContentProvider.h"

#include "foundation/collections/ListExtensions.h"
#include "minigame/models/rounds/LessonContent.h"

namespace Tandrel {

template <class Key>
MinigameElementSet TargettingMinigameContentProvider<Key>::CreateRoundElements(int count) {
  MinigameElementSet rounds;
  for (; count > 0; --count) rounds.push_back(CreateRound());
  return rounds;
}

template <class Key>
RoundElements TargettingMinigameContentProvider<Key>::CreateRound() {
  RoundElements round;
  const std::vector<Key> targets = GetRandomKeys(targetPerRound, _targets, {});
  for (const Key& key : targets) {
    auto& target = round.targets.emplace_back(CreateGameElement(key));
    if (isDecoysForFirstTargetOnly && round.targets.size() > 1) continue;
    const std::vector<Key> beside = isDecoysForFirstTargetOnly ? targets : std::vector{key};
    for (const Key& decoy : GetRandomKeys(decoyPerRound, _decoys, beside))
      target.decoys.push_back(CreateGameElement(decoy));
  }
  return round;
}

template <class Key>
std::vector<Key> TargettingMinigameContentProvider<Key>::GetRandomKeys(int count, Bag& bag,
                                                                       std::vector<Key> excluded) {
  std::vector<Key> drawn;
  const auto isTaken = [&](const Key& key) {
    return std::ranges::any_of(excluded, [&](const Key& other) { return AreAlike(key, other); });
  };
  while (int(drawn.size()) < count) {
    std::optional<Key> key = Draw(bag, [&](const Key& key) { return isTaken(key) || key == bag.last; });
    if (!key && drawn.empty()) key = Draw(bag, isTaken);
    if (!key) break;
    drawn.push_back(*key);
    excluded.push_back(*key);
    bag.last = key;
  }
  return drawn;
}

template <class Key>
std::optional<Key> TargettingMinigameContentProvider<Key>::Draw(
    Bag& bag, const std::function<bool(const Key&)>& isRejected) {
  constexpr int mostDraws = 52;
  for (int draws = 0; draws < mostDraws; ++draws) {
    if (bag.keys.empty()) Random::Shuffle(bag.keys = keys());
    if (bag.keys.empty()) break;
    if (const Key key = TakeLast(bag.keys); !isRejected(key)) return key;
  }
  return {};
}

template class TargettingMinigameContentProvider<LetterKey>;
template class TargettingMinigameContentProvider<PhonemeKey>;
template class TargettingMinigameContentProvider<GameElementRef>;

template <class Content, class Key>
static std::vector<Key> OfLessonOr(const std::vector<Key>& all, const Scene& scene) {
  const LiteracyContent content = LiteracyContentOf(scene);
  const Content* lesson = std::get_if<Content>(&content);
  return lesson && !lesson->set.empty() ? lesson->set : all;
}

std::vector<LetterKey> LettersTargettingMinigame::keys() {
  return OfLessonOr<LettersContent>(LetterKeyUtility::Keys(), scene());
}

GameElementRef LettersTargettingMinigame::CreateGameElement(const LetterKey& key) {
  return MinigameContentFactory::CreateGameElement(key);
}

bool LettersTargettingMinigame::AreAlike(const LetterKey& a, const LetterKey& b) const {
  return GameElement{.letterKey = a}.SoundsLike({.letterKey = b});
}

std::vector<PhonemeKey> LumaglyphCharactersTargettingMinigame::keys() {
  auto sounds = OfLessonOr<LumaglyphCharactersContent>(PhonemeKeyUtility::Keys(), scene());
  if (Contains(sounds, PhonemeKey::C)) std::erase(sounds, PhonemeKey::K);  // C and K sound the same
  return sounds;
}

GameElementRef LumaglyphCharactersTargettingMinigame::CreateGameElement(const PhonemeKey& key) {
  return MinigameContentFactory::CreateGameElement(key, audioType);
}

}  // namespace Tandrel
