#include "teamplay/zone/Boats.h"

#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Sea.h"
#include "teamplay/service/RoomService.h"

namespace Tandrel::Multiplayer {

const AssetOf<RoomImageDirectory> roomImages("Team Room Images", [](RoomImageDirectory& images) {
  images.list = {{"lion", Theme::bright[1]}, {"whale", Theme::bright[4]}, {"parrot", Theme::bright[2]}};
});

const RoomImage& CurrentRoomImage() {
  const auto& room = roomService().currentRoom();
  const RoomImage* image = room ? roomImages->Item(Split(room->name, "_").back()) : nullptr;
  return image ? *image : roomImages->Item(0);
}

Sail::Sail(float height, Color color)
    : Image("crew-sail", height), stripes(Fill().Add<Image>("crew-sail-stripes", 0, color)) {
  Attach<Moving>(Moving::Way{.swell = .015f, .seconds = 2.2f});
}

Hull::Hull(float height, Color color) : Image("crew-hull", height, color) { Fill().Add<Image>("crew-rail"); }

NavigationBar::NavigationBar() {
  Named("Back").At(TopLeft).Add<IconButton>("back")->onClicked += {this, [this] { onBackButtonClicked(); }};
  _title = At(TopRight).Add<Row>(Theme::plate);
  _titleImage = _title->Size(84, 84).Add<Image>();
  _titleText = _title->Size(220, 64).Add<NameLabel>("", Theme::heading);
  _title->SetActive(false);
}

void NavigationBar::SetTitle(const std::string& picture, const std::string& text) {
  _title->SetActive(!text.empty());
  _titleImage->picture(picture.empty() ? nullptr : FindPicture(picture));
  _titleText->Show(text);
}

BayScreen::BayScreen(float horizon) : bay(Add<Canvas>(Layer::Backdrop)) { Scenery::OpenSea(*bay, horizon); }

}  // namespace Tandrel::Multiplayer
