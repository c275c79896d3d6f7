#include "engine/drawing/Picture.h"

#include <filesystem>
#include <fstream>
#include <map>

#include "engine/core/App.h"
#include "engine/device/Content.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "engine/drawing/PixelSource.h"

namespace Engine {

const Texture& Picture::texture() const { return pixels->texture(); }

Rect Picture::source() const {
  const Vec2 whole = pixels->size();
  return {{area.min.x / whole.x, 1 - area.min.y / whole.y}, {area.max.x / whole.x, 1 - area.max.y / whole.y}};
}

static PictureRef Make(std::string name, std::shared_ptr<PixelSource> pixels) {
  const Rect area{{}, pixels->size()};
  return std::make_shared<Picture>(Picture{std::move(name), std::move(pixels), area});
}

static PictureRef ReadPictureFile(const std::string& file) {
  std::string start(3, ' ');
  std::ifstream(file, std::ios::binary).read(start.data(), std::ssize(start));
  auto pixels = JPEG::Begins(start)
                    ? std::make_shared<PixelSource>(JPEG(file, ReadFile(file)))
                    : std::make_shared<PixelSource>(PNG::File(file), Levels::FileBeside(file));
  return Make(std::filesystem::path(file).stem(), std::move(pixels));
}

PictureRef ReadPicture(const std::string& path) { return ReadPictureFile(ContentFile(path)); }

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
  if (!known) known = ReadPictureFile(file);
  return known;
}

PictureRef MakePicture(std::string name, std::string bytes) {
  auto pixels = JPEG::Begins(bytes) ? std::make_shared<PixelSource>(JPEG(name, std::move(bytes)))
                                    : std::make_shared<PixelSource>(PNG::Bytes(name, std::move(bytes)));
  return Make(std::move(name), std::move(pixels));
}

}  // namespace Engine
