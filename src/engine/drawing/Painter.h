#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {

class DrawList;
struct Bitmap;
enum class Ink;
struct Vertex;
struct View;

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

/// Draws rounded shapes, pictures and letters; what comes later lies on top.
class Painter {
 public:
  /// Draws into the window's own buffer, or without a window into one of its own.
  explicit Painter(bool hasWindow);
  ~Painter();
  Painter(const Painter&) = delete;

  void Resize(int width, int height);

  void Begin(const View& view);
  /// Answers no when nothing has changed since the last picture, and leaves that as it is.
  bool End();
  /// Has the next picture drawn in any case.
  void Forget();
  /// What has been drawn, as a PNG file.
  void SavePicture(const std::string& path);

  Matrix place;                 ///< Where what is drawn next stands in the world.
  float alpha = 1, grey = 0;    ///< How much of it and of its colours is left.
  bool staysInCutouts = false;  ///< Shows only where `Cut` has been.

  /// `unit` is the length of one of the surface's units.
  void Draw(const Surface& surface, Rect area, Color tint = white, float unit = 1);
  /// `source` is the part of the picture that shows, in texture coordinates.
  void Draw(const Texture& picture, Rect area, Rect source, Color tint);
  /// `lean` moves its upper edge to the right.
  void DrawLetter(const Texture& sheet, Rect area, Rect source, Color color, float bold, float lean);
  /// With round ends.
  void DrawLine(Vec2 from, Vec2 to, float width, Color color);

  /// What is drawn in between shows only inside the rounded area, and inside that of one mask around it.
  void BeginMask(Rect area, float radius);
  void EndMask();
  /// Opens a place in the shape of a picture for what is drawn later and stays in cutouts.
  void Cut(const Texture& picture, Rect area, Rect source);

  static Texture Upload(const Bitmap& pixels);
  /// Does nothing once the painter has gone, and all textures with it.
  static void Free(const Texture& texture);
  /// Puts other pixels at a place on a texture.
  static void Replace(const Texture& texture, int x, int y, const Bitmap& pixels);

 private:
  void DrawRounded(Rect area, Color top, Color bottom, float radius, float softness, Color border = {},
                   float borderWidth = 0);
  void DrawQuad(Ink ink, unsigned texture, Rect area, Rect local, Color top, Color bottom, Vertex shared,
                float lean = 0);

  static inline bool isThere = false;

  int _width = 0, _height = 0;
  unsigned _frame = 0, _pixels = 0, _cutouts = 0;
  std::unique_ptr<DrawList> _list;
  std::vector<int> _openMasks;
};

}  // namespace Engine
