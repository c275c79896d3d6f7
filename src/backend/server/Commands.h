#pragma once

#include <iosfwd>

#include "backend/server/Accounts.h"

namespace TandrelBackend::Server {

/// A line for each command of the `server` program.
extern const char commandsHelp[];

/// Does what the words say, such as "extra-security 7 on"; a password comes from the input. False when they
/// are no command. Fails with an Error that tells its user why.
bool RunCommand(Accounts& accounts, const std::vector<std::string>& words, std::istream& in,
                std::ostream& out);

}  // namespace TandrelBackend::Server
