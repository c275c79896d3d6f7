#pragma once

#include "engine/core/Math.h"

namespace Engine {

/// The programs that colour pixels, one for each way of drawing.
enum class Ink { Fill, Shape, Picture, Letter, Cutout, Shade, Edge };

class Shader {
 public:
  Shader(Ink ink, bool isMasked, bool isGrey);
  ~Shader();
  Shader(const Shader&) = delete;

  /// The order in which a vertex hands these over.
  static constexpr int position = 0, local = 1, color = 2, border = 3, shape = 4, mode = 5;
  static constexpr int mostHoles = 32;

  const unsigned program;
  const int view, maskPlaces, maskShapes, holeCount, holePlaces, holeShapes;
};

}  // namespace Engine
