#pragma once

#include <mutex>

#include "backend/server/Store.h"
#include "backend/server/port/Site.h"

namespace TandrelBackend::Server {

struct Answer {
  int status = 200;
  JSONNode body;
};

/// Answers the calls about users, teams and learners, from any thread. Nobody learns of a record outside
/// their own teams, not even that it exists. Of passwords and tokens only hashes are kept.
class Accounts {
 public:
  Accounts(const std::string& folder, std::optional<CipherKey> cipherKey, int passwordIterations);

  /// The request's path is the one below "/api/".
  Answer Serve(const Request& request);

  /// The id of the user whose token the request bears.
  std::optional<int> UserOf(const Request& request);
  bool IsInTeam(int userId, int teamId);
  /// Sets what no call can, such as a team's "extra_security" or a user's "has_pending_invitations".
  void Amend(Store::Table table, int id, const JSONNode& fields);
  void AddFacilitator(int teamId, int userId, bool canAddLearner);

 private:
  Answer Route(const Request& request);
  /// The request's path is the one below "/api/".
  Answer ServeSignedIn(const Request& request, const std::string& kind, std::optional<int> id);
  Answer Register(const JSONNode& form);
  Answer LogIn(const JSONNode& form);
  JSONNode GiveToken(JSONNode user);
  JSONNode CreateTeam(const JSONNode& user);
  Answer CreateLearner(int userId, const JSONNode& form);
  Answer SaveProgress(JSONNode learner, const JSONNode& form);

  JSONNode UserByEmail(const JSONNode& email) const;
  JSONNode Profiles(int teamId) const;
  JSONNode ShowUser(const JSONNode& user, const std::string& site) const;
  JSONNode ShowTeam(const JSONNode& team, const std::string& site) const;

  std::recursive_mutex _mutex;
  Store _store;
  int _passwordIterations;
};

}  // namespace TandrelBackend::Server
