#pragma once

#include "teamplay/rooms/Properties.h"
#include "teamplay/zone/Boats.h"
#include "teamplay/zone/ListView.h"

namespace Tandrel::Multiplayer {

/// A room as a boat that tells without words whether one can come aboard: empty, with a crew, crowded, or
/// away at sea. For testers, the key A steps through these looks.
class RoomButton : public Button {
 public:
  /// Its sign is added to the quay.
  RoomButton(const RoomImage& image, const Spot& onQuay);

  std::string id;

  ActivityRoomStatus status() const { return _status; }
  void status(ActivityRoomStatus value);
  void text(const std::string& value) { _text->text(value); }

 private:
  void OnFrame() override;
  void SailTo(float share);

  ActivityRoomStatus _status = ActivityRoomStatus::Idle;
  float _away = 0;  // from 0 at the quay to 1 at sea
  Ref<SceneObject> _course, _wake;
  std::vector<Ref<Image>> _crew;
  Ref<GreyscaleGroup> _sign;
  Ref<Label> _text;
};

struct RoomListItem {
  std::string id, displayName;
  RoomImage image;
  ActivityRoomStatus status = ActivityRoomStatus::Idle;
};

class RoomList : public ListView<RoomListItem, RoomButton> {
 public:
  Ref<SceneObject> quay;
  Event<const Item&> onClick;

 private:
  Ref<RoomButton> AddView(int index) override;
  void OnItemSet(RoomButton& button, const Item& item) override;
};

/// The team's boats at the quay.
class DashboardUI : public BayScreen {
 public:
  DashboardUI();

  Ref<RoomList> roomList;
};

}  // namespace Tandrel::Multiplayer
