#pragma once

#include "foundation/variables/GenericVariable.h"

/// The variables that the start-up and the account screens share.
namespace TandrelBackend::AccountVariables {

// These are remembered from run to run, enciphered, whenever they are written with notification.
/// True until somebody has signed in or made an account on this device.
inline const AssetOf<BoolVariable> firstAppLaunch("First App Launch",
                                                  [](auto& it) { it.initialValue = true; });
/// True until the app has greeted somebody on this device.
inline const AssetOf<BoolVariable> isFirstStart("Is first start", [](auto& it) { it.initialValue = true; });
inline const AssetOf<BoolVariable> rememberMe("Remember Me");
inline const AssetOf<IntVariable> userId("User Id");
inline const AssetOf<StringVariable> authToken("Auth Token");
inline const AssetOf<IntVariable> teamId("Team Id");
inline const AssetOf<StringVariable> learnerCache("Learner Cache");
inline const AssetOf<StringVariable> unsentProgress("Unsent Progress");

inline const AssetOf<IntVariable> learnerId("Learner Id");

/// Loads the remembered variables and the library's reading time, and saves their changes from then on. The
/// app's start calls it.
void Remember();
/// Drops the remembered token, so that the next start asks for the password again.
void ForgetSignIn();

}  // namespace TandrelBackend::AccountVariables
