#include "app-frame/scenery/Ship.h"

#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Rope.h"

namespace Tandrel {

Room::Room(const std::string& interior) {
  rect().size = {474, 310};
  const auto frame = Fill().Add("Frame");
  _grey = frame->Attach<GreyscaleGroup>();
  Surface brass = Theme::brass;
  brass.radius = 74;
  frame->Fill().Add<Panel>(brass);
  const auto view = frame->Fill(15).Add("View");
  view->Attach<Mask>(60);
  view->Fill().Add<Image>(interior)->covers = true;
  _padlock = object().At(Bottom, {0, -34}).Add<Image>("locked", 124)->object();
  _padlock->SetActive(false);
  _view = view;
}

void Room::isLocked(bool value) {
  _grey->amount = value ? .9f : 0;
  _padlock->SetActive(value);
}

Ship::Ship(const std::vector<std::string>& letters) {
  rect().size = {1920, 1080};
  At(Centre, {0, 300}).Add<Image>("ship-mast", 840);
  At(Centre, {0, 250}).Add<Image>("sail", 580)->Attach<Moving>(Moving::Way{.swell = .012f, .seconds = 2.4f});
  _rigging = Fill().Add("Rigging");
  HangLetters(letters);
  At(Centre, {0, 210})
      .Size(330, 420)
      .Add<Panel>(Surface{.radius = 160, .shadow = Theme::shadow, .shadowBlur = 70, .shadowDrop = 24});
  puffin = At(Centre, {0, 224}).Add<Puffin>(560);
  puffin->SetAnimation("steer", true);
  At(Centre, {5, -210}).Add<Image>("ship-hull", 700);
  At(Centre, {-560, 42}).Add<Image>("parrot", 150)->object().localScale({-1, 1, 1});
  FurnishRooms();
  At(Centre, {0, 22})
      .Size(250, 250)
      .Add<Panel>(Surface{.radius = 999, .shadow = Theme::shadow, .shadowBlur = 40, .shadowDrop = 22});
  _wheel = At(Centre, {0, 30}).Size(350, 350).Add("Wheel");
  _wheel->At(Centre).Add<Image>("ships-wheel", 350)->Attach<Moving>(Moving::Way{.turn = 11, .seconds = 2.6f});
}

void Ship::HangLetters(const std::vector<std::string>& letters) {
  for (const auto& old : _rigging->children()) old->Destroy();
  const size_t left = std::min<size_t>(letters.size(), 5);
  // From the tips of the rail to those of the yard; at the rail the hull would hide a pennant.
  HangBunting(*_rigging, {-850, 26}, {-392, 520}, 40, {letters.begin(), letters.begin() + left}, 5, .25f, 1);
  HangBunting(*_rigging, {392, 520}, {876, 96}, 40, {letters.begin() + left, letters.end()}, 5, 0, .78f);
}

/// The sailor in a porthole ducks out of sight and comes up again.
static void Duck(Component& window, const Ref<SceneObject>& sailor) {
  window.Animate({.seconds = .9f, .step = [=](float share) {
                    const float depth = share < .25f  ? share * 4
                                        : share < .6f ? 1
                                                      : Eased(EaseType::EaseInBack, (1 - share) / .4f);
                    sailor->anchoredPosition({0, -140 * depth});
                  }});
}

void Ship::SetSail() {
  puffin->Cheer();
  Animate({.seconds = 1.3f, .ease = EaseType::EaseOutCubic, .step = [this](float share) {
             _wheel->localAngles({0, 0, -720 * share});
           }});
}

void Ship::FurnishRooms() {
  library = Named("Library").At(Centre, {-524, -258}).Add<Room>("room-library");
  friends = Named("Friends").At(Centre, {524, -258}).Add<Room>("room-friends");
  _owl = library->At(Centre, {76, 0}).Add<SkeletonAnimation>("owl", 164);
  _book = library->At(Centre, {76, -50}).Add<Image>("open-book", 76)->object();
  _sleep = library->At(Centre, {150, 84}).Add<Image>("zzz", 62)->object();
  _sleep->Attach<Moving>(Moving::Way{.move = {6, 8}, .turn = 5, .seconds = 1.8f});
  isLibraryLocked(false);
  const auto guest = [&](const char* picture, Vec2 place, float height, const Moving::Way& way) {
    friends->At(Centre, place).Add<Image>(picture, height)->Attach<Moving>(way);
  };
  guest("rabbit", {-112, -70}, 136, {.move = {0, 9}, .seconds = .34f});
  guest("dog", {112, -76}, 126, {.turn = 4, .seconds = .34f});
  guest("drum", {0, -92}, 88, {.swell = .05f, .seconds = .17f});
  for (const char* face : {"fox", "bear", "panda"}) {
    const float place = float(portholes.size());
    portholes.push_back(At(Centre, {(place - 1) * 184, -262}).Add<RoundWindow>(150.f));
    const auto sailor = portholes.back()->Fill().Add("Sailor");
    sailor->At(Centre, {0, -10})
        .Add<Image>(face, 104)
        ->Attach<Moving>(Moving::Way{.move = {0, 7}, .turn = 3, .seconds = 1.9f, .delay = place * .6f});
    const auto button = portholes.back()->Attach<Button>();
    button->onClicked += {button, [=] { Duck(*button, sailor); }};
  }
}

void Ship::isLibraryLocked(bool value) {
  library->isLocked(value);
  _book->SetActive(!value);
  _sleep->SetActive(value);
  _owl->SetAnimation(value ? "sleep" : "listen", true);
}

}  // namespace Tandrel
