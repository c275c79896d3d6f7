#include "teamplay/zone/DashboardController.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/audio/SayAgain.h"
#include "app-frame/windows/InfoModalWindow.h"
#include "backend/lms/LMSManager.h"
#include "engine/data/Format.h"
#include "teamplay/rooms/ConnectionKeeper.h"
#include "teamplay/rooms/Requests.h"

namespace Tandrel::Multiplayer {

static const AssetOf<InfoModalWindowBuilder> noSeatLeft(
    "Team Play No Seat",
    [](InfoModalWindowBuilder& window) { window.body = "There is no room on that boat. Try another one!"; });

/// Empty unless a learner is signed in.
static ConnectRequest::UserIdentity SignedInIdentity() {
  if (!LMSManager::isAuthorized() || !LMSManager::data()->isComplete()) return {};
  const LMS::Learner& learner = *LMSManager::currentLearner();
  // A learner without an avatar or a name is still no dummy, whose rooms have other names.
  return {.id = LMSManager::currentUser()->id,
          .teamId = LMSManager::currentTeam()->id,
          .name = learner.firstName.empty() ? "Sailor" : learner.firstName,
          .avatarCode = learner.avatarCode == PhonemeKey::NONE ? PhonemeKey::A1 : learner.avatarCode};
}

DashboardController::DashboardController(Ref<DashboardUI> dashboard) : _dashboard(dashboard) {}

void DashboardController::OnEnabled() {
  Listen(_dashboard->navigationBar->onBackButtonClicked, &ConnectionKeeper::ReturnToShip);
  Listen(_dashboard->roomList->onClick, &DashboardController::OnRoomItemClicked);
  Listen(_networkCallbacks.lobby.onJoinedLobby, &DashboardController::StartUpdateRoomListRoutine);
  Listen(_networkCallbacks.matchmaking.onJoinedRoom, &DashboardController::OnJoinedRoom);
  Listen(_networkCallbacks.connection.onDisconnected, [] { zoneLoadingModal->Hide(); });
  _networkCallbacks.AddCallbackTarget();
}

void DashboardController::OnDisabled() {
  _networkCallbacks.RemoveCallbackTarget();
  StopUpdateRoomListRoutine();
}

// A room that comes back from its activity is still connected.
void DashboardController::ConnectToNetwork() {
  (roomService().inRoom() ? roomScreenKey : dashboardScreenKey)->ShowScreen();
  if (roomService().isConnected()) return OnInitialJoinedLobby();
  zoneLoadingModal->Show();
  ConnectRequest()
      .SetUserIdentity(SignedInIdentity())
      .SetOnJoinedLobby({this, &DashboardController::OnInitialJoinedLobby})
      .Send();
}

void DashboardController::OnInitialJoinedLobby() {
  _dashboard->navigationBar->SetTitle(_userIdentity.avatarPicture(), _userIdentity.name());
  OnGetRoomList({});
  if (roomService().inRoom()) return;
  StartUpdateRoomListRoutine();
  zoneLoadingModal->Hide();
  StartRoutine(SayUntilTouched([] { AudioChannel::Play(FindVoice("teamplay.boats.1")); }));
}

void DashboardController::StartUpdateRoomListRoutine() {
  if (!_updateRoomListRoutine && roomService().inLobby())
    _updateRoomListRoutine = StartRoutine(UpdateRoomListRoutine());
}

Routine DashboardController::UpdateRoomListRoutine() {
  FetchRoomListRequest request;
  request.SetSQLFilter({SQLLobbyFilter::UserIdAndTeamId(_userIdentity)})
      .SetOnGet({this, &DashboardController::OnGetRoomList});
  for (;;) {
    if (roomService().inLobby()) request.Send();
    co_await Seconds(2);
  }
}

void DashboardController::OnGetRoomList(const std::vector<RoomInfo>& rooms) {
  std::vector<RoomList::Item> items;
  for (const RoomImage& image : roomImages->list) {
    const std::string id =
        Format("{0}_{1}_{2}", _userIdentity.id.value(), _userIdentity.teamId.value(), image.name);
    const auto room = std::ranges::find(rooms, id, &RoomInfo::name);
    items.push_back(
        {id, "Team " + ToUpper(image.name.substr(0, 1)) + ToLower(image.name.substr(1)), image,
         room == rooms.end() ? ActivityRoomStatus::Idle : ActivityRoomInfoProperties(*room).status()});
  }
  _dashboard->roomList->Set(std::move(items));
}

void DashboardController::OnRoomItemClicked(const RoomList::Item& item) {
  if (!roomService().inLobby() || std::exchange(_isJoining, true)) return;
  AudioChannel::Play(FindEffect("pop"));
  JoinOrCreateRoomRequest()
      .SetRoomName(item.id)
      .SetOnJoinedRoomFailed({this, &DashboardController::OnJoinRoomFailed})
      .Send();
  zoneLoadingModal->Show();
}

void DashboardController::OnJoinedRoom() {
  _isJoining = false;
  StopUpdateRoomListRoutine();
  roomScreenKey->ShowScreen();
  zoneLoadingModal->Hide();
}

void DashboardController::OnJoinRoomFailed() {
  _isJoining = false;
  zoneLoadingModal->Hide();
  noSeatLeft->Show();
  AudioChannel::Play(FindVoice("teamplay.full.1"));
}

}  // namespace Tandrel::Multiplayer
