#include "backend/server/Store.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <random>

#include "engine/device/Files.h"

namespace TandrelBackend::Server {

static constexpr const char* tableNames[] = {"users", "teams", "learners"};

/// Each store counts from a number of its own, so that what a device remembers of a lost one fits nobody in
/// the next.
static int FirstId() { return int(std::random_device()() % 1'000'000) * 1000; }

Store::Lock::Lock(const std::string& folder) {
  std::filesystem::create_directories(folder);
  file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (file < 0) throw FileError("Can't open " + folder);
  if (flock(file, LOCK_EX | LOCK_NB) == 0) return;
  close(file);
  throw FileError("Another copy of the app is using the accounts on this device.");
}

Store::Lock::~Lock() { close(file); }

Store::Store(const std::string& folder, std::optional<CipherKey> cipherKey)
    : _lock(folder),
      _path(folder + (cipherKey ? "/state.sav" : "/state.json")),
      _cipherKey(std::move(cipherKey)),
      _lastId(FirstId()) {
  if (!FileExists(_path)) return;
  try {
    Read();
  } catch (const FileError&) {
    throw;  // it may well be readable another time
  } catch (const Error&) {
    for (auto& table : _tables) table.clear();
    SetAside(_path, "it is damaged or from another device");
  }
}

JSONNode Store::Find(Table table, int id) const {
  const auto found = _tables[table].find(id);
  return found == _tables[table].end() ? JSONNode() : found->second;
}

void Store::Put(Table table, JSONNode record) {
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

void Store::Read() {
  const std::string bytes = ReadFile(_path);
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
