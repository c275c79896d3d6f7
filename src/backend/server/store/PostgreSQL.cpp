#include "backend/server/store/PostgreSQL.h"

#include <libpq-fe.h>

#include "engine/core/Error.h"
#include "engine/data/Text.h"

namespace TandrelBackend::Server {

[[noreturn]] static void FailWith(const char* message) {
  throw InvalidOperationError("PostgreSQL: " + std::string(Trim(message)));
}

PostgreSQL::PostgreSQL(const std::string& address) : _handle(nullptr, &PQfinish) {
  PQconninfoOption* parsed = PQconninfoParse(address.c_str(), nullptr);
  if (!parsed) FailWith("the database's address can't be read");  // the library's own message quotes it
  PQconninfoFree(parsed);
  // A machine that loses its power says nothing. The first setting finds out while a server still sends, the
  // next two while it waits for an answer.
  const char* names[] = {"tcp_user_timeout",
                         "keepalives_idle",
                         "keepalives_interval",
                         "connect_timeout",
                         "client_encoding",
                         "dbname",
                         nullptr};
  const char* values[] = {"30000", "10", "10", "30", "UTF8", address.c_str(), nullptr};
  _handle.reset(PQconnectdbParams(names, values, true));
  if (PQstatus(_handle.get()) != CONNECTION_OK) FailWith(PQerrorMessage(_handle.get()));
  PQsetNoticeProcessor(_handle.get(), [](void*, const char*) {}, nullptr);
}

Database::Rows PostgreSQL::Run(const char* statement, const Values& values) {
  std::vector<std::string> numbers(values.size());
  std::vector<const char*> texts;
  for (size_t i = 0; i < values.size(); ++i) {
    const auto* text = std::get_if<std::string>(&values[i]);
    texts.push_back((text ? *text : numbers[i] = ToText(std::get<int64_t>(values[i]))).c_str());
  }
  const std::unique_ptr<PGresult, void (*)(PGresult*)> result(
      PQexecParams(_handle.get(), statement, int(texts.size()), nullptr, texts.data(), nullptr, nullptr, 0),
      &PQclear);
  if (const auto status = PQresultStatus(result.get());
      status != PGRES_COMMAND_OK && status != PGRES_TUPLES_OK) {
    // The whole message may quote a record.
    const char* brief = PQresultErrorField(result.get(), PG_DIAG_MESSAGE_PRIMARY);
    FailWith(brief ? brief : PQerrorMessage(_handle.get()));
  }
  Rows rows(size_t(PQntuples(result.get())));
  for (size_t row = 0; row < rows.size(); ++row) {
    for (int column = 0; column < PQnfields(result.get()); ++column)
      rows[row].emplace_back(PQgetvalue(result.get(), int(row), column));
  }
  return rows;
}

void PostgreSQL::Begin(Purpose purpose) {
  const char* begin =
      purpose == Purpose::Reading ? "BEGIN ISOLATION LEVEL REPEATABLE READ READ ONLY" : "BEGIN";
  try {
    Run(begin);
  } catch (const Error&) {
    PQreset(_handle.get());
    Run(begin);
  }
  // A server whose machine dies in mid-change would keep its rows locked, and the other servers waiting, for
  // hours.
  if (purpose == Purpose::Changing) Run("SET LOCAL idle_in_transaction_session_timeout = '60s'");
  if (purpose == Purpose::SettingUp) Run("SELECT pg_advisory_xact_lock(1)");
}

}  // namespace TandrelBackend::Server
