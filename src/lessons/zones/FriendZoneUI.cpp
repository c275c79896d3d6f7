#include "lessons/zones/FriendZoneUI.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/audio/SayAgain.h"
#include "app-frame/mornel/ImageButton.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/PlayButton.h"
#include "app-frame/scenery/Porthole.h"
#include "app-frame/scenery/PressedBySlides.h"
#include "app-frame/scenery/Puffin.h"
#include "app-frame/scenery/Signpost.h"
#include "app-frame/scenery/Ways.h"
#include "engine/core/App.h"
#include "foundation/movement/Gestures.h"
#include "lessons/flow/LessonAssessor.h"

namespace Tandrel::FriendZones {

namespace {

constexpr Color night{.34f, .38f, .66f, 1};
constexpr Vec2 cardSize{280, 320};
constexpr int gamesInARow = 5;
constexpr Vec2 sides[] = {{-690, -250}, {-340, -200}, {340, -200}, {690, -250}};

/// A child who comes back from a game finds the row that they left.
struct PageOfFriends {
  int page = 0;
};

struct Friend {
  const char* picture;
  float height, seat;  ///< The picture's height, and how far it is sunk behind its card.
};
constexpr Friend friends[] = {{"rabbit", 214, 40}, {"dog", 200, 46},      {"cat", 206, 52},
                              {"monkey", 208, 52}, {"chipmunk", 190, 40}, {"hedgehog", 180, 44}};

void Invite(Component& cabin, const std::string& audioKey) {
  const auto say = [=] { AudioChannel::Play(FindVoice(audioKey)); };
  cabin.After(.3f, [=, &cabin] { cabin.StartRoutine(SayWhileShown(say)); });
}

void AddCabin(Component& canvas, float timeLeft) {
  const auto walls = canvas.Fill().Add("Walls");
  walls->Fill().Add<Panel>(Surface{.top = 0xFFE9BF_rgb, .bottom = 0xE9B278_rgb});
  walls->At(Centre, {0, 0}).Add<Image>("friends-cabin", 1500);
  const bool isNight = timeLeft <= 0;
  if (isNight) walls->Attach<TintGroup>(night);
  canvas.At(Top).Add<Image>("string-lights", 200);
  const auto window = canvas.At(Centre, {0, 272}).Add<RoundWindow>(440.f);
  window->At(Centre, {0, 0}).Add<Image>(isNight ? "night-view" : "evening-view", 440);
  if (isNight) {
    window->At(Centre, {30, 50}).Add<Image>("moon", 380);
  } else {
    window->At(Centre, {-10, -90 + 190 * timeLeft}).Add<Image>("card-sun", 130);
  }
  window->At(Centre, {0, -150})
      .Add<Image>("swell-far", 150, isNight ? night : white)
      ->Attach<Moving>(Moving::Way{.move = {60, 4}, .seconds = 3.5f});
}

}  // namespace

GameListUI::GameListUI(std::span<const GameInfo> games, std::span<const GameInfo> gamesForTwo,
                       float shareUsed)
    : _games(games), _gamesForTwo(gamesForTwo) {
  AddCabin(*this, 1 - shareUsed);
  _floor = At(Centre, {0, -250}).Size(2, 2).Add("Floor");
  _wall = At(Centre, {0, 180}).Size(2, 2).Add("Wall");
  TurnPage(0);
  for (const int side : {-1, 1})
    AddSignpost(At(Centre, {side * 856.f, -330}), side)->onClicked += {this, [=, this] { TurnPage(side); }};
  Invite(*this, "zones.friends.1");
}

// The rows go round, so neither button ever leads nowhere.
void GameListUI::TurnPage(int pages) {
  const int count = (int(_games.size()) + gamesInARow - 1) / gamesInARow;
  int& page = RunState<PageOfFriends>().page;
  page = (page + pages + count) % count;
  if (_row) _row->Destroy();
  for (const auto& card : _wall->children()) card->Destroy();
  ShowRow(_games.size() * page / count, _games.size() * (page + 1) / count);
  ShowWall(_gamesForTwo.size() * page / count, _gamesForTwo.size() * (page + 1) / count);
  if (pages == 0) return;
  AudioChannel::Play(FindEffect("slide"));
  for (const auto& invitation : _row->children()) Gestures::PopUp(*invitation, .35f, .6f);
}

void GameListUI::ShowRow(size_t first, size_t end) {
  const auto row = _floor->At(Centre).Add<Row>(24.f);
  _row = row->object();
  for (size_t i = first; i < end; ++i) {
    const Friend& host = friends[i % std::size(friends)];
    const auto place = row->Size(cardSize.x, cardSize.y + 160).Add("Invitation");
    place->At(Bottom, {0, cardSize.y - 8 - host.seat})
        .Add<Image>(host.picture, host.height)
        ->Attach<Moving>(
            Moving::Way{.move = {0, 10}, .turn = 3, .seconds = .9f, .delay = .23f * (i - first)});
    AddCard(place->At(Bottom), _games[i]);
  }
}

// The cards for two hang on both sides of the window, from the inside out.
void GameListUI::ShowWall(size_t first, size_t end) {
  for (size_t i = 0; first + i < end; ++i) {
    const GameInfo& game = _gamesForTwo[first + i];
    const float x = (i % 2 == 0 ? -1 : 1) * (440 + 280 * float(i / 2));
    const auto place = _wall->At(Centre, {x, 0}).Size(cardSize.x, cardSize.y).Add("For two");
    place->localScale(.86f);
    AddCard(place->At(Bottom), game);
    for (const auto& [player, side] : {std::pair("fox", -1.f), std::pair("bear", 1.f)}) {
      const auto face = place->At(Centre, {side * 64, 176}).Add<Image>(player, 116);
      face->takesTouch = false;
      face->Attach<Moving>(Moving::Way{.turn = side * 8, .seconds = 1.1f});
    }
  }
}

void GameListUI::AddCard(Spot spot, const GameInfo& game) {
  const auto card = spot.Size(cardSize.x, cardSize.y).Add("Card")->At(Centre).Add<Mornel::ImageButton>();
  card->object().localScale(.8f);
  card->Set({.mainLabel = game.name, .onPressed = {this, [=, this] { onChosen(game); }}});
  game.Show(card->mainImage);
}

UnavailableUI::UnavailableUI(UnavailabilityType type) {
  if (type == UnavailabilityType::NoLessonDone) {
    AddCabin(*this, 1);
    AddPresents();
    AddHelm("First a lesson, then we open the presents!", "zones.early.1");
  } else {
    AddCabin(*this, 0);
    AddBeds();
    AddHelm("Shh! After the next lesson they want to play again.", "zones.over.1");
  }
}

void UnavailableUI::AddPresents() {
  for (const int i : {1, 2, 0, 3}) {
    const Friend& one = friends[i];
    const auto place = At(Centre, sides[i]).Size(300, 290).Add<Button>();
    place->onClicked += [] { AudioChannel::Play(FindVoice("zones.early.1")); };
    place->At(Bottom, {0, -30}).Add<Image>("soft-shadow", 70);
    place->At(Bottom, {0, 210})
        .Add<Image>(one.picture, one.height)
        ->Attach<Moving>(Moving::Way{.move = {0, 8}, .turn = 3, .seconds = 1.1f, .delay = .2f * i});
    place->Fill().Add<Image>("present", 0, Theme::bright[6 - i]);
    place->Fill().Add<Image>("ribbon-bow");
  }
}

void UnavailableUI::AddBeds() {
  constexpr float depths[] = {96, 66, 84, 74};
  for (const int i : {1, 2, 0, 3}) {
    const auto bed = At(Centre, sides[i] + Vec2{0, -10}).Size(340, 210).Add("Bed");
    bed->At(Bottom, {0, -26}).Add<Image>("soft-shadow", 84);
    bed->At(Bottom, {0, depths[i]}).Add<Image>(friends[i].picture, 200);
    bed->At(Bottom, {0, 66})
        .Add<Image>("blanket", 150, Theme::bright[6 - i])
        ->Attach<Moving>(Moving::Way{.move = {0, 2}, .swell = .03f, .seconds = 2.1f + .2f * i});
    bed->At(Bottom).Add<Image>("basket", 205);
    bed->Attach<TintGroup>(Color{.58f, .58f, .84f, 1});
    At(Centre, sides[i] + Vec2{90, 225})
        .Add<Image>("zzz", 76)
        ->Attach<Moving>(Moving::Way{.move = {8, 12}, .turn = 6, .seconds = 1.9f + .2f * i});
  }
  At(Centre, {0, -170}).Add<Image>("glow", 1000, Theme::lamplight)->isLight = true;
}

void UnavailableUI::AddHelm(const std::string& reason, const std::string& audioKey) {
  At(Centre, {0, -380}).Add<Image>("soft-shadow", 96);
  At(Centre, {0, -110}).Add<Puffin>(540)->SetAnimation("steer", true);
  const auto helm = Named("Lessons").At(Centre, {0, -262}).Size(330, 340).Add<Button>();
  helm->Fill().Add<Image>("ships-wheel")->Attach<Moving>(Moving::Way{.turn = 11, .seconds = 2.6f});
  helm->onClicked += To("Lessons");
  helm->Attach<PressedBySlides>();
  const bool canSail = !Lessons::lessonAssessor->isShipResting();
  helm->enabled(canSail);
  if (canSail) AddPlaySign(helm->object(), 160);
  At(Bottom, {0, 20}).Add<Row>(Theme::plate)->Add<Label>(reason, Theme::body);
  Invite(*this, audioKey);
}

}  // namespace Tandrel::FriendZones
