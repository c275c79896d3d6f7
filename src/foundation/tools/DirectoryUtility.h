#pragma once

#include <string>

namespace Zelmor {

// Folders with all that they hold. What the file system refuses throws its error.

/// With `onlyIfEmpty` a folder that holds anything stays; without `recursiveDelete` it can't be deleted,
/// which is an error.
void DeleteDirectory(const std::string& directoryPath, bool onlyIfEmpty, bool recursiveDelete);
/// Copies the files, and with `copySubDirs` also the folders, in place of those of the same name.
void DirectoryCopy(const std::string& sourceDirName, const std::string& destDirName, bool copySubDirs);

}  // namespace Zelmor
