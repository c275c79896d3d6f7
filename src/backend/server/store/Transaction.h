#pragma once

#include "backend/server/store/Store.h"

namespace TandrelBackend::Server {

/// A consistent view of the store, or changes that are kept all together by `Commit` or not at all. Records
/// are JSON objects with an "id"; one that isn't there is a missing value. A thread has one transaction at a
/// time.
class Transaction {
 public:
  using enum Database::Purpose;
  using Table = Store::Table;

  /// The documents of a learner's progress. They are large, and so kept apart from the learner's record.
  static constexpr const char* progressKinds[] = {"learning_data", "library_data"};

  Transaction(Store& store, Database::Purpose purpose);
  ~Transaction();
  void Commit();

  int NewId();
  JSONNode Find(Table table, int id);
  /// Finds a record that is to be changed: others who take it wait until this transaction has ended.
  JSONNode Take(Table table, int id);
  void Replace(Table table, const JSONNode& record);

  /// False when the e-mail has an account already.
  bool AddUser(const JSONNode& user);
  JSONNode UserByEmail(const std::string& email);
  void AddToken(int userId, const std::string& hash);
  std::optional<int> UserOfToken(const std::string& hash);
  void RemoveTokens(int userId);

  void AddTeam(const JSONNode& team);
  /// Those with a higher id than `after`.
  std::vector<JSONNode> TeamsOf(int userId, int after = 0);
  /// A place names its "user", a "team_role" and "can_add_learner". If the user has a place in the team
  /// already, only "can_add_learner" changes.
  void PutPlace(int teamId, const JSONNode& place);
  void RemovePlace(int teamId, int userId);
  /// In the order in which the users joined the team.
  std::vector<JSONNode> PlacesIn(int teamId);
  JSONNode PlaceOf(int userId, int teamId);

  /// Adds the learner's progress too.
  void AddLearner(const JSONNode& learner);
  /// Those with a higher id than `after`.
  std::vector<JSONNode> LearnersOf(int teamId, int after = 0);
  /// The documents of progress by their kind, as JSON text.
  OrderedMap<std::string, std::string> ProgressOf(int learnerId);
  void PutProgress(int learnerId, const std::string& kind, const std::string& progress);

 private:
  friend Store;

  /// Adds all that one JSON file of an earlier version holds.
  void TakeOver(const JSONNode& state);
  /// The statement answers ids and records.
  std::vector<JSONNode> Records(Table table, const char* statement, const Database::Values& values);
  std::string Written(Table table, const JSONNode& record) const;

  Store& _store;
  std::unique_lock<std::mutex> _writing;
  std::unique_ptr<Database> _database;
  bool _isCommitted = false;
};

}  // namespace TandrelBackend::Server
