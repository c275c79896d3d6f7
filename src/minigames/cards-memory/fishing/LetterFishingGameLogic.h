#pragma once

#include "minigame/models/MinigameLifecycle.h"
#include "minigame/models/rounds/SpellingMinigameContentPostProcessor.h"
#include "minigame/models/rounds/WordBuilders.h"
#include "minigame/ui/MinigameAffirmationAudio.h"
#include "minigames/cards-memory/fishing/FishingGameLogic.h"

namespace Tandrel::Fishing {

/// The fish carry the GPCs of a word, and a few decoys. A hooked fish says its sound, and a right one takes
/// its place in the word, in whatever order they are caught. The finished word is sounded out and blended.
class LetterFishingGameLogic : public FishingGameLogic {
 public:
  void SetupRound(const RoundElements& round) override;
  /// After one mistake the first empty window says its sound; after two, the fish for it glows.
  void ShowTheWay() override;

 private:
  std::optional<int> Judge(const Fish& fish) override;
  Routine Review() override;
  void SoundOut(int index);

  Needs<MinigameGPCBuilder> _gpcBuilder{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<MinigameAffirmationAudio> _affirmationAudio{*this};
  SpellingMinigameContentPostProcessor _contentProcessor;
  GameElementRef _word;
  int _mistakes = 0;  // since the last right fish
};

}  // namespace Tandrel::Fishing
