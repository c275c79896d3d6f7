#pragma once

#include <functional>
#include <memory>

#include "backend/server/store/Database.h"

struct sqlite3;

namespace TandrelBackend::Server {

/// A database in a file that exists. A change is on the disk once it is committed. What shows the file to be
/// damaged fails with an InvalidDataError, all else with a FileError.
class SQLite : public Database {
 public:
  explicit SQLite(const std::string& path);

  Rows Run(const char* statement, const Values& values = {}) override;
  /// Hands over one row at a time, since all of them may not fit into memory.
  void ForEachRow(const char* statement, const Values& values, const std::function<void(Row)>& use);
  void Begin(Purpose purpose) override;

  /// Reads the whole file, and fails with an InvalidDataError when its structure is damaged.
  void CheckSoundness();
  /// Replaces the file at the path by a sound copy, or leaves it as it is. Others may go on writing
  /// meanwhile.
  void CopyTo(const std::string& path);

 private:
  void Check(int result) const;

  std::string _path;
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> _handle;
};

}  // namespace TandrelBackend::Server
