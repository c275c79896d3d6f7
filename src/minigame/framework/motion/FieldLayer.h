#pragma once

#include <optional>

#include "minigame/framework/motion/Conveyor.h"

namespace Engine {
class SortingGroup;
}

namespace Tandrel {

/// Flies from start to end in an arc. The `ConveyorObjectJuice` on the same object spins it, in a random
/// direction.
class FieldObject : public ConveyorObject {
 public:
  Vec3 midPoint;  ///< The control point of the arc's curve.
  bool isSpinning = false;
  float spinSpeedMultiplier = 1;  ///< Stretches the time that the spin takes.

  void TakeSettings(const ConveyorObject& original) override;
  void Initialize() override;
  /// Also restores the rotation from before the spin.
  void Deinitialize() override;

 private:
  void Move() override;
  void Spin(ConveyorObjectJuice& spin);

  std::vector<JuiceFlow> _plainSpin;
  std::optional<Quaternion> _beforeSpin;
};

/// A conveyor that throws its things, which are all `FieldObject`s, out from behind some cover.
class FieldLayer : public ConveyorLayer {
 public:
  using ConveyorLayer::ConveyorLayer;

  FloatReference arcPeak = 1, arcPeakMultiplier = 1;
  Ref<SortingGroup> wheatPatchSortingGroup;  ///< The cover that the objects are drawn behind.

  /// The world y of each arc's `midPoint`.
  float arcHeight() const { return arcPeak * arcPeakMultiplier; }

 private:
  void SetUp(ConveyorObject& rider) override;
};

}  // namespace Tandrel
