#pragma once

#include <stdexcept>
#include <string>

namespace Engine {

/// The family of every error that the app throws. A message says what went wrong and with what.
class Error : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// A caller broke an operation's contract; names the parameter.
class ArgumentError : public Error {
 public:
  explicit ArgumentError(const std::string& message, std::string parameter = {})
      : Error(message), _parameter(std::move(parameter)) {}
  const std::string& parameter() const { return _parameter; }

 private:
  std::string _parameter;
};

// clang-format off
class ArgumentNullError   : public ArgumentError { using ArgumentError::ArgumentError; };
class OutOfRangeError     : public ArgumentError { using ArgumentError::ArgumentError; };
class NullReferenceError  : public Error { using Error::Error; };
class InvalidOperationError : public Error { using Error::Error; };
class InvalidCastError    : public Error { using Error::Error; };
class InvalidDataError    : public Error { using Error::Error; };
class KeyNotFoundError    : public Error { using Error::Error; };
class DuplicateKeyError   : public Error { using Error::Error; };
class FormatError         : public Error { using Error::Error; };
class OverflowError       : public Error { using Error::Error; };
class NotSupportedError   : public Error { using Error::Error; };
class NotImplementedError : public Error { using Error::Error; };
class FileError           : public Error { using Error::Error; };
// clang-format on

}  // namespace Engine
