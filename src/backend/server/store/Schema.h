#pragma once

#include "backend/server/store/Database.h"

// The tables, alike in every database. What is looked up or joined has a column; the rest of a record is
// JSON.
namespace TandrelBackend::Server::Schema {

/// The fault of a database without the tables.
inline constexpr char missing[] = "it holds no accounts";

/// Selects the place that each record is sealed for, and the record.
inline constexpr char everyRecord[] =
    "SELECT 'users ' || id, record FROM users UNION ALL SELECT 'teams ' || id, record FROM teams UNION ALL "
    "SELECT 'learners ' || id, record FROM learners UNION ALL "
    "SELECT kind || ' ' || learner_id, record FROM progress";

/// Makes the tables that aren't there, and answers whether the database is new.
bool Create(Database& database);
/// Into a new database.
void CopyRows(Database& from, Database& to);

}  // namespace TandrelBackend::Server::Schema
