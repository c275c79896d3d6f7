#include "engine/drawing/PixelSource.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <filesystem>

#include "engine/core/InParallel.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/drawing/Graphics.h"

namespace Engine {

PixelSource::PixelSource(std::variant<PNG, JPEG> file, std::string levelsFile)
    : _file(std::move(file)),
      _levelsFile(std::move(levelsFile)),
      _texture(std::visit([](const auto& file) { return Texture{0, file.width(), file.height()}; }, _file)) {}

const Texture& PixelSource::texture() {
  _drawnIn = Time::frame();
  if (!_texture.handle) {
    glGenTextures(1, &_texture.handle);
    withTexture.push_back(this);
  }
  return _texture;
}

static Bitmap TimesOpacity(Bitmap pixels) {
  for (uint8_t *pixel = pixels.bytes.data(), *end = pixel + pixels.bytes.size(); pixel < end; pixel += 4) {
    if (pixel[3] == 255) continue;
    for (int channel = 0; channel < 3; ++channel) pixel[channel] = pixel[channel] * pixel[3] / 255;
  }
  return pixels;
}

Levels PixelSource::Read(int firstLevel) const {
  if (std::filesystem::exists(_levelsFile)) return Levels::Read(_levelsFile, firstLevel);
  return Levels::Of(TimesOpacity(std::visit([](const auto& file) { return file.Read(); }, _file)),
                    firstLevel);
}

void PixelSource::Upload(const Levels& levels) {
  glBindTexture(GL_TEXTURE_2D, _texture.handle);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
  _bytes = 0;
  int level = 0;
  for (const auto& [width, height, channels, bytes] : levels.bitmaps) {
    glTexImage2D(GL_TEXTURE_2D, level++, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, bytes.data());
    _bytes += bytes.size();
  }
}

int PixelSource::NeededLevel(int longestSide) const {
  int level = Levels::NeededFor(_texture.width, _texture.shownWidth);
  while (std::max(_texture.width, _texture.height) >> level > longestSide) ++level;
  return level;
}

bool PixelSource::LoadShown() {
  const int longestSide = RunState<Graphics>().maxTextureSize;
  std::vector<PixelSource*> due;
  std::ranges::copy_if(withTexture, std::back_inserter(due), [=](const PixelSource* source) {
    return !source->_loadedLevel || source->NeededLevel(longestSide) < *source->_loadedLevel;
  });
  if (due.empty()) return false;

  std::ranges::sort(due, std::greater(),
                    [](const PixelSource* source) { return source->_texture.shownWidth; });
  std::vector<std::promise<Levels>> unpacked(due.size());
  std::vector<std::future<Levels>> awaited;
  for (std::promise<Levels>& each : unpacked) awaited.push_back(each.get_future());
  const auto unpack = [&](size_t i) {
    try {
      unpacked[i].set_value(due[i]->Read(due[i]->NeededLevel(longestSide)));
    } catch (...) {
      unpacked[i].set_exception(std::current_exception());
    }
  };
  const std::future<void> unpacking = std::async(std::launch::async, [&] { InParallel(due.size(), unpack); });
  for (size_t i = 0; i < due.size(); ++i) {
    std::optional<Levels> levels;
    Guard("picture", [&] { levels = awaited[i].get(); });
    // A file that can't be read counts as fully loaded, so that its error is logged only once.
    due[i]->_loadedLevel = levels ? due[i]->NeededLevel(longestSide) : 0;
    due[i]->Upload(levels ? *std::move(levels) : Levels::Of({1, 1, 4, {0, 0, 0, 0}}));
  }
  MakeRoom();
  return true;
}

void PixelSource::Unload() {
  if (!_texture.handle) return;
  Painter::Free(_texture);
  _texture = {0, _texture.width, _texture.height};
  _loadedLevel.reset();
  _bytes = 0;
  std::erase(withTexture, this);
}

void PixelSource::UnloadAll() {
  while (!withTexture.empty()) withTexture.back()->Unload();
}

size_t PixelSource::loadedBytes() {
  size_t total = 0;
  for (const PixelSource* source : withTexture) total += source->_bytes;
  return total;
}

/// Unloads the textures that have not been drawn for a while, the least recently drawn first.
void PixelSource::MakeRoom() {
  constexpr size_t enough = 64 << 20;
  constexpr int aWhile = 120;
  while (loadedBytes() > enough) {
    PixelSource* oldest = *std::ranges::min_element(withTexture, {}, &PixelSource::_drawnIn);
    if (Time::frame() - oldest->_drawnIn < aWhile) break;
    oldest->Unload();
  }
}

}  // namespace Engine
