#include "backend/server/store/SQLite.h"

#include <sqlite3.h>

#include <cstring>
#include <filesystem>

#include "engine/core/Error.h"
#include "engine/data/Format.h"
#include "engine/device/Files.h"

namespace TandrelBackend::Server {

/// What stays of the log beside the database is emptied, so that it never gets into another one.
static int Close(sqlite3* handle) {
  sqlite3_exec(handle, "PRAGMA journal_size_limit = 0", nullptr, nullptr, nullptr);
  return sqlite3_close(handle);
}

SQLite::SQLite(const std::string& path) : _path(path), _handle(nullptr, &Close) {
  sqlite3* handle = nullptr;
  const int result = sqlite3_open_v2(path.c_str(), &handle, SQLITE_OPEN_READWRITE, nullptr);
  _handle.reset(handle);
  Check(result);
  // Once the file has been read, this also tells of damage in its head: see CheckSoundness.
  if (sqlite3_db_readonly(handle, "main")) throw FileError("Can't write " + path);
  sqlite3_busy_timeout(handle, 60'000);
  for (const char* setting : {"PRAGMA synchronous = FULL", "PRAGMA foreign_keys = ON"}) Run(setting);
}

void SQLite::Check(int result) const {
  if (result == SQLITE_OK || result == SQLITE_DONE) return;
  std::string message = _path + ": " + sqlite3_errmsg(_handle.get());
  // The statements are constants that are known to work, so one that makes no sense to SQLite has met damage.
  if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR)
    throw InvalidDataError(message);
  if (result == SQLITE_IOERR || result == SQLITE_CANTOPEN)
    message += std::string(", ") + std::strerror(sqlite3_system_errno(_handle.get()));
  throw FileError(message);
}

Database::Rows SQLite::Run(const char* statement, const Values& values) {
  Rows rows;
  ForEachRow(statement, values, [&](Row row) { rows.push_back(std::move(row)); });
  return rows;
}

void SQLite::ForEachRow(const char* statement, const Values& values, const std::function<void(Row)>& use) {
  sqlite3_stmt* prepared = nullptr;
  Check(sqlite3_prepare_v2(_handle.get(), statement, -1, &prepared, nullptr));
  const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> finalized(prepared, &sqlite3_finalize);
  for (size_t i = 0; i < values.size(); ++i) {
    const int place = sqlite3_bind_parameter_index(prepared, Format("${0}", i + 1).c_str());
    const auto* text = std::get_if<std::string>(&values[i]);
    Check(text ? sqlite3_bind_text(prepared, place, text->data(), int(text->size()), SQLITE_STATIC)
               : sqlite3_bind_int64(prepared, place, std::get<int64_t>(values[i])));
  }
  int result;
  while ((result = sqlite3_step(prepared)) == SQLITE_ROW) {
    Row row;
    for (int column = 0; column < sqlite3_column_count(prepared); ++column) {
      const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(prepared, column));
      row.emplace_back(text ? text : "");
    }
    use(std::move(row));
  }
  Check(result);
}

void SQLite::Begin(Purpose purpose) {
  // The files beside the database outlast the server, since a full disk would have no room for new ones.
  int isOn = 1;
  sqlite3_file_control(_handle.get(), "main", SQLITE_FCNTL_PERSIST_WAL, &isOn);
  if (purpose == Purpose::SettingUp) Run("PRAGMA journal_mode = WAL");
  Run(purpose == Purpose::Reading ? "BEGIN" : "BEGIN IMMEDIATE");
}

void SQLite::CheckSoundness() {
  if (const std::string finding = Run("PRAGMA integrity_check(1)").at(0).at(0); finding != "ok")
    throw InvalidDataError(_path + ": " + finding);
  // The check doesn't mind a wrong format for writers in the file's head. Only SQLite may look there: when
  // anybody else closes the file, the system drops all locks that this process has on it.
  if (sqlite3_db_readonly(_handle.get(), "main")) throw InvalidDataError(_path + ": its head is damaged");
}

void SQLite::CopyTo(const std::string& path) {
  const std::string unfinished = path + ".part";
  WriteFile(unfinished, "");
  try {
    SQLite copy(unfinished);
    copy.Run("PRAGMA journal_mode = OFF");
    sqlite3_backup* backup = sqlite3_backup_init(copy._handle.get(), "main", _handle.get(), "main");
    if (!backup) throw FileError("Can't copy " + _path);
    const int result = sqlite3_backup_step(backup, -1);
    sqlite3_backup_finish(backup);
    copy.Check(result);
    copy.CheckSoundness();
  } catch (...) {
    std::filesystem::remove(unfinished);
    throw;
  }
  std::filesystem::rename(unfinished, path);
}

}  // namespace TandrelBackend::Server
