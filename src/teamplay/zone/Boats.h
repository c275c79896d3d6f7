#pragma once

#include "app-frame/forms/NameLabel.h"
#include "app-frame/screens/PlainScreen.h"
#include "app-frame/screens/ScreenKey.h"
#include "app-frame/windows/LoadingModalWindow.h"
#include "engine/ui/Button.h"
#include "teamplay/rooms/Directory.h"

// What the zone's three screens share.
namespace Tandrel::Multiplayer {

/// The emblem and the colour of one of the boats that stand for the rooms.
struct RoomImage {
  std::string name;
  Color color;
};

class RoomImageDirectory : public Directory<std::string, RoomImage> {
  std::string KeyProvider(const RoomImage& image) const override { return image.name; }
};

extern const AssetOf<RoomImageDirectory> roomImages;
/// That of the room which this device is in; the first for a room that no boat stands for.
const RoomImage& CurrentRoomImage();

inline const AssetOf<ScreenKey> dashboardScreenKey("Team Dashboard"), roomScreenKey("Team Room"),
    activitySelectorScreenKey("Team Activity Selector");
inline const AssetOf<LoadingModalWindowBuilder> zoneLoadingModal("Team Play Loading");

/// A sail with coloured edges. What it shows is added to it.
class Sail : public Image {
 public:
  Sail(float height, Color color);

  const Ref<Image> stripes;
};

/// Whoever is aboard is added to the parent before it.
class Hull : public Image {
 public:
  Hull(float height, Color color);
};

/// The way back, and on a screen with a title, who is playing.
class NavigationBar : public Screen {
 public:
  NavigationBar();

  Event<> onBackButtonClicked;

  void SetTitle(const std::string& picture, const std::string& text);

 private:
  Ref<Row> _title;
  Ref<Image> _titleImage;
  Ref<NameLabel> _titleText;
};

/// One screen of the zone, on the open sea.
class BayScreen : public PlainScreen {
 public:
  const Ref<Canvas> bay;
  const Ref<NavigationBar> navigationBar = Add<NavigationBar>();

 protected:
  explicit BayScreen(float horizon);
  /// A sheet of 1920 x 1080 in the middle of the bay, before what was added earlier.
  Spot Sheet() const { return bay->At(Centre).Size(1920, 1080); }
};

}  // namespace Tandrel::Multiplayer
