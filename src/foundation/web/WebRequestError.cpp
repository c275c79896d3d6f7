#include "foundation/web/WebRequestError.h"

#include "engine/data/Format.h"

namespace Zelmor {

WebRequestError WebRequestError::ServerError(std::string errorResponse) {
  return {ErrorType::ServerError, std::move(errorResponse)};
}

WebRequestError WebRequestError::NetworkError(std::string errorResponse) {
  return {ErrorType::NetworkError, std::move(errorResponse)};
}

WebRequestError WebRequestError::ExceptionError(const std::exception& exception) {
  return {ErrorType::ExceptionError, exception.what()};
}

std::string WebRequestError::ToString() const { return Format("{0} : {1}", errorType, errorResponse); }

std::optional<WebRequestError> TryGetWebRequestError(const WebResponse& response) {
  if (response.isSuccess()) return std::nullopt;
  if (response.outcome == WebResponse::Outcome::HTTPError) return WebRequestError::ServerError(response.body);
  return WebRequestError::NetworkError(response.error);
}

}  // namespace Zelmor
