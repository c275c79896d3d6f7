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
  /// Makes the mole pop out of this burrow, unless the burrow is occupied.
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
  /// A random vacant burrow, or nothing. This shuffles `burrows()`.
  Ref<ZiduZezudorBurrow> GetVacantBurrow();

 private:
  void OnDisableModule() override { Despawn(); }

  std::vector<Ref<ZiduZezudorBurrow>> _burrows;
};

/// Burrows in rows and columns.
struct ZiduZezudorBurrowGridConfig {
  int gridWidth = 3, gridHeight = 2;
  float gridGapX = 1, gridGapY = 1;

  /// The burrows' positions, row by row from the top left. The grid's centre is a little below the world's.
  std::vector<Vec3> Points() const;
  /// The size that the camera must show to hold the grid with a margin.
  Vec2 contentSize() const;
};

}  // namespace Tandrel::ZiduZezudor
