#include "engine/device/Content.h"

#include <SDL2/SDL_filesystem.h>

#include <memory>

namespace Engine {

std::string ContentFile(const std::string& path) {
  static const std::string folder = [] {
    const std::unique_ptr<char, decltype(&SDL_free)> program(SDL_GetBasePath(), &SDL_free);
    return std::string(program ? program.get() : "") + "content/";
  }();
  return folder + path;
}

}  // namespace Engine
