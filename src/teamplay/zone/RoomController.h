#pragma once

#include "teamplay/rooms/Properties.h"
#include "teamplay/zone/ActivitySelectorUI.h"

namespace Tandrel::Multiplayer {

/// Shows who is in the room and what it will play, and keeps the room's status in line with its players. It
/// is enabled only while this device is in a room.
class RoomController : public Component {
 public:
  explicit RoomController(Ref<RoomUI> room) : _room(room) {}

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void UpdateRoomStatus(bool evenIfRunning = false);

  const Ref<RoomUI> _room;
  const Ref<ActivityDirectory> _activityDirectory = TandrelMultiplayer::activityDirectory();
  std::optional<ActivityRoomProperties> _activityRoomProperties;

 private:
  void OnPlayersChanged();
  void UpdateUserList();
  void OnUpdateActivityIndex(int value);
  void OnNavigationBackButtonClicked();

  NetworkCallbacksListener _networkCallbacksListener;
};

/// The master client chooses the activity and starts it.
class RoomHostController : public RoomController {
 public:
  RoomHostController(Ref<RoomUI> room, Ref<ActivitySelectorUI> activitySelector)
      : RoomController(room), _activitySelector(activitySelector) {}

 private:
  void OnEnabled() override;

  void OnSelectActivityButtonClicked();
  void OnActivitySelect(const ActivityList::Item& item);
  void OnStartButtonClicked();
  /// Starts the activity for a crew that has waited too long, since the host may be asleep or play about.
  Routine StartInTime();

  const Ref<ActivitySelectorUI> _activitySelector;
  bool _hasStarted = false;
};

/// Everybody else watches.
class RoomClientController : public RoomController {
 public:
  using RoomController::RoomController;

 private:
  void OnEnabled() override;
};

/// Keeps the controller active that fits this device's part in the room, and none outside a room.
class RoomControllerSwitcher : public Component {
 public:
  RoomControllerSwitcher(Ref<RoomUI> room, Ref<ActivitySelectorUI> activitySelector);

 private:
  void OnEnabled() override;
  void OnFirstFrame() override { UpdateRoomController(); }
  void OnDisabled() override { _networkCallbacks.RemoveCallbackTarget(); }

  void UpdateRoomController();

  const Ref<RoomController> _roomHostController, _roomClientController;
  NetworkCallbacksListener _networkCallbacks;
};

}  // namespace Tandrel::Multiplayer
