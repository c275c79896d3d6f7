#pragma once

#include "teamplay/zone/RoomUI.h"

namespace Tandrel::Multiplayer {

/// An activity as a sail that hangs on a line.
class ActivityInfoDisplay : public Button {
 public:
  explicit ActivityInfoDisplay(Color color);

  void Show(const ActivityInfo& activity);

 private:
  Ref<Image> _image;
  Ref<Label> _text;
};

struct ActivityListItem {
  int index = 0;  ///< In the `ActivityDirectory`.
  ActivityInfo activity;
};

class ActivityList : public ListView<ActivityListItem, ActivityInfoDisplay> {
 public:
  Event<const Item&> onSelect;

 private:
  Ref<ActivityInfoDisplay> AddView(int index) override;
  void OnItemSet(ActivityInfoDisplay& view, const Item& item) override { view.Show(item.activity); }
};

/// Where the host chooses among all activities, while the crew looks up at them.
class ActivitySelectorUI : public BayScreen {
 public:
  ActivitySelectorUI();

  Ref<ActivityList> activityList;
  Ref<UserList> crew;
  Ref<Hull> hull;

 private:
  void OnFirstFrame() override { PopulateActivityList(); }
  void PopulateActivityList();
};

}  // namespace Tandrel::Multiplayer
