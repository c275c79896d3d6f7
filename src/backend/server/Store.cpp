/*
 * Keeps tables of JSON records in memory and writes all of them to one file at each change. The
 * constructor fills the tables from that file, and Put changes one record and then rewrites the
 * whole file. With a cipher key, a copy made at each good start serves when the file itself can't
 * be read.
 */
#include "backend/server/Store.h"

#include <random>

#include "engine/core/Log.h"
#include "engine/device/Files.h"

namespace TandrelBackend::Server {

// Indexed by Table, so the order must follow the enum. The names are also the keys in the file.
static constexpr const char* tableNames[] = {"users", "teams", "learners"};

/// Each store counts from a number of its own, so that what a device remembers of a lost one fits nobody in
/// the next.
static int FirstId() { return int(std::random_device()() % 1'000'000) * 1000; }

Store::Store(const std::string& folder, std::optional<CipherKey> cipherKey)
    : _lock(folder),
      _path(folder + (cipherKey ? "/state.sav" : "/state.json")),
      _cipherKey(std::move(cipherKey)),
      _lastId(FirstId()) {
  const std::string copy = _path + ".old";
  if (!_cipherKey) {
    if (FileExists(_path)) Read(ReadFile(_path));
  } else if (TryRead(_path)) {
    // Only a file that has just been read well replaces the copy, so a damaged one can't spoil it.
    Guard("the copy of the accounts", [&] { WriteFile(copy, ReadFile(_path)); });
  } else {
    TryRead(copy);
  }
}

JSONNode Store::Find(Table table, int id) const {
  const auto found = _tables[table].find(id);
  return found == _tables[table].end() ? JSONNode() : found->second;
}

void Store::Put(Table table, JSONNode record) {
  // The two brackets stand for the state and its table. Parsing comes before any change, so a
  // failure here leaves nothing to undo.
  JSONNode::Parse("[[" + record.ToJSONText() + "]]");  // as deep as it will lie in the file
  const int id = record["id"].integer();
  JSONNode before = std::exchange(_tables[table][id], std::move(record));
  try {
    Write();
  } catch (...) {
    _tables[table].erase(id);
    if (before) _tables[table][id] = std::move(before);
    throw;
  }
}

bool Store::TryRead(const std::string& path) {
  if (!FileExists(path)) return false;
  const std::string bytes = ReadFile(path);
  try {
    Read(bytes);
    return true;
  } catch (const Error&) {
    // Read may have filled some tables before it threw. It sets _lastId last, so that still has
    // its first value.
    for (auto& table : _tables) table.clear();
    SetAside(path, "it is damaged or from another device");
    return false;
  }
}

void Store::Read(const std::string& bytes) {
  const JSONNode state = JSONNode::Parse(_cipherKey ? _cipherKey->Decipher(bytes) : bytes);
  if (!state["last_id"].isWhole()) throw InvalidDataError("Not a server's state");
  for (int table = 0; table < tableCount; ++table) {
    for (const JSONNode& record : state[tableNames[table]].elements())
      _tables[table][record["id"].integer()] = record;
  }
  _lastId = state["last_id"].integer();
}

void Store::Write() const {
  JSONNode state = JSONNode::Object().Set("last_id", _lastId);
  for (int table = 0; table < tableCount; ++table) {
    JSONNode records = JSONNode::Array();
    for (const auto& [id, record] : _tables[table]) records.Add(record);
    state.Set(tableNames[table], std::move(records));
  }
  WriteFile(_path, _cipherKey ? _cipherKey->Encipher(state.ToJSONText()) : state.ToJSONText(1));
}

}  // namespace TandrelBackend::Server
