#include "backend/account/calls/AccountVariables.h"

#include "backend/server/BackEndAddress.h"
#include "engine/core/App.h"
#include "engine/data/Crypto.h"
#include "foundation/saves/SerializationProcessor.h"
#include "progress/LibraryVariables.h"

namespace TandrelBackend::AccountVariables {

static const AssetOf<EncryptedDataSerializer> serializer("Account Saves");

void Remember() {
  // Tokens and ids hold for one back end only, so each back end has save files of its own.
  const std::string backEnd = BackEndAddress::setting();
  const std::string of = backEnd.empty() ? "" : "-" + ToHex(SHA256(backEnd)).substr(0, 12);

  const Assembly assembly;
  const auto saves = App::Current().scenes.persistent().Add<SerializationProcessor>();
  saves->dataSerializer = serializer;
  saves->autoLoadOnCreate = true;
  saves->items = {{"first-start", isFirstStart},
                  {"first-launch", firstAppLaunch},
                  {"remember-me" + of, rememberMe},
                  {"user" + of, userId},
                  {"token" + of, authToken},
                  {"team" + of, teamId},
                  {"learner" + of, learnerCache},
                  {"unsent-progress" + of, unsentProgress},
                  {"reading-time" + of, Tandrel::LibraryVariables::remainingReadingTime}};
}

void ForgetSignIn() {
  rememberMe->SetValueWithNotification(false);
  authToken->SetValueWithNotification("");
}

}  // namespace TandrelBackend::AccountVariables
