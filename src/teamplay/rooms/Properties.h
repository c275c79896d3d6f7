#pragma once

#include "literacy/phonics/PhonemeKey.h"
#include "teamplay/rooms/NetworkProperty.h"

namespace Tandrel::Multiplayer {

enum class UserType { Learner, Facilitator, Tutor };
enum class ActivityRoomStatus { Idle, Open, Running, Full };

/// Who a player says it is. Which rooms it reaches is decided by its token, not by these.
class UserIdentityPlayerProperties {
  const std::shared_ptr<Player> _player;

 public:
  explicit UserIdentityPlayerProperties(std::shared_ptr<Player> player = roomService().localPlayer())
      : _player(std::move(player)) {}

  PlayerNetworkProperty<int> id{_player, "_id"}, teamId{_player, "_tId"};
  PlayerNetworkProperty<UserType> type{_player, "_typ"};
  PlayerNetworkProperty<PhonemeKey> avatarCode{_player, "_avc"};

  const std::string& name() const { return _player->nickName; }
  /// Only the local player's can be written.
  void name(const std::string& value);
  /// The picture of the avatar; empty, with a warning, when the code is none of the sounds.
  std::string avatarPicture() const;

  /// Makes the local player a nameless learner of no account.
  static void SetDummy();
};

struct BaseActivityRoomProperties {
  static constexpr char statusKey[] = "__arp_sta", activityIndexKey[] = "__arp_aci";
};

/// How far a room is, and its activity's place in the `ActivityDirectory`.
struct ActivityRoomProperties : BaseActivityRoomProperties {
  explicit ActivityRoomProperties(const std::shared_ptr<Room>& room = roomService().currentRoom())
      : status(room, statusKey, true), activityIndex(room, activityIndexKey, true) {}

  RoomNetworkProperty<ActivityRoomStatus> status;
  RoomNetworkProperty<int> activityIndex;
};

/// The same as the lobby shows it.
class ActivityRoomInfoProperties : BaseActivityRoomProperties {
 public:
  explicit ActivityRoomInfoProperties(const RoomInfo& room)
      : _status(room, statusKey), _activityIndex(room, activityIndexKey) {}

  ActivityRoomStatus status() const { return _status.value(); }
  int activityIndex() const { return _activityIndex.value(); }

 private:
  RoomInfoNetworkProperty<ActivityRoomStatus> _status;
  RoomInfoNetworkProperty<int> _activityIndex;
};

}  // namespace Tandrel::Multiplayer
