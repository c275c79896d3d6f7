#pragma once

#include <array>
#include <map>
#include <memory>
#include <span>
#include <vector>

#include "engine/drawing/Shader.h"

namespace Engine {

struct Vertex {
  Vec3 position;
  Vec2 local;
  uint32_t color, border;
  float halfWidth, halfHeight, radius, borderWidth;
  float softness, grey;
  bool operator==(const Vertex&) const = default;
};
using Quad = std::array<Vertex, 4>;

/// The rounded areas that limit a drawing: the innermost and the one around it.
struct MaskPair {
  std::array<float, 12> places{};
  std::array<float, 6> shapes{};
  bool operator==(const MaskPair&) const = default;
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

  void Begin(const std::array<float, 16>& view) { _frame.view = view; }
  void Add(const Brush& brush, const Quad& quad);
  int AddMasks(const MaskPair& masks);
  const MaskPair& masks(int index) const { return _frame.masks[index]; }

  /// Draws all and starts anew; or draws nothing and answers no, when all is as it was the last time.
  bool Submit();
  /// Has the next picture drawn in any case.
  void Forget() { _shown.isComplete = false; }

 private:
  struct Batch {
    Brush brush;
    Rect covered;
    std::vector<Quad> quads;
    bool operator==(const Batch&) const = default;
  };
  struct Frame {
    std::array<float, 16> view{};  // turns the world into the screen; column by column
    std::vector<Batch> batches;
    size_t batchCount = 0;  // those in use; the others only keep their memory
    std::vector<MaskPair> masks;
    bool isComplete = false;

    std::span<const Batch> inUse() const { return {batches.data(), batchCount}; }
    bool Equals(const Frame& other) const;
  };

  Batch& BatchFor(const Brush& brush, Rect covered);
  void Upload();
  void Draw(const Batch& batch, size_t firstQuad);

  Frame _frame, _shown;
  std::map<int, std::unique_ptr<Shader>> _shaders;
  unsigned _vertexArray = 0, _vertices = 0, _indices = 0;
  size_t _indexedQuads = 0;
};

}  // namespace Engine
