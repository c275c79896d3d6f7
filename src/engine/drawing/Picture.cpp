#include "engine/drawing/Picture.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <variant>

#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "engine/device/Content.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "engine/drawing/JPEG.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/View.h"

namespace Engine {

/// Pixels in a file or in memory, and in the graphics memory while they are drawn.
class PixelSource {
 public:
  explicit PixelSource(std::variant<PNG, JPEG> file) : _file(std::move(file)) {}
  ~PixelSource() { Unload(); }
  PixelSource(const PixelSource&) = delete;

  Vec2 size() const {
    return std::visit([](const auto& file) { return Vec2(float(file.width()), float(file.height())); },
                      _file);
  }

  const Texture& texture() {
    _drawnIn = Time::frame();
    if (!_texture.handle) {
      Load();
      MakeRoom();
    }
    return _texture;
  }

 private:
  /// Small screens make do with the half as large picture that scenery has beside it.
  Bitmap Read() const {
    if (const JPEG* jpeg = std::get_if<JPEG>(&_file)) return jpeg->Read();
    const PNG& png = std::get<PNG>(_file);
    const std::string half = std::filesystem::path(png.name()).replace_extension(".half.png");
    const bool isEnough = View::Current().pixelsPerUnit() < 75 && FileExists(half);
    return isEnough ? PNG::File(half).Read() : png.Read();
  }

  void Load() {
    Bitmap pixels = Read();
    for (uint8_t *pixel = pixels.bytes.data(), *end = pixel + pixels.bytes.size(); pixel < end; pixel += 4) {
      if (pixel[3] == 255) continue;
      for (int channel = 0; channel < 3; ++channel) pixel[channel] = pixel[channel] * pixel[3] / 255;
    }
    _texture = Painter::Upload(pixels);
    loaded.push_back(this);
  }

  void Unload() {
    if (!_texture.handle) return;
    Painter::Free(std::exchange(_texture, {}));
    std::erase(loaded, this);
  }

  size_t bytes() const { return size_t(_texture.width) * _texture.height * 4; }

  /// Lets go of what has not been drawn for a while, the longest first.
  static void MakeRoom() {
    constexpr size_t enough = 64 << 20;
    constexpr int aWhile = 120;
    size_t total = 0;
    for (const PixelSource* source : loaded) total += source->bytes();
    while (total > enough) {
      PixelSource* oldest = *std::ranges::min_element(loaded, {}, &PixelSource::_drawnIn);
      if (Time::frame() - oldest->_drawnIn < aWhile) break;
      total -= oldest->bytes();
      oldest->Unload();
    }
  }

  static inline std::vector<PixelSource*> loaded;

  const std::variant<PNG, JPEG> _file;
  Texture _texture;
  int _drawnIn = 0;
};

const Texture& Picture::texture() const { return pixels->texture(); }

Rect Picture::source() const {
  const Vec2 whole = pixels->size();
  return {{area.min.x / whole.x, 1 - area.min.y / whole.y}, {area.max.x / whole.x, 1 - area.max.y / whole.y}};
}

static PictureRef Make(std::string name, std::shared_ptr<PixelSource> pixels) {
  const Rect area{{}, pixels->size()};
  return std::make_shared<Picture>(Picture{std::move(name), std::move(pixels), area});
}

static std::variant<PNG, JPEG> Open(const std::string& file) {
  std::string start(3, ' ');
  std::ifstream(file, std::ios::binary).read(start.data(), std::ssize(start));
  if (JPEG::Begins(start)) return JPEG(file, ReadFile(file));
  return PNG::File(file);
}

PictureRef ReadPicture(const std::string& path) {
  return Make(std::filesystem::path(path).stem(), std::make_shared<PixelSource>(Open(ContentFile(path))));
}

using Pictures = std::map<std::string, PictureRef>;

PictureRef FindPicture(const std::string& name) {
  if (name.empty()) return nullptr;
  const auto [found, isNew] = RunState<Pictures>().try_emplace(name);
  if (isNew) {
    Guard("picture", [&] { found->second = ReadPicture("pictures/" + name + ".png"); });
  }
  return found->second;
}

PictureRef PictureAt(const std::string& address) {
  const std::string file = ContentTable::Current().FileAt(address, ".png");
  if (file.empty()) return nullptr;
  PictureRef& known = RunState<Pictures>()[file];
  if (!known)
    known = Make(std::filesystem::path(file).stem(), std::make_shared<PixelSource>(PNG::File(file)));
  return known;
}

PictureRef MakePicture(std::string name, std::string bytes) {
  auto pixels = JPEG::Begins(bytes) ? std::make_shared<PixelSource>(JPEG(name, std::move(bytes)))
                                    : std::make_shared<PixelSource>(PNG::Bytes(name, std::move(bytes)));
  return Make(std::move(name), std::move(pixels));
}

}  // namespace Engine
