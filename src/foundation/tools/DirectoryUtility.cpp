#include "foundation/tools/DirectoryUtility.h"

#include <filesystem>
#include <vector>

#include "engine/core/Error.h"
#include "foundation/Names.h"

namespace fs = std::filesystem;

namespace Zelmor {

void DeleteDirectory(const std::string& directoryPath, bool onlyIfEmpty, bool recursiveDelete) {
  if (!fs::is_directory(directoryPath) || (onlyIfEmpty && !fs::is_empty(directoryPath))) return;
  if (recursiveDelete) {
    fs::remove_all(directoryPath);
  } else {
    fs::remove(directoryPath);
  }
}

void DirectoryCopy(const std::string& sourceDirName, const std::string& destDirName, bool copySubDirs) {
  if (!fs::is_directory(sourceDirName))
    throw FileError("Source directory does not exist or could not be found: " + sourceDirName);
  // Listed before the copy begins, which may lie below its own source.
  const std::vector<fs::directory_entry> entries(fs::directory_iterator(sourceDirName), {});
  fs::create_directories(destDirName);
  for (const fs::directory_entry& entry : entries) {
    const fs::path copy = destDirName / entry.path().filename();
    if (!entry.is_directory()) {
      fs::copy_file(entry, copy, fs::copy_options::overwrite_existing);
    } else if (copySubDirs) {
      DirectoryCopy(entry.path(), copy, true);
    }
  }
}

}  // namespace Zelmor
