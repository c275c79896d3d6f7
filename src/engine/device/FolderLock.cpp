#include "engine/device/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>

namespace Engine {

FolderLock::FolderLock(const std::string& folder) {
  std::filesystem::create_directories(folder);
  _file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (_file < 0) throw FileError("Can't open " + folder + ": " + std::strerror(errno));
  // Where folders can't be locked, the app opens all the same.
  if (flock(_file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
  close(_file);
  throw FolderTakenError("Another copy of this program is using " + folder);
}

FolderLock::~FolderLock() { close(_file); }

}  // namespace Engine
