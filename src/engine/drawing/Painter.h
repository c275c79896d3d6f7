#pragma once

#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/drawing/PNG.h"

namespace Engine {

/// How an area looks: filled, rounded, with border, a lip to press on, and a shadow.
struct Surface {
  Color top, bottom;
  float radius = 0;
  Color border = {};
  float borderWidth = 0;
  Color lip = {};
  float lipHeight = 0;
  Color shadow = {};
  float shadowBlur = 0, shadowDrop = 0;
  Vec2 padding = {};
};

/// A picture or a sheet of letters in the graphics memory.
struct Texture {
  unsigned handle = 0;
  int width = 0, height = 0;
};

/// Draws rounded shapes, pictures and letters, in the order it is told to.
class Painter {
 public:
  /// Draws into the window's own buffer, or without a window into one of its own.
  explicit Painter(bool hasWindow);
  ~Painter();
  Painter(const Painter&) = delete;

  void Resize(int width, int height);

  void Begin(Vec2 viewSize);
  void End();
  /// What has been drawn, as a PNG file.
  void SavePicture(const std::string& path);

  Matrix place;               ///< Where what is drawn next stands in the world.
  float alpha = 1, grey = 0;  ///< How much of it and of its colours is left.

  void Draw(const Surface& surface, Rect area);
  /// `source` is the part of the picture that shows, in texture coordinates.
  void Draw(const Texture& picture, Rect area, Rect source, Color tint);
  /// `lean` moves its upper edge to the right.
  void DrawLetter(const Texture& sheet, Rect area, Rect source, Color color, float bold, float lean);

  /// What is drawn in between shows only inside the rounded area.
  void BeginMask(Rect area, float radius);
  void EndMask();

  static Texture Upload(const Bitmap& pixels);
  /// Puts other pixels at a place on a texture.
  static void Replace(const Texture& texture, int x, int y, const Bitmap& pixels);
  float PixelsPerUnit() const { return _height / _viewSize.y; }

 private:
  enum class Kind { Shape, Picture, Letter };
  struct Vertex {
    Vec3 position;
    Vec2 local;
    Color color, border;
    float halfWidth, halfHeight, radius, borderWidth;
    float kind, softness, grey;
  };

  void DrawQuad(Rect area, Rect local, Color top, Color bottom, Vertex shared, float lean = 0);
  void DrawRounded(Rect area, Color top, Color bottom, float radius, float softness, Color border = {},
                   float borderWidth = 0);
  void Use(const Texture& texture);
  void Flush();

  int _width = 0, _height = 0;
  Vec2 _viewSize{1, 1};
  unsigned _program = 0, _buffer = 0, _vertexArray = 0, _frame = 0, _pixels = 0, _texture = 0;
  std::vector<Vertex> _vertices;
};

}  // namespace Engine
