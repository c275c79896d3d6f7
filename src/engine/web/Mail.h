#pragma once

#include <string>

#include "engine/core/Task.h"

namespace Engine {

/// A plain-text e-mail, and the server that takes it.
struct Mail {
  struct Person {
    std::string address, name;
  };

  Person from, to;
  std::string subject, body;

  std::string host;      ///< With a colon and the port where that isn't 587.
  std::string password;  ///< Of the sender's address.
  /// A file of the authorities to trust; empty means the system's.
  std::string certificates;

  /// The mail as it is sent. An address with a line break or an angle bracket fails with an ArgumentError.
  std::string Text() const;
  /// Answers whether the server has taken it. Nothing is told to a server until the connection is enciphered
  /// and its certificate holds.
  Task<bool> Send() const;
};

}  // namespace Engine
