#include "teamplay/zone/RoomController.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/audio/SayAgain.h"
#include "teamplay/rooms/Requests.h"

namespace Tandrel::Multiplayer {

void RoomController::OnEnabled() {
  Listen(_networkCallbacksListener.inRoom.onPlayerEnteredRoom, &RoomController::OnPlayersChanged);
  Listen(_networkCallbacksListener.inRoom.onPlayerEnteredRoom, [] { AudioChannel::Play(FindEffect("pop")); });
  Listen(_networkCallbacksListener.inRoom.onPlayerLeftRoom, &RoomController::OnPlayersChanged);
  Listen(_room->navigationBar->onBackButtonClicked, &RoomController::OnNavigationBackButtonClicked);
  _networkCallbacksListener.AddCallbackTarget();

  _room->Resetup();
  _room->Paint(CurrentRoomImage());
  auto& activityIndex = _activityRoomProperties.emplace().activityIndex;
  activityIndex.AddOnUpdateListener({this, &RoomController::OnUpdateActivityIndex});
  if (activityIndex.isExisting()) OnUpdateActivityIndex(activityIndex.value());
  OnPlayersChanged();
}

void RoomController::OnDisabled() {
  _networkCallbacksListener.RemoveCallbackTarget();
  _activityRoomProperties.reset();
}

void RoomController::OnPlayersChanged() {
  UpdateUserList();
  UpdateRoomStatus();
}

void RoomController::UpdateUserList() {
  std::vector<UserList::Item> items;
  for (const auto& [number, player] : roomService().currentRoom()->players) {
    const UserIdentityPlayerProperties identity(player);
    items.push_back({identity.avatarPicture(), identity.name()});
  }
  _room->userList->Set(std::move(items));
}

void RoomController::UpdateRoomStatus(bool evenIfRunning) {
  using enum ActivityRoomStatus;
  auto& status = _activityRoomProperties->status;
  if (status.value() == Running && !evenIfRunning) return;
  const Room& room = *roomService().currentRoom();
  status.value(room.playerCount() >= room.maxPlayers - 1 ? Full : room.playerCount() > 0 ? Open : Idle);
}

void RoomController::OnUpdateActivityIndex(int value) {
  if (!_activityDirectory->Has(value)) return Log::Warning("The room has chosen an unknown activity");
  _room->activitySelection->Set(&_activityDirectory->Item(value));
}

void RoomController::OnNavigationBackButtonClicked() {
  AudioChannel::StopAllTrackedAudioEvent();
  LeaveRoomRequest()
      .SetOnLeftRoom([] {
        dashboardScreenKey->ShowScreen();
        zoneLoadingModal->Hide();
      })
      .Send();
  zoneLoadingModal->Show();
}

void RoomHostController::OnEnabled() {
  RoomController::OnEnabled();
  Listen(_room->activitySelection->onClicked, &RoomHostController::OnSelectActivityButtonClicked);
  Listen(_room->roomBootstrapper->onStartButtonClicked, &RoomHostController::OnStartButtonClicked);
  Listen(_activitySelector->activityList->onSelect, &RoomHostController::OnActivitySelect);
  _room->activitySelection->mode(ActivitySelection::Mode::Interactable);
  _room->roomBootstrapper->mode(RoomBootstrapper::Mode::StartButton);
  _hasStarted = false;

  // The host before may have left between marking the room as running and changing its scene.
  if (_activityRoomProperties->status.value() == ActivityRoomStatus::Running) UpdateRoomStatus(true);
  const bool hasChosen = _activityRoomProperties->activityIndex.isExisting();
  const std::string line = hasChosen ? "teamplay.wheel.1" : "teamplay.captain.1";
  StartRoutine(SayUntilTouched([=] { AudioChannel::Play(FindVoice(line)); }));
  StartRoutine(StartInTime());
}

Routine RoomHostController::StartInTime() {
  constexpr int patience = 60;
  for (int seconds = 0, crew = 1; seconds < patience; ++seconds) {
    co_await Seconds(1);
    const int players = roomService().currentRoom()->playerCount();
    if (players == 1 || players > crew) seconds = 0;
    crew = std::max(crew, players);
  }
  OnStartButtonClicked();
}

void RoomHostController::OnSelectActivityButtonClicked() {
  activitySelectorScreenKey->ShowScreen();
  _activitySelector->hull->color = CurrentRoomImage().color;
  _activitySelector->crew->Set(_room->userList->items());
  StartRoutine(SayUntilTouched([] { AudioChannel::Play(FindVoice("teamplay.choose.1")); }));
}

void RoomHostController::OnActivitySelect(const ActivityList::Item& item) {
  _activityRoomProperties->activityIndex.value(item.index);
  roomScreenKey->ShowScreen();
  AudioChannel::Play(FindVoice("teamplay.wheel.1"));
}

void RoomHostController::OnStartButtonClicked() {
  const int index = _activityRoomProperties->activityIndex.value();
  if (!_activityDirectory->Has(index)) return OnSelectActivityButtonClicked();
  if (std::exchange(_hasStarted, true)) return;
  StartActivityRequest().SetActivityScene(_activityDirectory->Item(index).sceneLoader).Send();
}

void RoomClientController::OnEnabled() {
  RoomController::OnEnabled();
  _room->activitySelection->mode(ActivitySelection::Mode::ViewOnly);
  _room->roomBootstrapper->status("Ready to sail!");
  StartRoutine(SayUntilTouched([] { AudioChannel::Play(FindVoice("teamplay.aboard.1")); }));
}

RoomControllerSwitcher::RoomControllerSwitcher(Ref<RoomUI> room, Ref<ActivitySelectorUI> activitySelector)
    : _roomHostController(Add<RoomHostController>(room, activitySelector)),
      _roomClientController(Add<RoomClientController>(room)) {
  _roomHostController->SetActive(false);
  _roomClientController->SetActive(false);
}

void RoomControllerSwitcher::OnEnabled() {
  for (Event<>* event :
       {&_networkCallbacks.matchmaking.onJoinedRoom, &_networkCallbacks.matchmaking.onLeftRoom})
    Listen(*event, &RoomControllerSwitcher::UpdateRoomController);
  Listen(_networkCallbacks.inRoom.onMasterClientSwitched, &RoomControllerSwitcher::UpdateRoomController);
  Listen(_networkCallbacks.connection.onDisconnected, &RoomControllerSwitcher::UpdateRoomController);
  _networkCallbacks.AddCallbackTarget();
}

void RoomControllerSwitcher::UpdateRoomController() {
  _roomClientController->SetActive(roomService().inRoom() && !roomService().isMasterClient());
  _roomHostController->SetActive(roomService().isMasterClient());
}

}  // namespace Tandrel::Multiplayer
