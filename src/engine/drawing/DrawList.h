#pragma once

#include <array>
#include <map>
#include <memory>
#include <vector>

#include "engine/drawing/Shader.h"

namespace Engine {

struct Vertex {
  Vec3 position;
  Vec2 local;
  uint32_t color, border;
  float halfWidth, halfHeight, radius, borderWidth;
  float softness, grey;
};
using Quad = std::array<Vertex, 4>;

/// The rounded areas that limit a drawing: the innermost and the one around it.
struct MaskPair {
  std::array<float, 12> places{};
  std::array<float, 6> shapes{};
};

/// What quads must have in common to be drawn in one go.
struct Brush {
  Ink ink = Ink::Shape;
  bool isGrey = false;
  bool staysInCutouts = false;
  unsigned texture = 0;
  int masks = -1;  ///< Their place in the list, or none.
  bool operator==(const Brush&) const = default;
};

/// Gathers a frame's quads. A later one lies on top, but joins earlier ones of its kind when it touches
/// nothing that came in between.
class DrawList {
 public:
  DrawList();
  ~DrawList();
  DrawList(const DrawList&) = delete;

  std::array<float, 16> view{};  ///< Turns the world into the screen; column by column.

  void Add(const Brush& brush, const Quad& quad);
  int AddMasks(const MaskPair& masks);
  const MaskPair& masks(int index) const { return _masks[index]; }

  /// Draws all and starts anew.
  void Submit();

 private:
  struct Batch {
    Brush brush;
    Rect covered;
    std::vector<Quad> quads;
  };

  Batch& BatchFor(const Brush& brush, Rect covered);
  void Upload(size_t quadCount);
  void Draw(const Batch& batch, size_t firstQuad);

  std::vector<Batch> _batches;
  size_t _batchCount = 0;  // those in use; the others only keep their memory
  std::vector<MaskPair> _masks;
  std::map<int, std::unique_ptr<Shader>> _shaders;
  unsigned _vertexArray = 0, _vertices = 0, _indices = 0;
  size_t _indexedQuads = 0;
};

}  // namespace Engine
