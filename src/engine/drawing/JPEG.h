#pragma once

#include <string_view>

#include "engine/drawing/PNG.h"

namespace Engine {

/// A JPEG picture in memory. What can't be read fails with an InvalidDataError.
class JPEG {
 public:
  /// Whether a file that begins so is one.
  static bool Begins(std::string_view bytes) { return bytes.starts_with("\xff\xd8\xff"); }

  JPEG(std::string name, std::string bytes);

  const std::string& name() const { return _name; }
  int width() const { return _width; }
  int height() const { return _height; }
  Bitmap Read() const;

 private:
  std::string _name, _bytes;
  int _width, _height;
};

}  // namespace Engine
