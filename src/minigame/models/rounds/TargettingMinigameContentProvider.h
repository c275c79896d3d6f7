#pragma once

#include "foundation/variables/GenericReference.h"
#include "minigame/models/rounds/MinigameContentFactory.h"
#include "minigame/models/rounds/MinigameContentProvider.h"

namespace Tandrel {

/// Makes rounds of letters, sounds or ready-made elements, drawn from shuffled bags: no two choices that
/// are the same or sound alike, and none twice in a row while there is another.
template <class Key>
class TargettingMinigameContentProvider : public MinigameContentProvider {
 public:
  IntReference targetPerRound = 1;
  IntReference decoyPerRound = 0;  ///< The number of decoys for each target.
  bool isDecoysForFirstTargetOnly = true;

 protected:
  /// The keys to draw from; called whenever a bag needs refilling.
  virtual std::vector<Key> keys() = 0;
  virtual GameElementRef CreateGameElement(const Key& key) = 0;
  /// Whether the two can't stand side by side as choices.
  virtual bool AreAlike(const Key& a, const Key& b) const { return a == b; }
  MinigameElementSet CreateRoundElements(int count) override;

 private:
  struct Bag {
    std::vector<Key> keys;
    std::optional<Key> last;
  };

  RoundElements CreateRound();
  /// Returns fewer than `count` keys when there aren't enough.
  std::vector<Key> GetRandomKeys(int count, Bag& bag, std::vector<Key> excluded);
  std::optional<Key> Draw(Bag& bag, const std::function<bool(const Key&)>& isRejected);

  Bag _targets, _decoys;
};

extern template class TargettingMinigameContentProvider<LetterKey>;
extern template class TargettingMinigameContentProvider<PhonemeKey>;
extern template class TargettingMinigameContentProvider<GameElementRef>;

/// Makes rounds of the lesson's letters, or outside a lesson of all letters.
class LettersTargettingMinigame : public TargettingMinigameContentProvider<LetterKey> {
 protected:
  std::vector<LetterKey> keys() override;
  GameElementRef CreateGameElement(const LetterKey& key) override;
  bool AreAlike(const LetterKey& a, const LetterKey& b) const override;
};

/// Makes rounds of the lesson's sounds, or outside a lesson of all sounds.
class LumaglyphCharactersTargettingMinigame : public TargettingMinigameContentProvider<PhonemeKey> {
 public:
  MinigameContentFactory::AudioType audioType = MinigameContentFactory::AudioType::Short;

 protected:
  std::vector<PhonemeKey> keys() override;
  GameElementRef CreateGameElement(const PhonemeKey& key) override;
};

/// Makes rounds of `gameElements`. The rounds share those elements and don't copy them.
class NonLiteracyTargettingMinigame : public TargettingMinigameContentProvider<GameElementRef> {
 public:
  GameElementSet gameElements;

 private:
  GameElementSet keys() override { return gameElements; }
  GameElementRef CreateGameElement(const GameElementRef& key) override { return key; }
};

}  // namespace Tandrel
