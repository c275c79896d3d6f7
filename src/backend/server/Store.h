#pragma once

#include <map>
#include <optional>

#include "engine/data/Crypto.h"
#include "engine/data/JSONNode.h"
#include "engine/device/FolderLock.h"
#include "foundation/Names.h"

namespace TandrelBackend::Server {

/// All that the server knows, in one file of a folder that no second server can open meanwhile.
class Store {
 public:
  enum Table { Users, Teams, Learners, tableCount };

  /// Fails when the folder is taken, or plain JSON has a mistake for somebody to mend. An enciphered file
  /// that can't be read is set aside, and the copy from the last start serves.
  Store(const std::string& folder, std::optional<CipherKey> cipherKey);

  const std::map<int, JSONNode>& all(Table table) const { return _tables[table]; }
  /// Missing when there is no such record.
  JSONNode Find(Table table, int id) const;
  int NewId() { return ++_lastId; }
  /// Adds or replaces the record of that "id". When it can't be written, nothing has changed. One that
  /// could not be read back fails with a FormatError.
  void Put(Table table, JSONNode record);

 private:
  bool TryRead(const std::string& path);
  void Read(const std::string& bytes);
  void Write() const;

  FolderLock _lock;
  std::string _path;
  std::optional<CipherKey> _cipherKey;
  std::map<int, JSONNode> _tables[tableCount];
  int _lastId;
};

}  // namespace TandrelBackend::Server
