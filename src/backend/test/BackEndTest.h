#pragma once

#include "backend/account/calls/AccountCalls.h"
#include "backend/server/HTTPServer.h"
#include "engine/test/TestApp.h"

namespace TandrelBackend {

/// A real server for the running app of a test, whose progress is saved there as in the app itself.
///
///   TestBackEnd backEnd;  // a member of the fixture
///   const Family family = backEnd.SignInFamily({"Amira", "Ben"});
///   backEnd.Choose(family.learners[0]);
class TestBackEnd {
 public:
  static constexpr char password[] = "sea biscuits";

  struct Family {
    std::string email, token;
    int user = 0, team = 0;
    std::vector<int> learners;
  };

  TestBackEnd();

  /// Registers an account with one team of these children; without children it has no team. Nobody is signed
  /// in.
  Family Register(const std::vector<std::string>& children, const std::string& email = "ann@example.org",
                  const std::string& facilitatorType = "PARENT");
  /// Leaves the user and the team loaded, and no learner chosen.
  void SignIn(const Family& family);
  Family SignInFamily(const std::vector<std::string>& children);
  /// Makes the child the current learner, with its progress loaded, as a tap on the child does.
  void Choose(int learnerId);

  /// Runs frames, in which no time passes, until no request is under way.
  static void Settle();
  /// Runs a call to its end.
  static APIAnswer Run(APICallEvent& call);

  /// Asks the server directly, as the family's other device would: `Ask(family, "GET", "learners/7")`.
  Server::Answer Ask(const Family& family, const std::string& method, const std::string& path,
                     const JSONNode& body = {});
  /// The learner's record as the server holds it.
  JSONNode Stored(const Family& family, int learnerId);

  void Stop() { server.reset(); }
  /// Starts the server again, at the same address and with the same accounts.
  void Start();

  TemporaryFolder folder;
  std::optional<Server::HTTPServer> server;

 private:
  int _port = 0;
};

using Family = TestBackEnd::Family;

class BackEndTest : public TestApp {
 protected:
  TestBackEnd backEnd;
};

}  // namespace TandrelBackend
