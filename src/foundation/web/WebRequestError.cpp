#include "foundation/web/WebRequestError.h"

#include "engine/data/Format.h"

namespace Zelmor {

WebRequestError WebRequestError::ServerError(std::string errorResponse, int status) {
  return {ErrorType::ServerError, std::move(errorResponse), status};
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
  // A redirect comes from whoever stands between, such as a Wi-Fi's login page.
  if (response.outcome == WebResponse::Outcome::HTTPError && response.status >= 400)
    return WebRequestError::ServerError(response.body, response.status);
  return WebRequestError::NetworkError(response.error);
}

}  // namespace Zelmor
