#include "teamplay/zone/RoomUI.h"

#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/PlayButton.h"
#include "app-frame/scenery/PressedBySlides.h"
#include "app-frame/scenery/Puffin.h"
#include "app-frame/scenery/Sea.h"

namespace Tandrel::Multiplayer {

// A room counts as full with seven, but takes an eighth who was on the way.
static constexpr int usualSeats = 7, seats = 8;

/// The rail rises towards both ends of the boat.
static Vec2 OnRail(int seat) { return {-600 + 172.f * seat, 16.f * (std::abs(seat - 3) - 3)}; }

UserInfoDisplay::UserInfoDisplay(int seat) : _image(Fill().Add<Image>()) {
  _image->Attach<Moving>(Moving::Way{.turn = 4, .seconds = .8f + .17f * seat, .delay = .1f * seat});
}

void UserInfoDisplay::sprite(const std::string& picture) {
  const PictureRef next = picture.empty() ? nullptr : FindPicture(picture);
  if (next == _image->picture()) return;
  _image->picture(next);
  const auto drop = [this](float t) { _image->object().anchoredPosition({0, 260 * (1 - t)}); };
  if (!isActiveAndEnabled()) return;
  Animate({.seconds = .7f,
           .ease = EaseType::EaseOutBounce,
           .step = drop,
           .aspect = Aspect::Place,
           .isPrompt = true,
           .onCutOff = [=] { drop(1); }});
}

Ref<UserInfoDisplay> UserList::AddView(int index) {
  return At(Centre, OnRail(index) + Vec2{0, -50}).Size(168, 176).Add<UserInfoDisplay>(index);
}

void UserList::AddPlates(SceneObject& hullSide) {
  Surface surface = Theme::plate;
  surface.padding = {10, 4};
  for (int seat = 0; seat < seats; ++seat) {
    const Spot spot = hullSide.At(Centre, OnRail(seat) + Vec2{0, -260});
    const auto lifebuoy = spot.Add<Image>("lifebuoy", 104);
    lifebuoy->Attach<Moving>(Moving::Way{.turn = 5, .seconds = 1.5f + .1f * seat});
    const auto plate = spot.Add<Row>(surface);
    const TextStyle style{.size = 36, .bold = true, .color = Theme::ink};
    _plates.push_back({lifebuoy, plate, plate->Size(140, 52).Add<NameLabel>("", style)});
  }
}

void UserList::OnListSet() {
  for (size_t seat = 0; seat < _plates.size(); ++seat) {
    const bool isTaken = seat < items().size();
    _plates[seat].lifebuoy->SetActive(!isTaken && seat < usualSeats);
    _plates[seat].plate->SetActive(isTaken);
    if (isTaken) _plates[seat].name->Show(items()[seat].name);
  }
}

ActivitySelection::ActivitySelection() : sail(At(Centre).Add<Sail>(500, white)) {
  _image = sail->At(Centre, {0, 34}).Size(240, 240).Add<Image>();
  _question = sail->At(Centre).Add<Label>("?", TextStyle{.size = 260, .bold = true, .color = Theme::rope});
  _text = sail->At(Bottom, {0, 76}).Add<Label>("", TextStyle{.size = 42, .bold = true, .color = Theme::ink});
}

void ActivitySelection::mode(Mode value) { interactable(value == Mode::Interactable); }

void ActivitySelection::Set(const ActivityInfo* activity) {
  _image->picture(activity ? FindPicture(activity->thumbnail) : nullptr);
  _text->text(activity ? activity->displayName : "");
  _question->SetActive(!activity);
}

RoomBootstrapper::RoomBootstrapper(SceneObject& deck) {
  const auto addWheel = [](const Spot& spot) {
    const auto wheel = spot.Add("Wheel");
    wheel->Fill().Add<Image>("ships-wheel")->Attach<Moving>(Moving::Way{.turn = 11, .seconds = 2.6f});
    return wheel;
  };
  _startButton = addWheel(At(Centre, {752, -262}).Size(330, 340));
  _startButton->name("Start");
  AddPlaySign(*_startButton, 160);
  _startButton->GetBelow<PlayButton>()->isPointedOut = false;  // the captain may be waiting for friends
  _startButton->Attach<Button>()->onClicked += {this, [this] { onStartButtonClicked(); }};
  _startButton->Attach<PressedBySlides>();

  const auto puffin = deck.At(Centre, {620, -14}).Add<Puffin>(430);
  puffin->SetAnimation("steer", true);
  _puffin = puffin->object();
  _waiting = Fill().Add("Waiting");
  addWheel(_waiting->At(Centre, {620, -110}).Size(218, 224));
  _statusText = _waiting->At(Centre, {630, 300}).Add<Label>("", Theme::sign);
}

void RoomBootstrapper::mode(Mode value) {
  _startButton->SetActive(value == Mode::StartButton);
  for (const Ref<SceneObject>& part : {_puffin, _waiting}) part->SetActive(value == Mode::RoomStatus);
}

RoomUI::RoomUI() : BayScreen(20) {
  bay->At(Centre, {640, 96}).Add<Image>("island", 190);
  Scenery::Sunbeams(*bay);
  Scenery::Waves(*bay, -250);
  constexpr Moving::Way rocking{.move = {0, 6}, .turn = .5f, .seconds = 2.7f};
  const auto boat = Sheet().Add("Boat");
  boat->Attach<Moving>(rocking);
  boat->At(Centre, {-40, 150}).Size(40, 860).Add<Panel>(Theme::wood);
  activitySelection = boat->Named("Game").At(Centre, {-40, 268}).Size(680, 500).Add<ActivitySelection>();

  const auto pole = boat->At(Centre, {-742, 4}).Size(14, 320).Add<Panel>(Theme::wood);
  _flag = pole->At(Centre, {74, 96}).Add<Image>("letter-flag", 120);
  _flag->Attach<Moving>(Moving::Way{.turn = 3, .seconds = 1.2f});
  const auto disc = _flag->At(Centre, {-8, 0})
                        .Size(88, 88)
                        .Add<Panel>(Surface{.top = Theme::paper, .bottom = Theme::linen, .radius = 999});
  _emblem = disc->Fill(10).Add<Image>();

  const auto deck = boat->Fill().Add("Deck");
  userList = boat->Fill().Add<UserList>();
  _hull = boat->At(Centre, {-20, -290}).Add<Hull>(430, white);
  userList->AddPlates(*boat);
  roomBootstrapper = boat->Fill().Add<RoomBootstrapper>(*deck);
  Scenery::Waves(*bay, -420);
  Scenery::Waves(*bay, -590, Scenery::nearer);
  Resetup();
}

void RoomUI::Paint(const RoomImage& image) {
  for (const Ref<Image>& part : {_flag, _hull, activitySelection->sail->stripes}) part->color = image.color;
  _emblem->picture(image.name);
}

void RoomUI::Resetup() {
  navigationBar->SetTitle("", "");
  userList->Set({});
  activitySelection->Set(nullptr);
  roomBootstrapper->mode(RoomBootstrapper::Mode::RoomStatus);
  roomBootstrapper->status("");
}

}  // namespace Tandrel::Multiplayer
