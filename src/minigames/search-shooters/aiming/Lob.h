#pragma once

#include "engine/drawing/Particles.h"
#include "minigame/framework/shooting/PaintballBullet.h"
#include "minigame/ui/input/MinigameInputUI.h"

namespace Tandrel::Aiming {

/// Something soft that is thrown from its gun to where the ring was, and leaves a splat there. It goes after
/// the target under the ring, so a child needn't aim ahead of one that moves.
class Lob : public PaintballBullet {
 public:
  Lob();

  void Fire() override;
};

/// A gun without a muzzle that fires `Lob`s from where it stands. Dots show their way while the child aims.
class Thrower : public MinigameModule {
 public:
  /// `lob` is the template of what it throws.
  explicit Thrower(const Ref<SceneObject>& lob);

 private:
  void OnEnableModule() override;
  void OnLateFrame() override;
  void Splash(const BulletHitResult& hit);

  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<MinigameInputLollipopUI> _lollipopUI{*this};
  const Ref<SceneObject> _way;
  std::vector<Ref<Visual>> _dots;
  Ref<Particles> _drops;
};

}  // namespace Tandrel::Aiming
