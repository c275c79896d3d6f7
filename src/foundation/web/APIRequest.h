#pragma once

#include "foundation/web/WebRequestBuilder.h"
#include "foundation/web/WebRequestError.h"

namespace Zelmor {

/// One call of a back end. Each call has a subclass whose constructor fills in the builder.
class APIRequest {
 public:
  explicit APIRequest(WebRequestBuilder builder) : webRequestBuilder(std::move(builder)) {}

  WebRequest BuildWebRequest() const { return webRequestBuilder.BuildWebRequest(); }

 protected:
  WebRequestBuilder webRequestBuilder;
};

/// A call that carries a signed-in user's "Authorization" header.
class APIRequestWithAuthHeader : public APIRequest {
 public:
  APIRequestWithAuthHeader(WebRequestBuilder builder, std::string authHeaderValue)
      : APIRequest(std::move(builder)) {
    webRequestBuilder.AddHeader("Authorization", std::move(authHeaderValue));
  }
};

/// Sends the request and parses the response's body with `read`. What `read` throws becomes the result's
/// error.
///
///   co_return co_await Call(LoginRequest(email, password), &AuthResponse::ParseFromJSONString);
template <class T>
Task<WebResult<T>> Call(APIRequest request, T (*read)(const std::string& body)) {
  const WebResponse response = co_await Web::Send(request.BuildWebRequest());
  if (auto error = TryGetWebRequestError(response)) co_return {.error = error};
  try {
    co_return {.value = read(response.body)};
  } catch (const std::exception& error) {
    co_return {.error = WebRequestError::ExceptionError(error)};
  }
}

}  // namespace Zelmor
