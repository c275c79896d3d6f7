#include "engine/drawing/Picture.h"

#include <png.h>

#include <filesystem>
#include <fstream>
#include <map>

#include "engine/core/App.h"
#include "engine/device/Content.h"
#include "engine/drawing/Painter.h"

namespace Engine {

namespace {

void FinishReading(png_image& image, const std::string& name, std::vector<uint8_t>* pixels) {
  image.format = PNG_FORMAT_RGBA;
  if (pixels) {
    pixels->resize(PNG_IMAGE_SIZE(image));
    png_image_finish_read(&image, nullptr, pixels->data(), 0, nullptr);
  }
  const std::string message = PNG_IMAGE_FAILED(image) ? image.message : "";
  png_image_free(&image);
  if (!message.empty()) throw InvalidDataError("Picture " + name + ": " + message);
}

}  // namespace

/// Pixels in a file or in memory, and in the graphics memory once they have been drawn.
class PixelSource {
 public:
  PixelSource(std::string name, std::string path, std::string bytes)
      : _name(std::move(name)), _path(std::move(path)), _bytes(std::move(bytes)) {
    png_image image = Begin();
    size = {float(image.width), float(image.height)};
    FinishReading(image, _name, nullptr);
  }

  const Texture& texture() {
    if (_texture.handle) return _texture;
    png_image image = Begin();
    std::vector<uint8_t> pixels;
    FinishReading(image, _name, &pixels);
    for (size_t i = 0; i < pixels.size(); i += 4) {
      for (size_t channel = i; channel < i + 3; ++channel)
        pixels[channel] = pixels[channel] * pixels[i + 3] / 255;
    }
    return _texture = Painter::Upload(pixels.data(), image.width, image.height, 4);
  }

  Vec2 size;

 private:
  png_image Begin() const {
    png_image image{.version = PNG_IMAGE_VERSION};
    const bool isGood = _bytes.empty()
                            ? png_image_begin_read_from_file(&image, _path.c_str())
                            : png_image_begin_read_from_memory(&image, _bytes.data(), _bytes.size());
    if (!isGood) throw InvalidDataError("Picture " + _name + ": " + image.message);
    return image;
  }

  const std::string _name, _path, _bytes;
  Texture _texture;
};

const Texture& Picture::texture() const { return pixels->texture(); }

Rect Picture::source() const {
  const Vec2 whole = pixels->size;
  return {{area.min.x / whole.x, 1 - area.min.y / whole.y}, {area.max.x / whole.x, 1 - area.max.y / whole.y}};
}

static PictureRef Make(std::string name, std::shared_ptr<PixelSource> pixels) {
  const Rect area{{}, pixels->size};
  return std::make_shared<Picture>(Picture{std::move(name), std::move(pixels), area});
}

using Pictures = std::map<std::string, PictureRef>;

PictureRef FindPicture(const std::string& name) {
  if (name.empty()) return nullptr;
  const auto [found, isNew] = RunState<Pictures>().try_emplace(name);
  if (isNew) {
    Guard("picture", [&] {
      const std::string path = ContentFile("pictures/" + name + ".png");
      found->second = Make(name, std::make_shared<PixelSource>(name, path, ""));
    });
  }
  return found->second;
}

PictureRef MakePicture(std::string name, std::string png) {
  auto pixels = std::make_shared<PixelSource>(name, "", std::move(png));
  return Make(std::move(name), std::move(pixels));
}

}  // namespace Engine
