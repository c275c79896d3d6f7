#pragma once

#include "backend/account/AccountCall.h"
#include "backend/account/calls/AccountHandlers.h"
#include "engine/core/BootClock.h"
#include "engine/ui/ProgressBar.h"

namespace Tandrel {

/// Takes a session that has just begun to the screen that fits: it fetches the user, makes a parent's first
/// team, and fetches the team unless there is a choice to make or a password to give.
class AccountOpener : public Component {
 public:
  AccountOpener();

  /// True when the session was remembered, so that a child may be alone with the tablet. The opener then
  /// leads to "Who is playing?", or with an only child straight to the ship. If the last team asks for the
  /// password, the grown-up signs in again.
  bool isRemembered = false;
  const Ref<AccountCall> user;
  const Ref<FetchUserAPICallSuccessHandler> userHandler;
  Event<std::string> onFailure;
  Event<> onNoTeam;

  /// Begins with the fetch of the user. Does nothing while an earlier opening is under way.
  void Open();
  /// Makes a team only once the back end has said that the user has none: an earlier try may have made it,
  /// and its answer been lost on its way.
  void CreateTeam();

 private:
  void OnUserWithoutTeam(bool wantsTeam);
  void OnUserWithTeams();
  void OnTeam();

  Ref<AccountCall> _newTeam, _team, _learner;
  bool _wantsTeam = false;
};

/// Leads to the sign-in once the back end has refused the token, and fetches the account anew once it has
/// refused a team or a learner. It interrupts nobody who plays or reads. After a long sleep the device may
/// have changed hands, so where there are several children it asks who is playing, and after a night a team
/// with extra security asks for the password again. The app's start adds one.
class AccountGuard : public Component {
 public:
  /// Whether it leads away from the scene that is shown.
  static bool isLeaving();

 private:
  void OnFrame() override;
  double SecondsOfLongSleep();

  double _lastFrame = BootClock::now();
};

/// A bar that follows the fetches of user and team. It moves by at most its whole length in a second.
class UserDataLoadingUI : public ProgressBar {
 private:
  void OnPhysicsStep() override;
};

/// Opens the list of the current team's children, or the form for its first child.
void GoToCurrentTeam();
/// Leads to the scene that fetches the account's records, for a scene that was opened without them.
void GoToAccount();
void SignOut();
/// Signs out once a grown-up has confirmed it.
void AskToSignOut();

}  // namespace Tandrel
