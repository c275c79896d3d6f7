#include "backend/server/store/Store.h"

#include <algorithm>
#include <condition_variable>
#include <filesystem>
#include <functional>

#include "backend/server/store/PostgreSQL.h"
#include "backend/server/store/SQLite.h"
#include "backend/server/store/Schema.h"
#include "backend/server/store/Transaction.h"
#include "engine/core/Log.h"
#include "engine/data/Format.h"
#include "engine/device/Files.h"
#include "progress/StoredProgress.h"

namespace TandrelBackend::Server {

static constexpr char copying[] = "The copy of the accounts";

static std::string CopyOf(const std::string& path) { return path + ".copy"; }

Store::Store(Options options)
    : _options(std::move(options)),
      _path(_options.folder + (_options.cipherKey ? "/sealed.db" : "/accounts.db")) {
  const bool isInFolder = _options.postgreSQL.empty();
  if (_options.isVisit) {
    if (isInFolder && !FileExists(_path))
      throw FileError("No server has kept accounts in " + _options.folder);
    return;
  }
  _lock.emplace(_options.folder);
  if (isInFolder) Recover();
  SetUp();
  if (!_options.cipherKey) TellCount();
  if (!isInFolder) {
    // Whatever becomes of the outgrown database, its copy must not come back as the accounts.
    if (FileExists(_path + ".taken-over")) std::filesystem::remove(CopyOf(_path));
    return;
  }
  Guard(copying, [this] { RenewCopy(); });
  _copying = std::jthread([this](std::stop_token stop) { KeepCopying(stop); });
}

std::unique_ptr<Database> Store::Borrow() {
  if (const std::lock_guard lock(_mutex); !_idle.empty()) {
    std::unique_ptr<Database> database = std::move(_idle.back());
    _idle.pop_back();
    return database;
  }
  if (_options.postgreSQL.empty()) return std::make_unique<SQLite>(_path);
  return std::make_unique<PostgreSQL>(_options.postgreSQL);
}

void Store::GiveBack(std::unique_ptr<Database> database) {
  const std::lock_guard lock(_mutex);
  _idle.push_back(std::move(database));
}

void Store::Recover() {
  // Without this, a forgotten setting would bring the accounts back as they were before they moved.
  if (!FileExists(_path) && FileExists(_path + ".taken-over"))
    throw InvalidOperationError("The accounts have moved to PostgreSQL, but no \"database\" is set: " +
                                _path);
  const std::string copy = CopyOf(_path), fault = FaultOf(_path);
  if (fault.empty()) return;
  const bool hasCopy = FileExists(copy), isNew = !hasCopy && fault == Schema::missing;
  const std::string faultOfCopy = FaultOf(copy);
  if (!isNew && !faultOfCopy.empty() && !_options.cipherKey)
    throw InvalidDataError(Format("{0} can't be read and has no sound copy: {1}", _path, fault));

  for (const std::string& file : {_path + "-wal", _path}) {
    if (!isNew && FileExists(file)) SetAside(file, fault);
  }
  if (faultOfCopy.empty()) {
    Log::Warning("The accounts are again as they were in " + copy);
    SQLite(copy).CopyTo(_path);
    // Devices still remember ids that were given out after the copy was made, also after an earlier return to
    // it; nobody else may get those.
    SQLite(_path).Run("UPDATE counter SET last_id = last_id + 1000000 + abs(random() % 1000000)");
    return;
  }
  if (hasCopy) SetAside(copy, faultOfCopy);
  WriteFile(_path, "");  // SQLite would make it readable for everybody
}

std::string Store::FaultOf(const std::string& path) const {
  if (!FileExists(path)) return Schema::missing;
  try {
    SQLite database(path);
    database.CheckSoundness();
    const Database::Rows schema = database.Run(Schema::inSQLite);
    if (schema.empty()) return Schema::missing;
    SQLite sound(":memory:");
    Schema::Create(sound);
    for (const auto& definition : sound.Run(Schema::inSQLite)) {
      if (!std::ranges::count(schema, definition))
        return "the definition of " + definition[1] + " is damaged";
    }
    if (!_options.cipherKey) return "";
    int readable = 0, broken = 0;
    database.ForEachRow(Schema::everyRecord, {},
                        [&](const Database::Row& row) { ++(CanRead(row) ? readable : broken); });
    return broken && !readable ? "it is from another device" : "";
  } catch (const InvalidDataError& error) {
    return error.what();
  }
}

/// The place for which a row of `Schema::everyRecord` is sealed.
static std::string PlaceOf(const Database::Row& row) { return row[0] + " " + row[1]; }

bool Store::CanRead(const Database::Row& row) const {
  try {
    const JSONNode record = Parse(row[2], PlaceOf(row));
    // A child under another's number would keep the app from reading the whole team.
    const auto names = [&](const char* key, const std::string& id) {
      return id.empty() || record[key].text() == id;
    };
    return names("id", row[3]) && names("team", row[4]) && IsWholeProgress(record);
  } catch (const InvalidDataError&) {
    return false;
  }
}

std::vector<Database::Values> Store::BrokenRecords(const std::string& path) const {
  std::vector<Database::Values> broken;
  SQLite(path).ForEachRow(Schema::everyRecord, {}, [&](const Database::Row& row) {
    if (!CanRead(row)) broken.push_back({row[0], row[1]});
  });
  return broken;
}

void Store::RenewCopy() {
  const std::string path = CopyOf(_path), nextPath = path + ".next";
  SQLite(_path).CopyTo(nextPath);
  if (const std::vector<Database::Values> broken = BrokenRecords(nextPath); !broken.empty()) {
    std::optional<SQLite> copy;
    if (FaultOf(path).empty()) copy.emplace(path);
    MendAll(broken, copy ? &*copy : nullptr);
    SQLite(_path).CopyTo(nextPath);
  }
  std::filesystem::rename(nextPath, path);
}

std::optional<std::string> Store::WithoutDamage(const std::string& stored, const std::string& place) const {
  try {
    JSONNode progress = Parse(stored, place);
    if (IsWholeProgress(progress)) return std::nullopt;
    JSONNode::Elements games = progress[gamesKey].elements();
    std::erase_if(games, std::not_fn(IsWholeGame));
    if (!HasWholePlace(progress) && !games.empty()) {
      const JSONNode& last = games.back();
      if (!LessonStamp::TryParse(progress[placeKey].text())) progress.Set(placeKey, last["lesson_stamp"]);
      if (!IsDate(progress[placeTimeKey])) progress.Set(placeTimeKey, last["timestamp"]);
    }
    if (progress[gamesKey]) progress.Set(gamesKey, std::move(games));
    if (!IsWholeProgress(progress)) return std::nullopt;
    return Write(progress.ToJSONText(), place);
  } catch (const InvalidDataError&) {
    return std::nullopt;
  }
}

void Store::MendAll(const std::vector<Database::Values>& broken, Database* copy) {
  // What is put in place at once: no more than keeps others waiting as long as one child's long record does.
  constexpr size_t mostBytes = 1 << 20, mostRecords = 100;
  SQLite database(_path);
  std::vector<Repair> repairs;
  size_t bytes = 0;
  for (const Database::Values& kindAndNumber : broken) {
    Database::Row stored = database.Run(Schema::oneRecord.c_str(), kindAndNumber).at(0);
    if (CanRead(stored)) continue;  // it has been saved anew meanwhile
    const Repair& repair = repairs.emplace_back(Mend(database, std::move(stored), copy));
    bytes += repair.broken[2].size() + repair.mended.size();
    if (bytes < mostBytes && repairs.size() < mostRecords) continue;
    Replace(std::exchange(repairs, {}));
    bytes = 0;
  }
  Replace(repairs);
}

Store::Repair Store::Mend(Database& database, Database::Row broken, Database* copy) const {
  const std::string place = PlaceOf(broken);
  const Database::Values kindAndNumber{broken[0], broken[1]};
  if (auto rest = WithoutDamage(broken[2], place))
    return {std::move(broken), std::move(*rest), "has lost only what was damaged"};
  if (copy) {
    Database::Rows copied = copy->Run(Schema::oneRecord.c_str(), kindAndNumber);
    if (!copied.empty() && CanRead(copied[0]))
      return {std::move(broken), std::move(copied[0][2]), "is again as it was in the last copy"};
  }
  const std::string empty = database.Run(Schema::emptyRecord, kindAndNumber).at(0)[0];
  return {std::move(broken), Write(empty, place), "is empty now, since no copy has it"};
}

void Store::Replace(const std::vector<Repair>& repairs) {
  Transaction transaction(*this, Database::Purpose::Changing);  // one for many, since each waits for the disk
  Database& database = *transaction._database;
  for (const auto& [broken, mended, fate] : repairs) {
    if (database.Run(Schema::oneRecord.c_str(), {broken[0], broken[1]}).at(0) != broken) continue;
    Log::Warning(Format("The record \"{0}\" was damaged and {1}", PlaceOf(broken), fate));
    for (const char* replace : Schema::replaceRecord) database.Run(replace, {broken[0], broken[1], mended});
  }
  transaction.Commit();
}

void Store::KeepCopying(const std::stop_token& stop) {
  std::mutex mutex;
  std::unique_lock lock(mutex);
  std::condition_variable_any never;
  while (!never.wait_for(lock, stop, _options.day, [&] { return stop.stop_requested(); })) {
    Guard(copying, [this] {
      if (const std::string fault = FaultOf(_path); !fault.empty()) throw InvalidDataError(fault);
      RenewCopy();
    });
  }
}

/// The one JSON file in which earlier versions kept everything. Missing when there is none of any use.
static JSONNode ReadState(const std::string& path, const std::optional<CipherKey>& key) {
  if (!FileExists(path)) return {};
  const std::string bytes = ReadFile(path);
  try {
    JSONNode state = JSONNode::Parse(key ? key->Decipher(bytes) : bytes);
    if (!state["last_id"].isWhole()) throw InvalidDataError("Not a server's state: " + path);
    return state;
  } catch (const Error&) {
    if (!key) throw;  // an administrator can mend a plain file by hand
    SetAside(path, "it is damaged or from another device");
    return ReadState(path + ".old", key);
  }
}

void Store::SetUp() {
  Transaction transaction(*this, Database::Purpose::SettingUp);
  Database& database = *transaction._database;
  if (!Schema::Create(database)) {
    if (!_options.postgreSQL.empty() && FileExists(_path))
      Log::Warning("PostgreSQL holds accounts already, so these are not moved in: " + _path);
    return transaction.Commit();
  }

  std::string earlier = _options.folder + (_options.cipherKey ? "/state.sav" : "/state.json");
  if (!_options.postgreSQL.empty() && FileExists(_path)) {
    Store folder({.folder = _options.folder, .cipherKey = _options.cipherKey, .isVisit = true});
    folder.Recover();
    folder.RenewCopy();  // mends the records, since PostgreSQL takes no text that isn't UTF-8
    SQLite outgrown(earlier = _path);
    Schema::CopyRows(outgrown, database);
  } else if (const JSONNode state = ReadState(earlier, _options.cipherKey)) {
    transaction.TakeOver(state);
  }
  transaction.Commit();
  if (!FileExists(earlier)) return;
  std::filesystem::rename(earlier, earlier + ".taken-over");
  Log::Info("The database has taken over the accounts of " + earlier);
}

void Store::TellCount() {
  const Transaction transaction(*this, Database::Purpose::Reading);
  const Database::Rows count = transaction._database->Run("SELECT count(*) FROM learners");
  Log::Info(Format("Children in these accounts: {0}", count.at(0)[0]));
}

std::string Store::Write(const std::string& record, const std::string& place) const {
  if (!_options.cipherKey) return record;
  return ToBase64(Seal(HMACSHA256(_options.cipherKey->key, "records"), record, place));
}

std::string Store::Read(const std::string& stored, const std::string& place) const {
  if (!_options.cipherKey) return stored;
  return Unseal(HMACSHA256(_options.cipherKey->key, "records"), FromBase64(stored), place);
}

JSONNode Store::Parse(const std::string& stored, const std::string& place) const {
  try {
    return JSONNode::Parse(Read(stored, place));
  } catch (const Error&) {
    throw InvalidDataError(Format("The record \"{0}\" is damaged or from another device", place));
  }
}

std::string Store::KeyOf(const std::string& email) const {
  const std::string plain = ToLower(Trim(email));
  if (!_options.cipherKey) return ToBase64(SHA256(plain));
  return ToBase64(HMACSHA256(HMACSHA256(_options.cipherKey->key, "e-mail"), plain));
}

}  // namespace TandrelBackend::Server
