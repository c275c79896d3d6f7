#include "engine/drawing/PNG.h"

#include <png.h>

#include <algorithm>

#include "engine/core/Error.h"

namespace Engine {

Bitmap Bitmap::Halved() const {
  Bitmap half{std::max(1, width / 2), std::max(1, height / 2), 4, {}};
  half.bytes.resize(size_t(half.width) * half.height * 4);
  const size_t right = width > 1 ? 4 : 0, below = height > 1 ? size_t(width) * 4 : 0;
  uint8_t* target = half.bytes.data();
  for (int y = 0; y < half.height; ++y) {
    const uint8_t* source = &bytes[size_t(y) * 2 * width * 4];
    for (int x = 0; x < half.width; ++x, source += 8) {
      for (size_t channel = 0; channel < 4; ++channel) {
        const uint8_t* at = source + channel;
        *target++ = uint8_t((at[0] + at[right] + at[below] + at[right + below] + 2) / 4);
      }
    }
  }
  return half;
}

static png_uint_32 FormatOf(int channels) { return channels == 1 ? PNG_FORMAT_GRAY : PNG_FORMAT_RGBA; }

static png_image Begin(const std::string& name, const std::string& bytes) {
  png_image image{.version = PNG_IMAGE_VERSION};
  const bool isGood = bytes.empty() ? png_image_begin_read_from_file(&image, name.c_str())
                                    : png_image_begin_read_from_memory(&image, bytes.data(), bytes.size());
  if (!isGood) throw InvalidDataError("Picture " + name + ": " + image.message);
  return image;
}

PNG::PNG(std::string name, std::string bytes) : _name(std::move(name)), _bytes(std::move(bytes)) {
  png_image image = Begin(_name, _bytes);
  _width = int(image.width);
  _height = int(image.height);
  png_image_free(&image);
  if (std::max(_width, _height) > Bitmap::longestSide)
    throw InvalidDataError("Picture " + _name + ": too large");
}

Bitmap PNG::Read(int channels) const {
  png_image image = Begin(_name, _bytes);
  image.format = FormatOf(channels);
  Bitmap bitmap{_width, _height, channels, std::vector<uint8_t>(PNG_IMAGE_SIZE(image))};
  const bool isGood = png_image_finish_read(&image, nullptr, bitmap.bytes.data(), 0, nullptr);
  if (!isGood) throw InvalidDataError("Picture " + _name + ": " + image.message);
  return bitmap;
}

void PNG::Write(const Bitmap& bitmap, const std::string& path) {
  png_image image{
      .version = PNG_IMAGE_VERSION,
      .width = png_uint_32(bitmap.width),
      .height = png_uint_32(bitmap.height),
      .format = FormatOf(bitmap.channels),
      .flags = PNG_IMAGE_FLAG_FAST};  // drawings written so are hardly larger, but read much faster
  if (!png_image_write_to_file(&image, path.c_str(), 0, bitmap.bytes.data(), 0, nullptr)) {
    throw FileError(path + ": " + image.message);
  }
}

}  // namespace Engine
