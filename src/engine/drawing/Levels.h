#pragma once

#include "engine/drawing/PNG.h"

namespace Engine {

/// A picture as the graphics driver takes it: colours times their opacity, and each level half as large as
/// the one before, down to one pixel. The build stores them beside each PNG that it draws, so that the app
/// unpacks only the levels that it shows and has nothing to calculate.
struct Levels {
  std::vector<Bitmap> bitmaps;

  /// The levels of a picture from `first` on. `whole` is its level 0, with colours that are already
  /// multiplied by their opacity.
  static Levels Of(Bitmap whole, int first = 0);
  /// The smallest level of a picture so wide that the driver takes when it is spread over `shownWidth`
  /// pixels.
  static int NeededFor(int width, float shownWidth);

  /// Where the levels of a PNG file are stored, if they are.
  static std::string FileBeside(const std::string& png);
  static Levels Read(const std::string& file, int first);
  void Write(const std::string& file) const;
};

}  // namespace Engine
