#pragma once

#include <string>

namespace TandrelBackend::Server {

/// Keeps the store in a folder to one server. Where machines share the folder over a network, it keeps out
/// those of the other machines too.
class StoreLock {
 public:
  /// Makes the folder if need be. Fails with a FileError when it is taken, or is of a kind that knows no
  /// locks.
  explicit StoreLock(const std::string& folder);
  ~StoreLock();
  StoreLock(const StoreLock&) = delete;

 private:
  int _file;
};

}  // namespace TandrelBackend::Server
