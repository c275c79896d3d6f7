#pragma once

#include "backend/server/store/Database.h"

// The tables, alike in SQLite and PostgreSQL. What is looked up or joined has a column; the rest is JSON.
namespace TandrelBackend::Server::Schema {

/// The fault of a database without the tables.
inline constexpr char missing[] = "it holds no accounts";

/// Selects the kind and number of each record, such as "users" and 7, the record, and the "id" and "team"
/// that it has to name, if any.
inline constexpr char everyRecord[] =
    "SELECT 'users' AS kind, id AS number, record, id, '' FROM users UNION ALL "
    "SELECT 'teams', id, record, id, '' FROM teams UNION ALL "
    "SELECT 'learners', id, record, id, team_id FROM learners UNION ALL "
    "SELECT kind, learner_id, record, '', '' FROM progress";
inline const std::string oneRecord =
    std::string("SELECT * FROM (") + everyRecord + ") WHERE kind = $1 AND number = $2";

/// Selects a record that says next to nothing, for the place of a lost one, so that the account, the team or
/// the child stays in use. A device that still has the child's own record takes that for the newer one.
inline constexpr char emptyRecord[] =
    "SELECT json_object('id', id, 'first_name', '?') FROM users WHERE 'users' = $1 AND id = $2"
    " UNION ALL SELECT json_object('id', id, 'name', '?') FROM teams WHERE 'teams' = $1 AND id = $2"
    " UNION ALL SELECT json_object('id', id, 'team', team_id, 'first_name', '?',"
    " 'last_modified', '2000-01-01T00:00:00.0000000Z') FROM learners WHERE 'learners' = $1 AND id = $2"
    " UNION ALL SELECT '{}' FROM progress WHERE kind = $1 AND learner_id = $2";

/// One of these replaces a record.
inline constexpr const char* replaceRecord[] = {
    "UPDATE users SET record = $3 WHERE 'users' = $1 AND id = $2",
    "UPDATE teams SET record = $3 WHERE 'teams' = $1 AND id = $2",
    "UPDATE learners SET record = $3 WHERE 'learners' = $1 AND id = $2",
    "UPDATE progress SET record = $3 WHERE kind = $1 AND learner_id = $2"};

/// Selects the definitions of all tables and indexes, which SQLite's own check takes as they are. `Store`
/// takes a missing or different one for damage, so a version that changes them has to know the earlier ones
/// too.
inline constexpr char inSQLite[] = "SELECT type, name, tbl_name, sql FROM sqlite_master";

/// Makes the tables that aren't there, and answers whether the database is new.
bool Create(Database& database);
/// Copies all accounts into a new database.
void CopyRows(Database& from, Database& to);

}  // namespace TandrelBackend::Server::Schema
