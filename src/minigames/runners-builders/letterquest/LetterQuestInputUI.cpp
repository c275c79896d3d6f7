#include "minigames/runners-builders/letterquest/LetterQuestInputUI.h"

#include "engine/input/Pointers.h"
#include "engine/ui/Layout.h"

namespace Tandrel::LetterQuest {

int LetterQuestPlayerInputUI::GetTouchArrowIndex() const {
  const Vec2 finger = Pointers::Current().primary().worldPosition().xy();
  for (const auto* arrows : {&leftTouchArrows, &rightTouchArrows}) {
    for (int index = 0; index < int(arrows->size()); ++index) {
      if (WorldBounds(*(*arrows)[index]).Contains(finger)) return index;
    }
  }
  return -1;
}

void LetterQuestPlayerInputUI::SetHoldFill(float amount) {
  for (const Ref<SceneObject>& image : holdImages) image->localScale(amount);
}

void LetterQuestPlayerInputUI::SetSelectButtonInteraction(bool isInteractable) {
  const Ref<Button> confirm =
      confirmLeftButton->object().activeSelf() ? confirmLeftButton : confirmRightButton;
  confirm->interactable(isInteractable);
}

void LetterQuestInputUI::OnEnableModule() {
  Listen(_flow->gameStart->onVisit, &LetterQuestInputUI::OpenSeats);
}

void LetterQuestInputUI::OpenSeats() {
  for (int seat = 0; seat < int(playerInputs.size()); ++seat)
    playerInputs[seat]->SetActive(seat < _players->playerCount());
}

void LetterQuestInputUI::OnLateFrame() {
  const auto players = _players->GetPlayers<LetterQuestPlayerData>(playerInputs.size());
  for (size_t seat = 0; seat < players.size(); ++seat) {
    const LetterQuestPlayer& hero = *players[seat]->playerInstance;
    playerInputs[seat]->SetHoldFill(hero.movementDistanceFactor);
    playerInputs[seat]->SetSelectButtonInteraction(hero.isTouchingALetter());
  }
}

}  // namespace Tandrel::LetterQuest
