#include <SDL_error.h>
#include <SDL_filesystem.h>

#include <filesystem>

#include "engine/core/App.h"
#include "engine/device/AppInfo.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"

namespace Engine {

namespace {

struct Place {
  std::string path;
};

std::string StandardFolder() {
  std::string path = Settings::Get("data-folder");
  if (path.empty()) {
    char* standard = SDL_GetPrefPath(AppInfo::company, AppInfo::name);
    if (!standard) throw FileError(SDL_GetError());
    path = standard;
    SDL_free(standard);
  }
  while (path.ends_with('/')) path.pop_back();
  std::error_code error;
  std::filesystem::create_directories(path, error);
  if (error) throw FileError("Can't make " + path + ": " + error.message());
  return path;
}

}  // namespace

const std::string& DataFolder::path() {
  std::string& path = RunState<Place>().path;
  if (path.empty()) path = StandardFolder();
  return path;
}

void DataFolder::Set(std::string path) { RunState<Place>().path = std::move(path); }

}  // namespace Engine
