#include "backend/server/store/Schema.h"

#include <random>

namespace TandrelBackend::Server::Schema {

static constexpr const char* definitions[] = {
    "CREATE TABLE IF NOT EXISTS counter (last_id INTEGER NOT NULL)",
    "CREATE TABLE IF NOT EXISTS users (id INTEGER PRIMARY KEY, email_key TEXT NOT NULL UNIQUE,"
    " record TEXT NOT NULL)",
    "CREATE TABLE IF NOT EXISTS tokens (hash TEXT PRIMARY KEY, user_id INTEGER NOT NULL REFERENCES users)",
    "CREATE TABLE IF NOT EXISTS teams (id INTEGER PRIMARY KEY, record TEXT NOT NULL)",
    "CREATE TABLE IF NOT EXISTS facilitators (team_id INTEGER NOT NULL REFERENCES teams,"
    " user_id INTEGER NOT NULL REFERENCES users, turn INTEGER NOT NULL, team_role TEXT NOT NULL,"
    " can_add_learner INTEGER NOT NULL, PRIMARY KEY (team_id, user_id))",
    "CREATE TABLE IF NOT EXISTS learners (id INTEGER PRIMARY KEY, team_id INTEGER NOT NULL REFERENCES teams,"
    " record TEXT NOT NULL)",
    // Apart from the learners, so that a list of a team's children reads none of it.
    "CREATE TABLE IF NOT EXISTS progress (learner_id INTEGER NOT NULL REFERENCES learners, kind TEXT NOT "
    "NULL,"
    " record TEXT NOT NULL, PRIMARY KEY (learner_id, kind))"};

static constexpr const char* indexes[] = {"CREATE INDEX tokens_of_user ON tokens (user_id)",
                                          "CREATE INDEX teams_of_user ON facilitators (user_id)",
                                          "CREATE INDEX learners_of_team ON learners (team_id)"};

bool Create(Database& database) {
  for (const char* definition : definitions) database.Run(definition);
  if (!database.Run("SELECT last_id FROM counter").empty()) return false;
  for (const char* index : indexes) database.Run(index);
  // Each store counts from a number of its own, so that what a device remembers of a lost one fits nobody in
  // the next.
  database.Run("INSERT INTO counter VALUES ($1)", {int64_t(std::random_device()() % 1'000'000) * 1000});
  return true;
}

void CopyRows(Database& from, Database& to) {
  const auto copy = [&](const char* select, const char* insert, const Database::Values& values = {}) {
    for (const auto& row : from.Run(select, values)) to.Run(insert, {row.begin(), row.end()});
  };
  copy("SELECT * FROM counter", "UPDATE counter SET last_id = $1");
  copy("SELECT * FROM users", "INSERT INTO users VALUES ($1, $2, $3)");
  copy("SELECT * FROM tokens", "INSERT INTO tokens VALUES ($1, $2)");
  copy("SELECT * FROM teams", "INSERT INTO teams VALUES ($1, $2)");
  copy("SELECT * FROM facilitators", "INSERT INTO facilitators VALUES ($1, $2, $3, $4, $5)");
  copy("SELECT * FROM learners", "INSERT INTO learners VALUES ($1, $2, $3)");
  for (const auto& learner : from.Run("SELECT id FROM learners"))  // all at once may not fit into memory
    copy("SELECT * FROM progress WHERE learner_id = $1", "INSERT INTO progress VALUES ($1, $2, $3)",
         {learner[0]});
}

}  // namespace TandrelBackend::Server::Schema
