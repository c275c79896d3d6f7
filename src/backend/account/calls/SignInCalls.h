#pragma once

#include "backend/lms/Messages.h"
#include "foundation/variables/GenericReference.h"
#include "literacy/api/APICallHandler.h"

namespace TandrelBackend {

/// One way of getting a user's credentials to the back end.
class SignInMethod : public Asset {
 public:
  virtual Task<WebResult<LMS::AuthResponse>> SignIn() = 0;
};

/// Signs in with e-mail and password. Like the other calls here, it empties the password once that is
/// accepted.
class EmailSignInMethod : public SignInMethod {
 public:
  StringReference email, password;

  Task<WebResult<LMS::AuthResponse>> SignIn() override;
};

/// Asks whether the password is that of the user who is signed in.
class VerifyPasswordSignInMethod : public SignInMethod {
 public:
  StringReference password;

  Task<WebResult<LMS::AuthResponse>> SignIn() override;
};

// Accounts of these two services can't be used here: each method fails with a NotImplementedError.

class FacebookSignInMethod : public SignInMethod {
 public:
  Task<WebResult<LMS::AuthResponse>> SignIn() override;
};

class GoogleSignInMethod : public SignInMethod {
 public:
  Task<WebResult<LMS::AuthResponse>> SignIn() override;
};

/// Answers an AuthResponse.
class SignInAuthAPICaller : public APICallEvent {
 public:
  Ref<SignInMethod> signInMethod;

  Task<APIAnswer> APICallAsync() override { co_return co_await signInMethod->SignIn(); }
};

/// Answers an AuthResponse; it is the back end that checks the fields.
class RegisterAuthAPICaller : public APICallEvent {
 public:
  StringReference firstName, lastName, email, password1, password2;
  StringReference country, facilitatorType, howDidYouHearAboutUs, specifyHowDidYouHearAboutUs;

  Task<APIAnswer> APICallAsync() override;
};

/// Begins the session, and remembers the user's id and, if they want to stay signed in, the token.
class AuthAPISuccessResponseProcessor : public APISuccessResponseProcessor {
 public:
  void ProcessAPISuccessResponse(const std::any& response) override;
};

inline const AssetOf<AuthAPISuccessResponseProcessor> authProcessor("Auth Processor");

}  // namespace TandrelBackend
