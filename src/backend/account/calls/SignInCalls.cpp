/*
 * Carries credentials to the back end and begins the session once they are accepted. Signing in
 * and registering answer a result with either a value or an error, and empty the password
 * variables on success, so a refused entry stays as typed. The processor then takes the
 * AuthResponse and fills the shared account variables.
 */
#include "backend/account/calls/SignInCalls.h"

#include "backend/account/calls/AccountVariables.h"
#include "backend/lms/LMSManager.h"

namespace TandrelBackend {

using LMS::AuthResponse;

// Takes the e-mail as a copy, since the user it came from may be gone before the answer arrives.
static Task<WebResult<AuthResponse>> LogIn(std::string email, StringReference password) {
  const WebResult<AuthResponse> result = co_await LMSManager::Auth::LoginAsync({email, password});
  if (result.value) password.value("");
  co_return result;
}

Task<WebResult<AuthResponse>> EmailSignInMethod::SignIn() { return LogIn(email, password); }

Task<WebResult<AuthResponse>> VerifyPasswordSignInMethod::SignIn() {
  if (const LMS::User* user = LMSManager::currentUser()) co_return co_await LogIn(user->email, password);
  co_return {.error = WebRequestError::ExceptionError(
                 Error("Cannot perform password verification without an existing user session."))};
}

// Has no `co_return`, so it isn't a coroutine: the error is thrown at the call itself, before
// there is a task.
Task<WebResult<AuthResponse>> FacebookSignInMethod::SignIn() {
  throw NotImplementedError("Facebook accounts can't sign in");
}

Task<WebResult<AuthResponse>> GoogleSignInMethod::SignIn() {
  throw NotImplementedError("Google accounts can't sign in");
}

Task<APIAnswer> RegisterAuthAPICaller::APICallAsync() {
  const WebResult<AuthResponse> result = co_await LMSManager::Auth::RegisterAsync(
      {firstName, lastName, email, password1, password2, country, facilitatorType, howDidYouHearAboutUs,
       specifyHowDidYouHearAboutUs});
  if (result.value) {
    password1.value("");
    password2.value("");
  }
  co_return result;
}

void AuthAPISuccessResponseProcessor::ProcessAPISuccessResponse(const std::any& response) {
  // Gives null for an answer of another type, which is then ignored.
  const auto* auth = std::any_cast<AuthResponse>(&response);
  if (!auth) return;
  LMSManager::InitializeAuth(*auth);
  AccountVariables::userId->SetValueWithNotification(auth->user);
  // Who has given up before is greeted anew, instead of being asked for a password that doesn't exist.
  AccountVariables::firstAppLaunch->SetValueWithNotification(false);
  if (AccountVariables::rememberMe->value()) AccountVariables::authToken->SetValueWithNotification(auth->key);
}

}  // namespace TandrelBackend
