#include "teamplay/zone/DashboardUI.h"

#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Sea.h"
#include "engine/input/Keyboard.h"

namespace Tandrel::Multiplayer {

static constexpr Vec2 boatSize{560, 640};

RoomButton::RoomButton(const RoomImage& image, const Spot& onQuay)
    : _course(At(Centre).Size(boatSize.x, boatSize.y).Add("Course")) {
  const auto boat = _course->At(Centre).Size(boatSize.x, boatSize.y).Add("Boat");
  boat->Attach<Moving>(Moving::Way{.move = {0, 5}, .turn = 1.4f, .seconds = 2.f + image.color.r});
  boat->At(Centre, {0, 30}).Size(24, 520).Add<Panel>(Theme::wood);
  boat->At(Centre, {0, 130}).Add<Sail>(350, image.color)->At(Centre, {0, -8}).Add<Image>(image.name, 190);
  const struct {
    const char* picture;
    Vec2 place;
    float height;
  } mates[] = {{"rabbit-face", {-134, -64}, 150},
               {"bear", {134, -84}, 124},
               {"frog", {0, -98}, 116},
               {"fox", {-218, -74}, 108},
               {"panda", {220, -74}, 104}};
  for (const auto& mate : mates) {
    _crew.push_back(boat->At(Centre, mate.place).Add<Image>(mate.picture, mate.height));
    _crew.back()->Attach<Moving>(
        Moving::Way{.move = {0, 9}, .turn = 6, .seconds = .6f + .13f * _crew.size()});
  }
  boat->At(Centre, {0, -190}).Add<Hull>(150, image.color);
  _wake = boat->Fill().Add("Wake");
  for (int i = 0; i < 4; ++i) {
    _wake->At(Centre, {270 + 90.f * i, -258 - 18.f * (i % 2)})
        .Size(150 - 24.f * i, 13)
        .Add<Panel>(Surface{.top = white.Alpha(.9f - .2f * i), .radius = 9});
  }

  const auto sign = onQuay.Add<Row>(Theme::plate);
  sign->Add<Image>(image.name, 60);
  _text = sign->Add<Label>("", Theme::heading);
  _sign = sign->Attach<GreyscaleGroup>();
  sign->Attach<Button>()->onClicked += {this, &Button::Click};
}

void RoomButton::status(ActivityRoomStatus value) {
  using enum ActivityRoomStatus;
  if (value > Full) return Log::Warning("A room has an unknown status");
  const bool isAway = value == Running, wasAway = std::exchange(_status, value) == Running;
  interactable(value == Idle || value == Open);
  _sign->amount = interactable() ? 0 : 1;
  _text->color.a = interactable() ? 1 : .45f;
  const size_t aboard = value == Idle ? 0 : value == Full ? _crew.size() : 2;
  for (size_t i = 0; i < _crew.size(); ++i) _crew[i]->SetActive(i < aboard);
  _wake->SetActive(isAway);
  if (isAway == wasAway) return;
  Animate({.seconds = 1.2f,
           .ease = EaseType::EaseInOutSine,
           .step = [=, this, from = _away](float t) { SailTo(Blend(from, float(isAway), t)); },
           .aspect = Aspect::Place,
           .onCutOff = [=, this] { SailTo(isAway); }});
}

void RoomButton::SailTo(float share) {
  _away = share;
  _course->anchoredPosition(Vec2{-40, 196} * share);
  _course->localScale(Blend(1.f, .36f, share));
}

void RoomButton::OnFrame() {
  constexpr int statuses = int(ActivityRoomStatus::Full) + 1;
  if (Keyboard::Current().wentDown(Key('a'))) status(ActivityRoomStatus((int(_status) + 1) % statuses));
}

Ref<RoomButton> RoomList::AddView(int index) {
  const float x = (index - (items().size() - 1) / 2.f) * 600;
  const auto button = At(Centre, {x, -44})
                          .Size(boatSize.x, boatSize.y)
                          .Add<RoomButton>(items()[index].image, quay->At(Centre, {x, 160}));
  button->onClicked += {this, [=, this] { onClick(items()[index]); }};
  return button;
}

void RoomList::OnItemSet(RoomButton& button, const Item& item) {
  button.id = item.id;
  button.object().name(item.displayName);
  button.text(item.displayName);
  button.status(item.status);
}

DashboardUI::DashboardUI() : BayScreen(110) {
  bay->At(Centre, {-10, 172}).Add<Image>("far-island", 150);
  Scenery::Sunbeams(*bay);
  roomList = Sheet().Add<RoomList>();
  Scenery::Waves(*bay, -276);
  roomList->quay = bay->At(Centre, {0, -540}).Size(1920, 460).Add("Quay");
  roomList->quay->At(Centre).Add<Image>("pier", 460);
}

}  // namespace Tandrel::Multiplayer
