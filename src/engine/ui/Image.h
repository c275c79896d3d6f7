#pragma once

#include "engine/drawing/Painter.h"
#include "engine/drawing/Picture.h"
#include "engine/drawing/Visual.h"

namespace Engine {

/// A rounded area: panel, button, disc.
class Panel : public Visual {
 public:
  explicit Panel(const Surface& surface) : surface(surface) {}
  Surface surface;

  void Draw(Painter& painter) const override { painter.Draw(surface, object().bounds); }
};

/// A picture, as large as its place allows without being bent.
class Image : public Visual {
 public:
  explicit Image(const std::string& picture = {}, float height = 0, Color color = white);
  bool covers = false;   ///< Fills its place to the edges, whatever is cut off.
  float fillAmount = 1;  ///< The share that shows, from the left.

  const PictureRef& picture() const { return _picture; }
  void picture(PictureRef value);
  void picture(const std::string& name) { picture(FindPicture(name)); }

  Vec2 Measure(float width) const override;
  void Draw(Painter& painter) const override;

 private:
  PictureRef _picture;
};

/// A picture in the play field: it sets its object's bounds.
class Sprite : public Visual {
 public:
  Sprite() = default;
  /// Its height in units; 0 takes the picture's own size.
  explicit Sprite(const std::string& picture, float height = 0, Vec2 pivot = {.5f, .5f});

  const PictureRef& picture() const { return _picture; }
  void picture(PictureRef value);

  void Draw(Painter& painter) const override;

 private:
  PictureRef _picture;
};

}  // namespace Engine
