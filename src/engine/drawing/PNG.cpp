#include "engine/drawing/PNG.h"

#include <png.h>

#include "engine/core/Error.h"

namespace Engine {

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
  png_image image{.version = PNG_IMAGE_VERSION,
                  .width = png_uint_32(bitmap.width),
                  .height = png_uint_32(bitmap.height),
                  .format = FormatOf(bitmap.channels)};
  if (!png_image_write_to_file(&image, path.c_str(), 0, bitmap.bytes.data(), 0, nullptr)) {
    throw FileError(path + ": " + image.message);
  }
}

}  // namespace Engine
