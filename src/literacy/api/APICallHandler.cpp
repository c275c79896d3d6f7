#include "literacy/api/APICallHandler.h"

namespace Zelmor {

void APICallHandler::OnCreate() {
  _successHandler = Get<APISuccessHandler>();
  _errorHandler = Get<APIErrorHandler>();
}

void APICallHandler::OnFirstFrame() {
  if (shouldRunOnStart) RunAPICall();
}

void APICallHandler::RunAPICall() {
  if (shouldCacheSuccessResponse && _successResponseCache.has_value()) {
    HandleSuccess(_successResponseCache);
  } else {
    RunAPICallAsync();
  }
}

Task<> APICallHandler::RunAPICallAsync() {
  if (!apiCall) throw NullReferenceError("API Call cannot be null.");
  const Ref<APICallHandler> self = this;
  onAPICallStart();
  APIAnswer answer;
  try {
    answer = co_await apiCall->APICallAsync();
  } catch (const std::exception& error) {
    answer.error = WebRequestError::ExceptionError(error);
  }
  if (!self) co_return;
  onAPICallFinish();
  if (answer.error) {
    if (_errorHandler) _errorHandler->ProcessAPIError(*answer.error);
    co_return;
  }
  if (shouldCacheSuccessResponse) _successResponseCache = answer.response;
  HandleSuccess(answer.response);
}

void APICallHandler::HandleSuccess(const std::any& response) {
  if (_successHandler) _successHandler->ProcessAPISuccess(response);
}

}  // namespace Zelmor
