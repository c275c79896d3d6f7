#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/drawing/Units.h"

namespace Engine {

struct Texture;
class PixelSource;

/// A drawing that images and sprites show: an area of some pixels, and what the game knows of it. Its
/// pixels are read when it is first drawn.
struct Picture {
  std::string name;
  std::shared_ptr<PixelSource> pixels;
  Rect area;  ///< What it shows of them, in pixels from their lower left corner.
  Vec2 pivot{.5f, .5f};
  std::vector<std::vector<Vec2>> outline;  ///< In pixels from the area's lower left corner; for touches.

  /// In play-field units.
  Vec2 size() const { return area.Size() / canvasUnitsPerFieldUnit; }
  float aspect() const { return area.Width() / area.Height(); }
  const Texture& texture() const;
  /// The area as texture coordinates.
  Rect source() const;
};

using PictureRef = std::shared_ptr<const Picture>;

/// The picture of that name in the app's content; one that is missing is logged and shows nothing.
PictureRef FindPicture(const std::string& name);
/// The picture at that address of the app's content; nothing when there is none.
PictureRef PictureAt(const std::string& address);
/// A picture from a PNG or JPEG file of the app's content.
PictureRef ReadPicture(const std::string& path);
/// A picture from the bytes of such a file, for what has been downloaded.
PictureRef MakePicture(std::string name, std::string bytes);

}  // namespace Engine
