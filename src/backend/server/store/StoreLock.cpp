#include "backend/server/store/StoreLock.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>

#include "engine/core/Error.h"
#include "engine/device/Files.h"

namespace TandrelBackend::Server {

static bool CanBeShared(int file) {
  void* page = mmap(nullptr, 1, PROT_READ | PROT_WRITE, MAP_SHARED, file, 0);
  return page != MAP_FAILED && munmap(page, 1) == 0;
}

StoreLock::StoreLock(const std::string& folder) {
  std::filesystem::create_directories(folder);
  RefuseFolderOfOthers(folder);
  const std::string path = folder + "/lock";
  _file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (_file < 0) throw FileError("Can't open " + path + ": " + std::strerror(errno));
  // Other machines are told of locks on files that are open for writing, but not of those on folders. This
  // kind of lock lasts until this very descriptor is closed, where the usual kind ends with any other of the
  // file.
  struct flock whole{.l_type = F_WRLCK, .l_whence = SEEK_SET};
  const int fault = fcntl(_file, F_OFD_SETLK, &whole) == 0 ? 0 : errno;
  if (!fault && CanBeShared(_file)) return;
  close(_file);
  if (fault == EAGAIN || fault == EACCES)
    throw FileError("These accounts are open already, here or on another computer: " + folder +
                    "\nPlease close Tandrel there first.");
  throw FileError("Accounts must be kept on a local disk, and this folder isn't on one: " + folder +
                  "\nFor the app, the setting data-folder names another.");
}

StoreLock::~StoreLock() { close(_file); }

}  // namespace TandrelBackend::Server
