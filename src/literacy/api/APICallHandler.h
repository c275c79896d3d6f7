#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "literacy/api/APIOutcomeHandlers.h"

namespace Zelmor {

/// The result of an API call. Without an error it is a success, even when there is no response.
struct APIAnswer {
  APIAnswer() = default;
  template <class T>
  APIAnswer(WebResult<T> result) : error(std::move(result.error)) {
    if (result.value) response = std::move(*result.value);
  }

  std::any response;
  std::optional<WebRequestError> error;
};

/// One back-end call, as an asset that a screen gives to its APICallHandler.
///
///   Task<APIAnswer> APICallAsync() override { co_return co_await Call(TeamsRequest(), &ReadTeams); }
class APICallEvent : public Asset {
 public:
  virtual Task<APIAnswer> APICallAsync() = 0;
};

/// Runs a call, from a button or on its first frame, and hands the outcome to the APISuccessHandler or the
/// APIErrorHandler on its object.
class APICallHandler : public Component {
 public:
  Ref<APICallEvent> apiCall;
  bool shouldRunOnStart = false;
  bool shouldCacheSuccessResponse = false;  ///< Later runs reuse the response, without a call.

  /// `onAPICallFinish` follows every start, even of a call that throws, and comes before the outcome is
  /// handled.
  Event<> onAPICallStart, onAPICallFinish;

  void RunAPICall();
  Task<> RunAPICallAsync();

 private:
  void OnCreate() override;
  void OnFirstFrame() override;
  void HandleSuccess(const std::any& response);

  Ref<APISuccessHandler> _successHandler;
  Ref<APIErrorHandler> _errorHandler;
  std::any _successResponseCache;
};

}  // namespace Zelmor
