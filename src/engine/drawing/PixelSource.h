#pragma once

#include <optional>
#include <variant>

#include "engine/drawing/JPEG.h"
#include "engine/drawing/Levels.h"
#include "engine/drawing/Painter.h"

namespace Engine {

/// The pixels of a picture. They take graphics memory only while the picture is drawn, and no more than the
/// size at which it has been shown needs.
class PixelSource {
 public:
  /// `levelsFile` may name the stored `Levels` of the same pixels.
  explicit PixelSource(std::variant<PNG, JPEG> file, std::string levelsFile = {});
  ~PixelSource() { Unload(); }
  PixelSource(const PixelSource&) = delete;

  Vec2 size() const { return {float(_texture.width), float(_texture.height)}; }
  /// It gets its pixels from `LoadShown`, once the painter has noted how large it is shown.
  const Texture& texture();
  /// Unpacks them from that level on.
  Levels Read(int firstLevel) const;

  /// Unpacks, side by side, all that is shown larger than it is loaded. Answers whether there was any.
  static bool LoadShown();
  /// For the end of the graphics context, which takes all textures with it.
  static void UnloadAll();
  /// How much graphics memory the pictures take.
  static size_t loadedBytes();

 private:
  /// The driver takes no texture with a longer side.
  int NeededLevel(int longestSide) const;
  void Upload(const Levels& levels);
  void Unload();
  static void MakeRoom();

  static inline std::vector<PixelSource*> withTexture;

  const std::variant<PNG, JPEG> _file;
  const std::string _levelsFile;
  Texture _texture;
  std::optional<int> _loadedLevel;
  size_t _bytes = 0;
  int _drawnIn = 0;
};

}  // namespace Engine
