#include "backend/account/AccountCall.h"

#include "app-frame/windows/InfoModalWindow.h"
#include "backend/account/AccountOpener.h"
#include "engine/core/Log.h"

namespace Tandrel {

const std::string AccountCall::noConnection =
    "No connection. Your Wi-Fi may ask you to sign in: open a web page.";

/// A device whose clock is wrong, as after a flat battery, takes the server's certificate for one of another
/// time.
static std::string WhyNoConnection(const std::string& error) {
  const auto tells = [&](const char* words) { return error.find(words) != error.npos; };
  if (tells("certificate is not yet valid") || tells("certificate has expired"))
    return "No safe connection. Please check the date and time of this device.";
  return AccountCall::noConnection;
}

AccountCall::AccountCall(Ref<APICallEvent> call) : errors(Attach<FormValidationAPIErrorHandler>()) {
  apiCall = call;
  onAPICallStart += {this, [this] { _isRunning = true; }};
  onAPICallFinish += {this, [this] { _isRunning = false; }};
  errors->onNonFieldError += {this, &AccountCall::Fail};
  errors->onAPICallNetworkError += {this, [this](const std::string& error) { Fail(WhyNoConnection(error)); }};
  errors->onAPICallExceptionError += {this, [this](const std::string& what) {
                                        Log::Warning(apiCall->name() + " has failed: " + what);
                                        Fail("Something went wrong. Please try again.");
                                      }};
}

Event<>& AccountCall::Then(Ref<APISuccessResponseProcessor> processor) {
  const auto success = GetOrAttach<DefaultAPISuccessHandler>();
  if (processor) success->successProcessor = processor;
  return success->onAPICallSuccess;
}

void AccountCall::Fail(const std::string& message) {
  if (!AccountGuard::isLeaving()) onFailure(message);
}

void AccountCall::Run() {
  if (!_isRunning) RunAPICall();
}

void ShowFailure(const std::string& message) {
  static const AssetOf<InfoModalWindowBuilder> window("Account Failure");
  window->infoType = InfoModalWindow::Warning;
  window->header = "That didn't work";
  window->body = message;
  window->Show();
}

}  // namespace Tandrel
