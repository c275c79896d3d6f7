#pragma once

#include "backend/account/AccountCall.h"
#include "backend/account/calls/AccountHandlers.h"
#include "engine/ui/ProgressBar.h"

namespace Tandrel {

/// Takes a session that has just begun to the screen that fits: it fetches the user, makes a parent's first
/// team, and fetches the team unless there is a choice to make or a password to give.
class AccountOpener : public Component {
 public:
  AccountOpener();

  /// Nobody had to sign in, so a child may be alone with the tablet: it comes to "Who is playing?", and an
  /// only child straight to the ship. If the last team asks for the password, the grown-up signs in again.
  bool isRemembered = false;
  const Ref<AccountCall> user;
  const Ref<FetchUserAPICallSuccessHandler> userHandler;
  Event<std::string> onFailure;
  Event<> onNoTeam;

  /// Does nothing while it is on its way.
  void Open();
  void CreateTeam();

 private:
  void OnUserWithTeams();
  void OnTeam();

  Ref<AccountCall> _newTeam, _team, _learner;
  bool _hasCreatedTeam = false;
};

/// Follows the fetches of user and team, at most one whole bar a second.
class UserDataLoadingUI : public ProgressBar {
 private:
  void OnPhysicsStep() override;
};

/// The list of the current team's children, or the form for its first one.
void GoToCurrentTeam();
/// For a scene that was opened without the records it shows: leads to where they are fetched.
void GoToAccount();
void SignOut();

}  // namespace Tandrel
