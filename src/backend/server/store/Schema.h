#pragma once

#include "backend/server/store/Database.h"

// The tables, alike in SQLite and PostgreSQL. What is looked up or joined has a column; the rest is JSON.
namespace TandrelBackend::Server::Schema {

/// The fault of a database without the tables.
inline constexpr char missing[] = "it holds no accounts";

/// Selects the place that each record is sealed for, and the record.
inline constexpr char everyRecord[] =
    "SELECT 'users ' || id, record FROM users UNION ALL SELECT 'teams ' || id, record FROM teams UNION ALL "
    "SELECT 'learners ' || id, record FROM learners UNION ALL "
    "SELECT kind || ' ' || learner_id, record FROM progress";

/// The same for plain records in SQLite, but only those that are no JSON. SQLite's own check doesn't look
/// into a record, and records are nearly all of the file.
inline const std::string brokenRecords =
    std::string("SELECT * FROM (") + everyRecord + ") WHERE NOT json_valid(record)";

/// Selects the definitions of all tables and indexes, which SQLite's own check takes as they are. `Store`
/// takes a missing or different one for damage, so a version that changes them has to know the earlier ones
/// too.
inline constexpr char inSQLite[] = "SELECT type, name, tbl_name, sql FROM sqlite_master";

/// Makes the tables that aren't there, and answers whether the database is new.
bool Create(Database& database);
/// Copies all accounts into a new database.
void CopyRows(Database& from, Database& to);

}  // namespace TandrelBackend::Server::Schema
