#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Engine {

/// Pixels from the top row down: 1 byte each for grey ones, 4 for coloured ones.
struct Bitmap {
  /// No screen shows more, and a square picture of this size still fits into memory.
  static constexpr int longestSide = 8192;

  int width = 0, height = 0, channels = 4;
  std::vector<uint8_t> bytes;

  /// The bitmap half as wide and high, each pixel the mean of four. Only for bitmaps with four channels.
  Bitmap Halved() const;
};

/// A PNG picture, in a file or in memory.
class PNG {
 public:
  static PNG File(std::string path) { return PNG(std::move(path), {}); }
  static PNG Bytes(std::string name, std::string bytes) { return PNG(std::move(name), std::move(bytes)); }

  const std::string& name() const { return _name; }
  int width() const { return _width; }
  int height() const { return _height; }
  Bitmap Read(int channels = 4) const;

  static void Write(const Bitmap& bitmap, const std::string& path);

 private:
  PNG(std::string name, std::string bytes);

  std::string _name, _bytes;
  int _width, _height;
};

}  // namespace Engine
