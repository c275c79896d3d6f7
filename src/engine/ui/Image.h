#pragma once

#include "engine/drawing/Picture.h"
#include "engine/drawing/Visual.h"

namespace Engine {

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

}  // namespace Engine
