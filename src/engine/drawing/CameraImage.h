#pragma once

#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawTree.h"

namespace Engine {

/// A picture of what a second camera sees: the play field, before the canvases of the `Backdrop`. The
/// camera's field of view spans the picture's height, and that camera never becomes the main one. What it
/// shows stays upright when its object is turned.
class CameraImage : public Visual {
 public:
  /// `radius` rounds the picture's corners.
  explicit CameraImage(const Ref<PerspectiveCamera>& camera, float radius = 0);

  const Ref<PerspectiveCamera> camera;
  float radius;

  void Draw(Painter& painter) const override;

 private:
  mutable DrawTree _seen;
  // Stops endless recursion: on a backdrop the second camera would see this image.
  mutable bool _isDrawing = false;
};

}  // namespace Engine
