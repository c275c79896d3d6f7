#pragma once

#include "teamplay/rooms/Activities.h"
#include "teamplay/zone/Boats.h"
#include "teamplay/zone/ListView.h"

namespace Tandrel::Multiplayer {

/// A player's avatar, which jumps aboard when it is new.
class UserInfoDisplay : public Component {
 public:
  explicit UserInfoDisplay(int seat);

  void sprite(const std::string& picture);

 private:
  Ref<Image> _image;
};

struct UserListItem {
  std::string sprite, name;
};

/// The crew of a boat. With plates on its hull, each name stands below its player, and a lifebuoy marks each
/// free seat.
class UserList : public ListView<UserListItem, UserInfoDisplay> {
 public:
  void AddPlates(SceneObject& hullSide);

 private:
  struct Plate {
    Ref<Image> lifebuoy;
    Ref<Row> plate;
    Ref<NameLabel> name;
  };

  Ref<UserInfoDisplay> AddView(int index) override;
  void OnItemSet(UserInfoDisplay& view, const Item& item) override { view.sprite(item.sprite); }
  void OnListSet() override;

  std::vector<Plate> _plates;
};

/// The sail, which shows the chosen activity. On the host's device a tap on it opens the choice.
class ActivitySelection : public Button {
 public:
  enum class Mode { Interactable, ViewOnly };

  ActivitySelection();

  const Ref<Sail> sail;

  void mode(Mode value);
  /// Nothing leaves only a question mark.
  void Set(const ActivityInfo* activity);
  const std::string& text() const { return _text->text(); }

 private:
  Ref<Image> _image;
  Ref<Label> _text, _question;
};

/// The ship's wheel: the host's start button. For everybody else the puffin stands at it.
class RoomBootstrapper : public Component {
 public:
  enum class Mode { StartButton, RoomStatus };

  /// The puffin is added behind the hull.
  explicit RoomBootstrapper(SceneObject& deck);

  Event<> onStartButtonClicked;

  void mode(Mode value);
  void status(const std::string& text) { _statusText->text(text); }

 private:
  Ref<SceneObject> _startButton, _puffin, _waiting;
  Ref<Label> _statusText;
};

/// The boat from close by, with its crew.
class RoomUI : public BayScreen {
 public:
  RoomUI();

  Ref<UserList> userList;
  Ref<ActivitySelection> activitySelection;
  Ref<RoomBootstrapper> roomBootstrapper;

  void Paint(const RoomImage& image);
  /// Empties the screen.
  void Resetup();

 private:
  Ref<Image> _flag, _emblem, _hull;
};

}  // namespace Tandrel::Multiplayer
