#pragma once

#include <memory>

#include "backend/server/store/Database.h"

struct pg_conn;

namespace TandrelBackend::Server {

/// A database that several servers can share. A connection that has broken is made anew by the next
/// transaction.
class PostgreSQL : public Database {
 public:
  /// Such as "postgresql://USER:PASSWORD@HOST/NAME". No error quotes it.
  explicit PostgreSQL(const std::string& address);

  Rows Run(const char* statement, const Values& values = {}) override;
  void Begin(Purpose purpose) override;

 private:
  std::unique_ptr<pg_conn, void (*)(pg_conn*)> _handle;
};

}  // namespace TandrelBackend::Server
