#include "minigames/cards-memory/fishing/LetterFishingGameLogic.h"

#include "foundation/collections/ListExtensions.h"
#include "minigame/ui/SoundingOut.h"

namespace Tandrel::Fishing {

static constexpr int roomForFish = 7;

void LetterFishingGameLogic::SetupRound(const RoundElements& round) {
  _word = First(round.targets).target;
  _mistakes = 0;
  _gpcBuilder->gpcText(_word->gPCText);
  _contentProcessor.decoyCount =
      std::clamp(roomForFish - int(_word->gPCText.count()), 1, data.decoyCount.value());

  CleanupFishes();
  targets->Spawn(_contentProcessor.ProcessRoundElements(round));
  ReleaseFishes(*_word);
}

std::optional<int> LetterFishingGameLogic::Judge(const Fish& fish) {
  const GPC piece = *fish.piece();
  _affirmationAudio->HoldBack(audio->SayAside({SoundOf(piece.phoneme)}));
  const std::optional<int> place = fish.isRightTarget ? _gpcBuilder->TryAddGPC(piece) : std::nullopt;
  _mistakes = place ? 0 : _mistakes + 1;
  for (const Ref<Fish>& each : fishes()) each->body->isGlowing &= !place;
  return place;
}

void LetterFishingGameLogic::ShowTheWay() {
  const GPCText& word = _word->gPCText;
  for (int index = 0; _mistakes > 0 && index < int(word.count()); ++index) {
    if (!_gpcBuilder->EvaluateGPC(word[index], index)) continue;
    if (_mistakes > 1) _lifecycle->MarkAnswerShown();
    After(.4f, [=, this] { SoundOut(index); });  // a short gap after the prompt's word
    for (const Ref<Fish>& fish : fishes()) {
      fish->body->isGlowing = _mistakes > 1 && fish->isRightTarget && fish->piece() == word[index];
    }
    return;
  }
}

void LetterFishingGameLogic::SoundOut(int index) {
  boat->PointOut(index);
  audio->SayAside({SoundOf(_word->gPCText[index].phoneme)});
}

Routine LetterFishingGameLogic::Review() {
  co_await Seconds(.4f);
  co_await SoundOutWord(*audio, _word, [this](int index) { boat->PointOut(index); });
}

}  // namespace Tandrel::Fishing
