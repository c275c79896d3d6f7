#pragma once

#include "engine/core/Random.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/models/rounds/GameElement.h"
#include "minigames/runners-builders/platformer/PlatformerInteractor.h"

namespace Tandrel::LetterQuest {

/// A wrong letter in a level that is laid by hand. The collider beside it knocks the hero back, which is no
/// answer.
class LetterQuestLumaglyphDecoy : public Component, public Platformer::IPlatformerInteractable {
 public:
  Vec3 GetPosition() const override { return object().position(); }
};

/// For a sector that is laid by hand, and puts its letters on its stands itself.
class LettersController : public Component {
 public:
  std::vector<Ref<SceneObject>> sectorLetters;  ///< The stands.
  Ref<Lumaglyph> targetTemplate, decoyTemplate;
  Ref<SceneObject> barrier, barrierDestroyedVFX;

  void LettersSetActive(bool isActive);
  /// On a stand that is chosen at random.
  void SetTarget(const GameElement& gameElement) { Put(targetTemplate, gameElement, _correctAnswerIndex); }
  /// On the other stands, as far as the elements go.
  void SetDecoys(const GameElementSet& gameElements);
  void BarrierHide();

 private:
  void OnCreate() override { _correctAnswerIndex = Random::Range(0, int(sectorLetters.size())); }
  void Put(const Ref<Lumaglyph>& original, const GameElement& gameElement, int stand);

  int _correctAnswerIndex = 0;
};

}  // namespace Tandrel::LetterQuest
