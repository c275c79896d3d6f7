#pragma once

#include <string>

namespace Engine {

/// Keeps a folder to one user at a time, since two would write over each other's files.
class FolderLock {
 public:
  /// Makes the folder if need be. Fails with a FileError when it is taken.
  explicit FolderLock(const std::string& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;

 private:
  int _file;
};

}  // namespace Engine
