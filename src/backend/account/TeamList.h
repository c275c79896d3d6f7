#pragma once

#include "backend/account/AccountCall.h"
#include "engine/ui/ScrollView.h"

namespace Engine {
class Panel;
class TextField;
}  // namespace Engine

namespace Tandrel {

/// The user's teams, one to a line. The current one has a tick, and those that ask for the password a lock.
class TeamListViewer : public ScrollView {
 public:
  /// With a `currentTeamId` of 0, no team is marked as current.
  explicit TeamListViewer(int currentTeamId = 0);

  Event<int> onTeamIDSelected;

 private:
  void Mark(int teamId);

  std::vector<std::pair<int, Ref<Panel>>> _marks;
};

/// Makes another team the current one, after asking for the password where the team wants that. When the
/// switch fails, the current team stays.
class TeamSwitcher : public Component {
 public:
  TeamSwitcher();

  Event<> onSwitched;

  void SwitchTo(int teamId);

 private:
  void AskForPassword(const std::string& complaint);
  void Verify();
  void Fetch();
  void ShowWait();

  Ref<AccountCall> _verify, _fetch;
  Ref<TextField> _password;
  int _wanted = 0;
};

}  // namespace Tandrel
