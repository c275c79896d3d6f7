#include "minigames/runners-builders/letterquest/LettersController.h"

#include "engine/core/Template.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel::LetterQuest {

void LettersController::LettersSetActive(bool isActive) {
  for (const Ref<SceneObject>& stand : sectorLetters) stand->SetActive(isActive);
}

void LettersController::SetDecoys(const GameElementSet& gameElements) {
  auto next = gameElements.begin();
  for (int stand = 0; stand < int(sectorLetters.size()) && next != gameElements.end(); ++stand) {
    if (stand != _correctAnswerIndex) Put(decoyTemplate, **next++, stand);
  }
}

void LettersController::Put(const Ref<Lumaglyph>& original, const GameElement& gameElement, int stand) {
  const Ref<Lumaglyph> letter = Copy(original, ItemAt(sectorLetters, stand));
  letter->object().localPosition({});
  letter->gPCText(gameElement.gPCText);
}

void LettersController::BarrierHide() {
  Copy(barrierDestroyedVFX)->position(barrier->position());
  barrier->SetActive(false);
}

}  // namespace Tandrel::LetterQuest
