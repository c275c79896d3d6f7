#pragma once

#include <atomic>
#include <chrono>
#include <memory>
#include <mutex>
#include <optional>
#include <thread>

#include "backend/server/store/Database.h"
#include "backend/server/store/StoreLock.h"
#include "engine/data/Crypto.h"
#include "engine/data/JSONNode.h"

namespace TandrelBackend::Server {

class Transaction;

/// Where all that the server knows is kept: in SQLite in a folder, or in PostgreSQL. Any thread may begin a
/// `Transaction` on it.
class Store {
 public:
  enum Table { Users, Teams, Learners };

  struct Options {
    std::string folder;
    std::optional<CipherKey> cipherKey;  ///< With one, every record is sealed.
    std::string postgreSQL;              ///< The address of a database to use in place of the folder's.
    /// True for a command that runs beside the server: it neither locks the folder nor checks or copies the
    /// database.
    bool isVisit = false;
    std::chrono::milliseconds day = std::chrono::days(1);  ///< The time from one copy to the next.
  };

  /// Fails when another server has the folder. A new database takes over the accounts that the folder holds
  /// in an earlier form. A damaged one is set aside for its copy; without a sound copy a sealed store begins
  /// anew, since nobody could mend it, and any other fails. Where only some records are damaged, only those
  /// are taken from the copy.
  explicit Store(Options options);

  /// The key of the store that an app keeps on the device with that id.
  static CipherKey KeyOfDevice(const std::string& id) { return CipherKey::FromPassword(id, "server", 1000); }

 private:
  friend Transaction;

  std::unique_ptr<Database> Borrow();
  void GiveBack(std::unique_ptr<Database> database);
  void SetUp();
  /// Shows whoever has moved or restored the accounts whether these are the ones.
  void TellCount();
  void Recover();
  /// Why a database file is of no use; empty when it is sound, but for some of its records.
  std::string FaultOf(const std::string& path) const;
  /// Takes a row of `Schema::everyRecord`.
  bool CanRead(const Database::Row& row) const;
  /// The kinds and numbers of the records that can't be read.
  std::vector<Database::Values> BrokenRecords(const std::string& path) const;
  /// Renews the copy, and mends the records that are broken.
  void RenewCopy();
  /// The stored progress without the games that are damaged, and with the last one's place or time if its own
  /// is, when that is all.
  std::optional<std::string> WithoutDamage(const std::string& stored, const std::string& place) const;
  struct Repair {
    Database::Row broken;
    std::string mended;
    const char* fate;
  };
  /// Takes what can be read of a broken record, that of the last copy, or else an empty one.
  Repair Mend(Database& database, Database::Row broken, Database* copy) const;
  /// Puts mended records in the place of those that are still broken. All other saves wait meanwhile.
  void Replace(const std::vector<Repair>& repairs);
  void MendAll(const std::vector<Database::Values>& broken, Database* copy);
  /// Renews the copy once a day, unless the database has been damaged since the start.
  void KeepCopying(const std::stop_token& stop);

  /// A record's JSON text as it is stored. The place, such as "users 7", is sealed in, so that rows can't be
  /// swapped.
  std::string Write(const std::string& record, const std::string& place) const;
  std::string Read(const std::string& stored, const std::string& place) const;
  JSONNode Parse(const std::string& stored, const std::string& place) const;
  /// The hash by which an e-mail address is looked up.
  std::string KeyOf(const std::string& email) const;

  const Options _options;
  const std::string _path;
  std::optional<StoreLock> _lock;
  std::mutex _writing;  // SQLite's own writers sleep and try again, which takes far longer than a queue
  std::mutex _mutex;    // guards the idle connections
  std::vector<std::unique_ptr<Database>> _idle;
  /// A start counts as long after the last one.
  std::atomic<std::chrono::steady_clock::time_point> _lastNewIdAt{};
  std::jthread _copying;  // declared last, so that it ends while all other members exist
};

}  // namespace TandrelBackend::Server
