#include "teamplay/zone/ActivitySelectorUI.h"

#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Puffin.h"
#include "app-frame/scenery/Rope.h"
#include "app-frame/scenery/Sea.h"

namespace Tandrel::Multiplayer {

ActivityInfoDisplay::ActivityInfoDisplay(Color color) {
  for (const float side : {-150.f, 150.f}) At(Centre, {side, 249}).Size(8, 104).Add<Panel>(Theme::wood);
  _image = At(Centre, {0, 28}).Add<Sail>(380, color)->At(Centre, {0, 8}).Size(204, 204).Add<Image>();
  _text = At(Bottom).Add<Row>(Theme::plate)->Add<Label>("", Theme::heading);
}

void ActivityInfoDisplay::Show(const ActivityInfo& activity) {
  _image->picture(activity.thumbnail);
  _text->text(activity.displayName);
}

Ref<ActivityInfoDisplay> ActivityList::AddView(int index) {
  const float x = (index - (items().size() - 1) / 2.f) * 570;
  const Color color = Theme::bright[(1 + 5 * index) % Theme::bright.size()];
  const auto view = At(Centre, {x, 145}).Size(540, 470).Add<ActivityInfoDisplay>(color);
  view->Attach<Moving>(Moving::Way{.turn = .8f, .seconds = 2.2f + .3f * index});
  view->onClicked += {this, [=, this] { onSelect(items()[index]); }};
  return view;
}

ActivitySelectorUI::ActivitySelectorUI() : BayScreen(-90) {
  bay->At(Centre, {740, -20}).Add<Image>("island", 150);
  Scenery::Sunbeams(*bay);
  Scenery::Waves(*bay, -290);
  activityList = Sheet().Add<ActivityList>();
  activityList->At(Centre).Add<Rope>(9.f, Vec2{-1500, 470}, Vec2{1500, 470}, 34.f);

  const auto boat = Sheet().Add("Boat");
  boat->Attach<Moving>(Moving::Way{.move = {0, 6}, .turn = .5f, .seconds = 2.7f});
  boat->At(Centre, {520, -290}).Add<Puffin>(400);
  crew = boat->At(Centre, {-50, -262}).Size(1920, 1080).Add<UserList>();
  crew->object().localScale(.8f);
  hull = boat->At(Centre, {0, -520}).Add<Hull>(390, white);
  Scenery::Waves(*bay, -486, Scenery::nearer);
  navigationBar->onBackButtonClicked += [] { roomScreenKey->ShowScreen(); };
}

void ActivitySelectorUI::PopulateActivityList() {
  std::vector<ActivityList::Item> items;
  for (const ActivityInfo& activity : TandrelMultiplayer::activityDirectory()->list)
    items.push_back({int(items.size()), activity});
  activityList->Set(std::move(items));
}

}  // namespace Tandrel::Multiplayer
