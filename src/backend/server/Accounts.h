#pragma once

#include "backend/server/Guesses.h"
#include "backend/server/port/Site.h"
#include "backend/server/store/Store.h"

namespace TandrelBackend::Server {

struct Answer {
  int status = 200;
  JSONNode body;
  /// Further members of the body, as JSON text.
  OrderedMap<std::string, std::string> documents;

  std::string ToJSONText() const;
};

/// Answers the calls about users, teams and learners, from any thread. Nobody learns of a record outside
/// their own teams, not even that it exists. Of passwords and tokens only hashes are kept.
class Accounts {
 public:
  static constexpr int usualPasswordIterations = 600'000;
  static constexpr char namesake[] =
      "A child with these names and this birthday is aboard already. Is this another? Add a middle name.";

  Accounts(Store::Options store, int passwordIterations);

  /// The request's path is the one below "/api/".
  Answer Serve(const Request& request);

  /// The id of the user whose token the request bears.
  std::optional<int> UserOf(const Request& request);
  bool IsInTeam(int userId, int teamId);

  // For the commands of the `server` program. Each fails with a KeyNotFoundError for an unknown record.

  /// The user with all teams, as the user's own call would get it.
  JSONNode UserByEmail(const std::string& email);
  /// Sets fields such as a team's "extra_security" or a user's "has_pending_invitations".
  void Amend(Store::Table table, int id, const JSONNode& fields);
  /// For somebody who is in the team already, it changes the right to add children, which the owner keeps.
  void AddFacilitator(int teamId, int userId, bool canAddLearner);
  /// Fails with an InvalidOperationError for the team's owner.
  void RemoveFacilitator(int teamId, int userId);
  /// Fails with an ArgumentError for a password that registration would refuse.
  void SetPassword(int userId, const std::string& password);
  void WithdrawTokens(int userId);

 private:
  Answer Route(const Request& request);
  Answer ServeSignedIn(const Request& request, const std::string& kind, std::optional<int> id);
  Answer Register(const JSONNode& form, const std::string& sender);
  Answer LogIn(const JSONNode& form, const std::string& sender);
  Answer CreateTeam(int userId, const std::string& site);
  Answer CreateLearner(int userId, const JSONNode& form);
  Answer SaveProgress(int learnerId, const Request& request);
  JSONNode Hashed(const std::string& password) const;

  Store _store;
  Guesses _guesses;
  int _passwordIterations;
};

}  // namespace TandrelBackend::Server
