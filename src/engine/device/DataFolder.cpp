#include <SDL_error.h>
#include <SDL_filesystem.h>
#include <sys/stat.h>
#include <unistd.h>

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

/// Makes the folder, unless it is there. Where everybody may make folders, this user's own is closed to
/// others, since whoever can open it can lock it: see FolderLock.
void Make(const std::string& path) {
  namespace fs = std::filesystem;
  std::error_code error, none;
  fs::path around = fs::weakly_canonical(fs::absolute(path), error).parent_path();
  while (!fs::exists(around, none) && around.has_relative_path()) around = around.parent_path();
  const bool isShared = (fs::status(around, none).permissions() & fs::perms::sticky_bit) != fs::perms::none;
  const mode_t usual = umask(0077);
  if (!isShared) umask(usual);
  fs::create_directories(path, error);
  umask(usual);
  if (error) throw FileError("Can't make " + path + ": " + error.message());
  RefuseFolderOfOthers(path);
  // Root may have made its folders for others. Any other user can only change its own.
  if (isShared && geteuid() != 0)
    fs::permissions(path, fs::perms::group_all | fs::perms::others_all, fs::perm_options::remove, none);
}

std::string StandardFolder() {
  std::string path = Settings::Get("data-folder");
  if (path.empty()) {
    char* standard = SDL_GetPrefPath(AppInfo::company, AppInfo::name);
    if (!standard) throw FileError(SDL_GetError());
    path = standard;
    SDL_free(standard);
  }
  while (path.ends_with('/')) path.pop_back();
  Make(path);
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
