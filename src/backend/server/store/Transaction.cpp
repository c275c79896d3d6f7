#include "backend/server/store/Transaction.h"

#include <algorithm>
#include <random>

#include "engine/data/Format.h"

namespace TandrelBackend::Server {

namespace {

constexpr struct {
  const char *name, *find, *take, *replace;
} tables[] = {{"users", "SELECT id, record FROM users WHERE id = $1",
               "UPDATE users SET record = record WHERE id = $1 RETURNING id, record",
               "UPDATE users SET record = $2 WHERE id = $1"},
              {"teams", "SELECT id, record FROM teams WHERE id = $1",
               "UPDATE teams SET record = record WHERE id = $1 RETURNING id, record",
               "UPDATE teams SET record = $2 WHERE id = $1"},
              {"learners", "SELECT id, record FROM learners WHERE id = $1",
               "UPDATE learners SET record = record WHERE id = $1 RETURNING id, record",
               "UPDATE learners SET record = $2 WHERE id = $1"}};

int IdOf(const JSONNode& record) { return record["id"].integer(); }
JSONNode FirstOf(std::vector<JSONNode> records) {
  return records.empty() ? JSONNode() : std::move(records[0]);
}

}  // namespace

Transaction::Transaction(Store& store, Database::Purpose purpose) : _store(store) {
  if (purpose != Reading && store._options.postgreSQL.empty()) _writing = std::unique_lock(store._writing);
  _database = store.Borrow();
  _database->Begin(purpose);
}

Transaction::~Transaction() {
  try {
    if (!_isCommitted) _database->Run("ROLLBACK");
    _store.GiveBack(std::move(_database));
  } catch (const Error&) {
    // The connection is closed instead, which undoes the changes as well.
  }
}

void Transaction::Commit() {
  _database->Run("COMMIT");
  _isCommitted = true;
}

std::vector<JSONNode> Transaction::Records(Table table, const char* statement,
                                           const Database::Values& values) {
  std::vector<JSONNode> records;
  for (const auto& row : _database->Run(statement, values))
    records.push_back(_store.Parse(row[1], Format("{0} {1}", tables[table].name, row[0])));
  return records;
}

std::string Transaction::Written(Table table, const JSONNode& record) const {
  return _store.Write(record.ToJSONText(), Format("{0} {1}", tables[table].name, IdOf(record)));
}

int Transaction::NewId() {
  // Devices remember the children that a restored database has lost, so it mustn't count as it did before.
  // But whoever adds very many mustn't use up the numbers.
  const auto now = std::chrono::steady_clock::now(), last = _store._lastNewIdAt.exchange(now);
  const int longest = int(std::clamp<int64_t>((now - last) / std::chrono::milliseconds(1), 1, 2000));
  const int step = 1 + int(std::random_device()() % unsigned(longest));
  return std::stoi(
      _database->Run("UPDATE counter SET last_id = last_id + $1 RETURNING last_id", {step}).at(0)[0]);
}

JSONNode Transaction::Find(Table table, int id) { return FirstOf(Records(table, tables[table].find, {id})); }
JSONNode Transaction::Take(Table table, int id) { return FirstOf(Records(table, tables[table].take, {id})); }

void Transaction::Replace(Table table, const JSONNode& record) {
  _database->Run(tables[table].replace, {IdOf(record), Written(table, record)});
}

bool Transaction::AddUser(const JSONNode& user) {
  const Database::Values values{IdOf(user), _store.KeyOf(user["email"].text()), Written(Store::Users, user)};
  return !_database->Run("INSERT INTO users VALUES ($1, $2, $3) ON CONFLICT DO NOTHING RETURNING id", values)
              .empty();
}

JSONNode Transaction::UserByEmail(const std::string& email) {
  return FirstOf(
      Records(Store::Users, "SELECT id, record FROM users WHERE email_key = $1", {_store.KeyOf(email)}));
}

void Transaction::AddToken(int userId, const std::string& hash) {
  _database->Run("INSERT INTO tokens VALUES ($1, $2)", {hash, userId});
}

std::optional<int> Transaction::UserOfToken(const std::string& hash) {
  const Database::Rows rows = _database->Run("SELECT user_id FROM tokens WHERE hash = $1", {hash});
  return rows.empty() ? std::nullopt : ParseNumber<int>(rows[0][0]);
}

void Transaction::RemoveTokens(int userId) {
  _database->Run("DELETE FROM tokens WHERE user_id = $1", {userId});
}

void Transaction::AddTeam(const JSONNode& team) {
  _database->Run("INSERT INTO teams VALUES ($1, $2)", {IdOf(team), Written(Store::Teams, team)});
}

std::vector<JSONNode> Transaction::TeamsOf(int userId, int after) {
  return Records(Store::Teams,
                 "SELECT id, record FROM teams JOIN facilitators ON team_id = id"
                 " WHERE user_id = $1 AND id > $2 ORDER BY id",
                 {userId, after});
}

void Transaction::PutPlace(int teamId, const JSONNode& place) {
  _database->Run(
      "INSERT INTO facilitators"
      " VALUES ($1, $2, (SELECT coalesce(max(turn) + 1, 0) FROM facilitators WHERE team_id = $1), $3, $4)"
      " ON CONFLICT (team_id, user_id) DO UPDATE SET can_add_learner = $4",
      {teamId, place["user"].integer(), place["team_role"].text(), int(place["can_add_learner"].boolean())});
}

void Transaction::RemovePlace(int teamId, int userId) {
  _database->Run("DELETE FROM facilitators WHERE team_id = $1 AND user_id = $2", {teamId, userId});
}

std::vector<JSONNode> Transaction::PlacesIn(int teamId) {
  std::vector<JSONNode> places;
  for (const auto& row : _database->Run(
           "SELECT user_id, team_role, can_add_learner FROM facilitators WHERE team_id = $1 ORDER BY turn",
           {teamId})) {
    places.push_back(JSONNode()
                         .Set("user", std::stoi(row[0]))
                         .Set("team_role", row[1])
                         .Set("can_add_learner", row[2] == "1"));
  }
  return places;
}

JSONNode Transaction::PlaceOf(int userId, int teamId) {
  for (const JSONNode& place : PlacesIn(teamId)) {
    if (place["user"].integer() == userId) return place;
  }
  return {};
}

void Transaction::AddLearner(const JSONNode& learner) {
  JSONNode record = learner;
  for (const char* kind : progressKinds) record.Set(kind, {});
  _database->Run("INSERT INTO learners VALUES ($1, $2, $3)",
                 {IdOf(record), record["team"].integer(), Written(Store::Learners, record)});
  for (const char* kind : progressKinds) PutProgress(IdOf(record), kind, learner[kind].ToJSONText());
}

std::vector<JSONNode> Transaction::LearnersOf(int teamId, int after) {
  return Records(Store::Learners,
                 "SELECT id, record FROM learners WHERE team_id = $1 AND id > $2 ORDER BY id",
                 {teamId, after});
}

OrderedMap<std::string, std::string> Transaction::ProgressOf(int learnerId) {
  OrderedMap<std::string, std::string> progress;
  for (const auto& row :
       _database->Run("SELECT kind, record FROM progress WHERE learner_id = $1 ORDER BY kind", {learnerId}))
    progress[row[0]] = _store.Read(row[1], Format("{0} {1}", row[0], learnerId));
  return progress;
}

void Transaction::PutProgress(int learnerId, const std::string& kind, const std::string& progress) {
  _database->Run(
      "INSERT INTO progress VALUES ($1, $2, $3) ON CONFLICT (learner_id, kind) DO UPDATE SET record = $3",
      {learnerId, kind, _store.Write(progress, Format("{0} {1}", kind, learnerId))});
}

void Transaction::TakeOver(const JSONNode& state) {
  _database->Run("UPDATE counter SET last_id = $1", {state["last_id"].integer()});
  for (const JSONNode& user : state["users"].elements()) {
    if (!AddUser(JSONNode(user).Set("tokens", {})))
      throw InvalidDataError("Two users have one e-mail or one id");
    for (const JSONNode& hash : user["tokens"].elements()) AddToken(IdOf(user), hash.text());
  }
  for (const JSONNode& team : state["teams"].elements()) {
    AddTeam(JSONNode(team).Set("facilitators", {}));
    for (const JSONNode& place : team["facilitators"].elements()) PutPlace(IdOf(team), place);
  }
  for (const JSONNode& learner : state["learners"].elements()) AddLearner(learner);
}

}  // namespace TandrelBackend::Server
