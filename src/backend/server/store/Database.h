#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

#include "foundation/Names.h"

namespace TandrelBackend::Server {

/// One connection to a database, for one thread at a time. Whatever fails does so with an Error.
class Database {
 public:
  using Values = std::vector<std::variant<int64_t, std::string>>;
  /// Numbers come as their text.
  using Row = std::vector<std::string>;
  using Rows = std::vector<Row>;
  enum class Purpose { Reading, Changing, SettingUp };

  virtual ~Database() = default;

  /// Binds the values to $1, $2 and so on. A statement is a constant, so that no input can become part of
  /// one.
  virtual Rows Run(const char* statement, const Values& values = {}) = 0;
  /// Begins a transaction. Of all who share the database, one at a time sets it up.
  virtual void Begin(Purpose purpose) = 0;
};

}  // namespace TandrelBackend::Server
