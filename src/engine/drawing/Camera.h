#pragma once

#include "engine/core/Component.h"

namespace Engine {

/// Moves what the screen shows of the play field; canvases go along. The one switched on last counts. `View`
/// converts between screen and world. A scene without a camera shows the middle of the world.
class Camera : public Component {
 public:
  static constexpr float usualSize = 5.4f;

  /// Half the height that a 16:9 screen shows; others show no less.
  float size = usualSize;

  /// The one that counts, or nothing.
  static Ref<Camera> main();

 private:
  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace Engine
