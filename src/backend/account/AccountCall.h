#pragma once

#include "literacy/api/APICallHandler.h"

namespace Tandrel {

/// A call of the back end as a screen runs it: one at a time, with its failures in words for a grown-up.
///
///   const auto call = screen->Add<AccountCall>(fetchTeamCaller);
///   call->Then(teamProcessor) += To("Learners");
///   call->onFailure += {form, &Form::Error};
class AccountCall : public APICallHandler {
 public:
  explicit AccountCall(Ref<APICallEvent> call);

  const Ref<FormValidationAPIErrorHandler> errors;
  /// Raised with a message for every failure that concerns none of the fields in `errors`.
  Event<std::string> onFailure;

  /// The event that a success raises, after the processor has handled the answer.
  Event<>& Then(Ref<APISuccessResponseProcessor> processor = {});
  void Run();
  bool isRunning() const { return _isRunning; }

  static const std::string noConnection;

 private:
  void Fail(const std::string& message);

  bool _isRunning = false;
};

/// Shows a failure in a window, for screens that have no form to show it in.
void ShowFailure(const std::string& message);

}  // namespace Tandrel
