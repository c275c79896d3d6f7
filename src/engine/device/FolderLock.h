#pragma once

#include <string>

#include "engine/core/Error.h"

namespace Engine {

class FolderTakenError : public FileError {
  using FileError::FileError;
};

/// Keeps a folder to one program of this machine at a time, since two would write over each other's files.
class FolderLock {
 public:
  /// Makes the folder if need be. Fails with a FolderTakenError when another program has it.
  explicit FolderLock(const std::string& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;

 private:
  int _file;
};

}  // namespace Engine
