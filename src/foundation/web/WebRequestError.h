#pragma once

#include <optional>
#include <string>

#include "engine/data/EnumNames.h"
#include "engine/web/Web.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Why a web call failed.
struct WebRequestError {
  NESTED_NAMED_ENUM(ErrorType, ServerError, NetworkError, ExceptionError)

  ErrorType errorType;
  std::string errorResponse;
  int status = 0;  ///< The HTTP status of a ServerError.

  static WebRequestError ServerError(std::string errorResponse, int status = 0);
  static WebRequestError NetworkError(std::string errorResponse);
  static WebRequestError ExceptionError(const std::exception& exception);
  std::string ToString() const;
};

/// The error of a failed response; nothing for a successful one.
std::optional<WebRequestError> TryGetWebRequestError(const WebResponse& response);

/// The outcome of a web call: a value or an error.
template <class T>
struct WebResult {
  std::optional<T> value;
  std::optional<WebRequestError> error;

  bool isOutOfReach() const { return error && error->errorType == WebRequestError::ErrorType::NetworkError; }
};

}  // namespace Zelmor
