#pragma once

#include "teamplay/zone/DashboardUI.h"

namespace Tandrel::Multiplayer {

/// Connects as the learner, keeps the boats up to date while in the lobby, and boards the one that is tapped.
class DashboardController : public Component {
 public:
  explicit DashboardController(Ref<DashboardUI> dashboard);

 private:
  void OnEnabled() override;
  void OnFirstFrame() override { ConnectToNetwork(); }
  void OnDisabled() override;

  void ConnectToNetwork();
  void OnInitialJoinedLobby();
  void StartUpdateRoomListRoutine();
  void StopUpdateRoomListRoutine() { StopRoutine(std::exchange(_updateRoomListRoutine, {})); }
  Routine UpdateRoomListRoutine();
  void OnGetRoomList(const std::vector<RoomInfo>& rooms);
  void OnRoomItemClicked(const RoomList::Item& item);
  void OnJoinedRoom();
  void OnJoinRoomFailed();

  const Ref<DashboardUI> _dashboard;
  RoutineHandle _updateRoomListRoutine;
  UserIdentityPlayerProperties _userIdentity;
  NetworkCallbacksListener _networkCallbacks;
  bool _isJoining = false;
};

}  // namespace Tandrel::Multiplayer
