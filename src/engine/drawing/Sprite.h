#pragma once

#include <optional>

#include "engine/drawing/Picture.h"
#include "engine/drawing/Visual.h"

namespace Engine {

/// A picture in the play field, 100 of its pixels to a unit. A negative scale mirrors it.
class Sprite : public Visual {
 public:
  Sprite() = default;
  /// A height of 0 takes the picture's own; the pivot, too, is the picture's if none is given.
  explicit Sprite(const std::string& picture, float height = 0, std::optional<Vec2> pivot = {})
      : Sprite(FindPicture(picture), height, pivot) {}
  explicit Sprite(PictureRef picture, float height = 0, std::optional<Vec2> pivot = {});

  /// Shows only where a `Cutout` has been drawn before: paint on the things that it hit.
  bool staysInCutouts = false;
  /// The shares of the picture's width (at the left and at the right) and height (at the top and at the
  /// bottom) that keep their shape when `size()` has another shape than the picture. Only the middle
  /// stretches.
  Vec2 keptEnds;
  /// The width of a dark edge, which keeps a pale picture clear of a pale background.
  float edge = 0;

  const PictureRef& picture() const { return _picture; }
  /// Keeps the height or size that the sprite was given.
  void picture(PictureRef value);
  void picture(const std::string& name) { picture(FindPicture(name)); }

  /// A part of the sprite's area, and the part of the picture's texture that it shows.
  struct Piece {
    Rect area, source;
  };
  /// The corners, sides and middle that `keptEnds` cuts the sprite into, row by row from the lower left.
  std::vector<Piece> Pieces() const;

  void Draw(Painter& painter) const override;

 private:
  PictureRef _picture;
  std::optional<Vec2> _pivot;
};

/// Lets sprites that stay in cutouts be seen in the shape of its picture.
class Cutout : public Sprite {
 public:
  using Sprite::Sprite;
  void Draw(Painter& painter) const override;
};

}  // namespace Engine
