#pragma once

#include "engine/core/Component.h"
#include "engine/drawing/View.h"

namespace Engine {

/// Moves what the screen shows of the play field; canvases go along. The camera that was enabled last is the
/// main one. `View` converts between screen and world. A scene without a camera shows the middle of the
/// world.
class Camera : public Component {
 public:
  static constexpr float usualSize = 5.4f;

  /// What screens of another shape than 16:9 show.
  enum class ExpandMode {
    Horizontal,  ///< At least the width and the height of 16:9.
    Vertical,    ///< At most that width and height: the longer sides are cut off.
    Fixed,       ///< Always that width.
  };

  /// Half the height that a 16:9 screen shows.
  float size = usualSize;
  ExpandMode expandMode = ExpandMode::Horizontal;
  bool canBeMain = true;

  /// The camera that was enabled last, or nothing.
  static Ref<Camera> main();
  /// Makes a view show what this camera sees.
  virtual void Aim(View& view) const;

 private:
  void OnEnabled() override;
  void OnDisabled() override;
};

/// Shows the play field in depth, from where its object stands and along its +z. Canvases stay on the screen.
class PerspectiveCamera : public Camera {
 public:
  explicit PerspectiveCamera(float fieldOfView = 60) : fieldOfView(fieldOfView) {}

  /// Degrees from the lower to the upper edge of a 16:9 screen; others show no less. It takes the place of
  /// `size`.
  float fieldOfView;

  /// How far ahead a thing is seen as large as with a flat camera: 9.35 at 60 degrees.
  float focalLength() const { return Perspective::FocalLength(fieldOfView, 2 * usualSize); }
  /// What it shows on a plane of that height.
  Perspective PerspectiveOn(float height) const;
  void Aim(View& view) const override { view.perspective = PerspectiveOn(2 * usualSize); }
};

}  // namespace Engine
