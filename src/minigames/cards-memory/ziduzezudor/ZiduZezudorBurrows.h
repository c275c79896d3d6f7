#pragma once

#include "minigame/framework/MinigameModule.h"

namespace Tandrel::ZiduZezudor {

class ZiduZezudorMole;

/// A hole in the meadow, for one mole at a time. The lower it lies, the further in front it is drawn.
class ZiduZezudorBurrow : public Component {
 public:
  static constexpr float width = 4.12f, height = 2.6f;

  explicit ZiduZezudorBurrow(Vec3 position);

  bool isOccupied() const { return bool(_mole); }
  /// Has the mole pop out here, unless another one is in.
  void Spawn(ZiduZezudorMole& mole);

 private:
  Ref<SceneObject> _hole;
  Ref<ZiduZezudorMole> _mole;
};

/// The burrows on the field.
class ZiduZezudorBurrows : public MinigameModule {
 public:
  const std::vector<Ref<ZiduZezudorBurrow>>& burrows() const { return _burrows; }
  void Spawn(const std::vector<Vec3>& points);
  void Despawn();
  /// Any of them, or nothing. It leaves the burrows in a new order.
  Ref<ZiduZezudorBurrow> GetVacantBurrow();

 private:
  void OnDisableModule() override { Despawn(); }

  std::vector<Ref<ZiduZezudorBurrow>> _burrows;
};

/// Burrows in rows and columns.
struct ZiduZezudorBurrowGridConfig {
  int gridWidth = 3, gridHeight = 2;
  float gridGapX = 1, gridGapY = 1;

  /// Row by row from the top left, a little below the middle of the world.
  std::vector<Vec3> Points() const;
  /// What the screen has to show of the world, with room around them.
  Vec2 contentSize() const;
};

}  // namespace Tandrel::ZiduZezudor
