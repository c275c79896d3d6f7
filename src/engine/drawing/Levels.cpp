#include "engine/drawing/Levels.h"

#include <zstd.h>

#include <cmath>
#include <filesystem>
#include <fstream>

#include "engine/core/Error.h"

namespace Engine {

namespace {

/// Stands in the file before each level's packed pixels.
struct LevelHead {
  uint32_t width, height, packedSize;
};

bool isOnePixel(const Bitmap& bitmap) { return bitmap.width == 1 && bitmap.height == 1; }

}  // namespace

Levels Levels::Of(Bitmap whole, int first) {
  for (; first > 0; --first) whole = whole.Halved();
  Levels levels;
  levels.bitmaps.push_back(std::move(whole));
  while (!isOnePixel(levels.bitmaps.back())) levels.bitmaps.push_back(levels.bitmaps.back().Halved());
  return levels;
}

int Levels::NeededFor(int width, float shownWidth) {
  const float halvings = std::log2(width / std::max(shownWidth, 1.f));
  return halvings > 0 ? int(halvings + .45f) : 0;  // the driver takes the nearest level
}

std::string Levels::FileBeside(const std::string& png) {
  return std::filesystem::path(png).replace_extension(".levels");
}

Levels Levels::Read(const std::string& file, int first) {
  std::ifstream stream(file, std::ios::binary);
  Levels levels;
  for (int level = 0; levels.bitmaps.empty() || !isOnePixel(levels.bitmaps.back()); ++level) {
    LevelHead head;
    const bool isSound = stream.read(reinterpret_cast<char*>(&head), sizeof head) &&
                         std::max(head.width, head.height) <= Bitmap::longestSide &&
                         head.packedSize <= ZSTD_compressBound(size_t(head.width) * head.height * 4);
    if (!isSound) throw InvalidDataError("Picture " + file + ": damaged");
    if (level < first && head.width * head.height > 1) {
      stream.seekg(head.packedSize, std::ios::cur);
      continue;
    }
    std::string packed(head.packedSize, 0);
    stream.read(packed.data(), head.packedSize);
    std::vector<uint8_t> bytes(size_t(head.width) * head.height * 4);
    if (ZSTD_decompress(bytes.data(), bytes.size(), packed.data(), packed.size()) != bytes.size()) {
      throw InvalidDataError("Picture " + file + ": damaged");
    }
    levels.bitmaps.push_back({int(head.width), int(head.height), 4, std::move(bytes)});
  }
  return levels;
}

void Levels::Write(const std::string& file) const {
  std::ofstream stream(file, std::ios::binary);
  for (const auto& [width, height, channels, bytes] : bitmaps) {
    std::string packed(ZSTD_compressBound(bytes.size()), 0);
    const size_t size = ZSTD_compress(packed.data(), packed.size(), bytes.data(), bytes.size(), 1);
    if (ZSTD_isError(size)) throw FileError(file + ": " + ZSTD_getErrorName(size));
    const LevelHead head{uint32_t(width), uint32_t(height), uint32_t(size)};
    stream.write(reinterpret_cast<const char*>(&head), sizeof head).write(packed.data(), size);
  }
  if (!stream.flush()) throw FileError(file + ": can't be written");
}

}  // namespace Engine
