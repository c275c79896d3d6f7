#include "minigames/cards-memory/snap/SnapGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/ui/Button.h"
#include "minigames/cards-memory/snap/Deck.h"

namespace Tandrel::Snap {

constexpr float breathSeconds = .3f, missedPairSeconds = 1.8f;

void SnapGameLogic::OnEnableModule() {
  Listen(snapUI->onDrawButtonClicked, [this] {
    _inputStruggleDetector->HoldForInput();
    Draw();
  });
  Listen(snapUI->onSnapButtonClicked, [this] {
    AudioChannel::Play(audio->slap);
    Snap(learner);
  });
  Listen(piles().onTouched, &SnapGameLogic::OnCardsTouched);
  Listen(piles().onCardRevealed, &SnapGameLogic::OnCardRevealed);
  Listen(piles().onCardDiscarded, [this] { AudioChannel::Play(audio->cardSlide); });
  Listen(piles().onPileBuildingUp, [this] { AudioChannel::Play(audio->pileBuildUp); });
}

void SnapGameLogic::SetupRound(const RoundElements& roundElements, bool shouldForceSnap) {
  piles().Initialize(MakeDeck(roundElements, data->maximumDrawableElementsBeforeASnap, shouldForceSnap));
  snapUI->SetDrawButtonInteractability(true);
  snapUI->SetSnapButtonInteractability(false);
}

bool SnapGameLogic::IsSnap() const {
  if (!canSnap()) return false;
  const auto [left, right] = piles().pair();
  return left->gameElement()->gPCText == right->gameElement()->gPCText;
}

void SnapGameLogic::Draw() {
  SetButtonsInteractable(false);
  if (IsSnap() && data->isOnboardingFinished) {
    const float seconds = NamePair() + breathSeconds;
    Collect(opponent, std::max(seconds, missedPairSeconds));
    AudioChannel::Play(audio->pileLost);
    onMissedSnap(seconds);
  } else {
    AudioChannel::Play(audio->cardPick);
    piles().RevealCard();
  }
}

void SnapGameLogic::Snap(int playerIndex) {
  if (!canSnap()) return;
  _inputStruggleDetector->HoldForInput();
  SetButtonsInteractable(false);
  const bool isRight = IsSnap();
  if (isRight) _snapped = piles().pair()[0]->gameElement();
  const float seconds = NamePair() + breathSeconds;
  _affirmationAudio->HoldBack(seconds);
  Collect(isRight ? playerIndex : opponent, seconds);
  AudioChannel::Play(isRight ? audio->pileWon : audio->pileLost);
  if (isRight) {
    onCorrectSnap();
  } else {
    onErrorSnap();
  }
}

float SnapGameLogic::NamePair() {
  const auto [left, right] = piles().pair();
  AudioClips names{left->gameElement()->audio};
  if (!IsSnap()) names.push_back(right->gameElement()->audio);
  return audio->SayAside(std::move(names));
}

void SnapGameLogic::Collect(int playerIndex, float seconds) {
  for (const Ref<PlayingCard>& card : piles().pair()) card->Linger(seconds, IsSnap());
  piles().Snap(playerIndex);
  if (playerIndex == opponent) After(seconds, [this] { onPileLeaves(); });
}

// With two cards face up, a touch on them could mean draw or snap, so the buttons draw attention to
// themselves instead.
void SnapGameLogic::OnCardsTouched() {
  if (!canSnap()) return snapUI->drawButton()->Click();
  AudioChannel::Play(audio->cardPick);
  snapUI->Beckon();
}

void SnapGameLogic::SetButtonsInteractable(bool value) {
  snapUI->SetDrawButtonInteractability(value);
  snapUI->SetSnapButtonInteractability(value);
}

void SnapGameLogic::OnCardRevealed() {
  AudioChannel::Play(audio->cardFlip);
  SetButtonsInteractable(true);
  _inputStruggleDetector->Restart();
}

}  // namespace Tandrel::Snap
