#include "minigames/cards-memory/snap/SnapGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "minigames/cards-memory/snap/Deck.h"

namespace Tandrel::Snap {

void SnapGameLogic::OnEnableModule() {
  Listen(snapUI->OnDrawButtonClicked, [this] {
    NoteInput();
    Draw();
  });
  Listen(snapUI->OnSnapButtonClicked, [this] {
    NoteInput();
    AudioChannel::Play(audio->slap);
    Snap(learner);
  });
  Listen(piles().OnCardRevealed, &SnapGameLogic::OnCardRevealed);
  Listen(piles().OnCardDiscarded, [this] { AudioChannel::Play(audio->cardSlide); });
  Listen(piles().OnPileBuildingUp, [this] { AudioChannel::Play(audio->pileBuildUp); });
}

void SnapGameLogic::SetupRound(const RoundElements& roundElements, bool shouldForceSnap) {
  piles().Initialize(MakeDeck(roundElements, data->maximumDrawableElementsBeforeASnap, shouldForceSnap));
  snapUI->SetDrawButtonInteractability(true);
  snapUI->SetSnapButtonInteractability(false);
}

bool SnapGameLogic::IsSnap() const {
  if (!canSnap()) return false;
  const auto newest = piles().activeCards().rbegin();
  return newest[0]->gameElement()->gPCText == newest[1]->gameElement()->gPCText;
}

void SnapGameLogic::Draw() {
  SetButtonsInteractable(false);
  if (IsSnap() && data->isOnboardingFinished) {
    piles().Snap(opponent);
    AudioChannel::Play(audio->pileLost);
    OnMissedSnap();
  } else {
    AudioChannel::Play(audio->cardPick);
    piles().RevealCard();
  }
}

void SnapGameLogic::Snap(int playerIndex) {
  if (!canSnap()) return;
  SetButtonsInteractable(false);
  const bool isRight = IsSnap();
  piles().Snap(isRight ? playerIndex : opponent);
  AudioChannel::Play(isRight ? audio->pileWon : audio->pileLost);
  isRight ? OnCorrectSnap() : OnErrorSnap();
}

void SnapGameLogic::SetButtonsInteractable(bool value) {
  snapUI->SetDrawButtonInteractability(value);
  snapUI->SetSnapButtonInteractability(value);
}

void SnapGameLogic::NoteInput() {
  _inputStruggleDetector->ReportInput();
  _inputStruggleDetector->SetActive(false);
}

void SnapGameLogic::OnCardRevealed() {
  AudioChannel::Play(audio->cardFlip);
  SetButtonsInteractable(true);
  _inputStruggleDetector->Restart();
}

}  // namespace Tandrel::Snap
