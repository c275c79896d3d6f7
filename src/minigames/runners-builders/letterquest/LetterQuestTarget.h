#pragma once

#include "engine/drawing/Sprite.h"
#include "engine/ui/Label.h"
#include "minigame/models/rounds/GameTarget.h"
#include "minigames/runners-builders/platformer/PlatformerInteractor.h"

namespace Tandrel::LetterQuest {

/// A letter that the wind has left in a flower.
class LetterQuestTarget : public GameTarget, public Platformer::IPlatformerInteractable {
 public:
  static constexpr float heightAboveStand = 1.35f;

  LetterQuestTarget();

  Vec3 GetPosition() const override { return object().position(); }
  const GPC& gpc() const { return gameElement()->gPCText[0]; }
  bool isGlowing() const { return _glow->object().activeSelf(); }
  void isGlowing(bool value);

  void Bloom(Color petals);
  /// What a wrong letter does when it is picked.
  void ShakeNo();
  void Refresh() override;

 private:
  Routine Beat();

  RoutineHandle _beat;
  Ref<SceneObject> _head;
  Ref<Sprite> _glow, _petals;
  Ref<Label> _ink;
};

}  // namespace Tandrel::LetterQuest
