#include "lessons/narrative/StoryPlaces.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Rope.h"
#include "app-frame/scenery/Sea.h"
#include "app-frame/scenery/Stage.h"
#include "engine/core/App.h"
#include "engine/drawing/DrawnArea.h"
#include "engine/drawing/Particles.h"
#include "lessons/flow/LessonAssessor.h"
#include "lessons/flow/Voyage.h"

namespace Tandrel::Lessons {

namespace {

std::vector<std::string> LettersFound(size_t pennantCount) {
  const Curriculum* curriculum = lessonAssessor->curriculum();
  if (!curriculum) return {};
  return LettersFoundBefore(*curriculum, lessonAssessor->currentLessonStamp(), pennantCount);
}

/// Painted scenery that hangs on strings and rolls on boards, as in any good theatre.
void AddPaintedSea(Component& canvas) {
  canvas.Fill().Add<Panel>(Surface{.top = 0x8FD6F2_rgb, .bottom = 0xFFF0D2_rgb});
  const auto hang = [&](const char* picture, Vec2 place, float height, float seconds) {
    const auto string = canvas.At(Centre, {place.x, 840}).Size(2, 2).Add("String");
    const float length = 840 - place.y;
    for (const float side : {-height * .35f, height * .35f}) {
      string->At(Centre, {side, -length / 2})
          .Size(4, length)
          .Add<Panel>(Surface{.top = Theme::rope, .bottom = Theme::rope});
    }
    string->At(Centre, {0, -length}).Add<Image>(picture, height);
    string->Attach<Moving>(Moving::Way{.turn = 1, .seconds = seconds});
  };
  hang("card-sun", {640, 280}, 170, 2.9f);
  const float crests[] = {-60, -130, -200};
  const Color tints[] = {0xFFFFFF_rgb, 0xE6F2F4_rgb, 0xCFE4E8_rgb};
  for (int i = 0; i < 3; ++i) Scenery::Waves(canvas, crests[i], tints[i]);
}

/// Adds the land of the level's story on the horizon. Levels beyond the last land have only the sea.
void AddLand(SceneObject& water, const LessonStamp& at) {
  struct Sight {
    const char* picture;
    Vec2 foot;
    float height;
    int firstLesson = 0;  ///< It comes into sight when the story speaks of it.
  };
  const std::vector<Sight> lands[] = {
      {{"harbour-town", {500, 90}, 200}},
      {{"palm-tree", {340, 130}, 130}, {"island", {500, 84}, 170}, {"crab", {520, 84}, 80}},
      {{"far-island", {480, 84}, 250},
       {"snow-capped-mountain", {830, 84}, 100, 4},
       {"ice", {910, 82}, 34, 4}},
      {{"ice-floes", {0, -47}, 150},
       {"snow-capped-mountain", {360, 84}, 170},
       {"snow-capped-mountain", {560, 80}, 250},
       {"ice", {740, 66}, 70}},
      {{"mountain", {500, 80}, 270}, {"bat", {320, 220}, 70}, {"bat", {690, 190}, 54}},
      {{"castle", {440, 262}, 90, 5},
       {"cloud", {410, 236}, 50, 5},
       {"cloud", {476, 238}, 44, 5},
       {"rock", {250, 84}, 220},
       {"rock", {660, 84}, 280}},
      {{"castle", {500, 170}, 170},
       {"cloud", {450, 120}, 90},
       {"cloud", {570, 124}, 80},
       {"sound-a4", {720, 150}, 150, 11}}};  // the wind
  if (size_t(at.level) >= std::size(lands)) return;
  for (const auto& [picture, foot, height, firstLesson] : lands[at.level]) {
    if (at.lesson >= firstLesson) water.At(Centre, foot + Vec2{0, height * .42f}).Add<Image>(picture, height);
  }
  // The story finds the lighthouse dark, and brings its lamp back.
  constexpr Color unlit = 0x43506B_rgb;
  if (at.level == 2 && at.lesson == 0)
    water.At(Centre, {548, 263}).Size(40, 30).Add<Panel>(Surface{.top = unlit, .bottom = unlit});
}

/// Has the picture leap out of the water behind the rail, where the captain doesn't hide it, and dive again.
void Leap(SceneObject& water, const char* picture, float height) {
  const float from = Random::Range(300.f, 900.f);
  const auto swimmer = water.At(Centre).Add<Image>(picture, height);
  const auto step = [=](float share) {
    swimmer->object().anchoredPosition({from - 380 * share, -130 + 210 * std::sin(share * pi)});
    swimmer->object().localAngles({0, 0, -40 + 80 * share});
    swimmer->color.a = Clamp01(6 * std::min(share, 1 - share));
  };
  swimmer->Animate(
      {.seconds = 1.9f, .step = step, .onComplete = [=] { swimmer->object().Destroy(); }, .isPrompt = true});
}

/// Has the picture cross the view from right to left.
void Pass(SceneObject& water, const char* picture, float height, float y, float seconds) {
  const auto traveller = water.At(Centre).Add<Image>(picture, height);
  const auto step = [=](float share) {
    traveller->object().anchoredPosition({1300 - 2600 * share, y + 7 * std::sin(share * seconds * 2)});
  };
  traveller->Animate({.seconds = seconds,
                      .step = step,
                      .onComplete = [=] { traveller->object().Destroy(); },
                      .isPrompt = true});
}

}  // namespace

Shipmate::Shipmate(const std::string& picture, float height, bool looksRight) {
  rect().size = {height, height};
  const float feet = DrawnArea(*FindPicture(picture)).min.y * height;
  At(Bottom, {0, feet - height * .1f}).Add<Image>("soft-shadow", height * .2f);
  _body = At(Bottom).Size(2, 2).Add("Body");
  const auto image = _body->At(Centre, {0, height / 2}).Add<Image>(picture, height);
  if (looksRight) image->object().localScale({-1, 1, 1});
  _body->Attach<Moving>(Moving::Way{.turn = 2.5f, .seconds = height / 110});
  _bubble = At(Top, {height * .4f, 100}).Add<Image>("speech-balloon", 110)->object();
  _bubble->SetActive(false);
}

void Shipmate::Talk() {
  Rest();
  _bubble->SetActive(true);
  const auto step = [this](float share) { _body->localScale({1 - .05f * share, 1 + .1f * share, 1}); };
  _talking = Animate({.seconds = .17f, .step = step, .repeats = -1, .pingPong = true});
}

void Shipmate::Rest() {
  App::Current().tweens.Cancel(_talking);
  _body->localScale(1);
  _bubble->SetActive(false);
}

void Shipmate::Hop() {
  const auto step = [this](float share) { _body->anchoredPosition({0, 70 * std::sin(share * pi)}); };
  Animate({.seconds = .4f, .step = step, .aspect = Aspect::Place});
}

void Shipmate::OnClick() {
  AudioChannel::Play(FindEffect("pop"));
  Hop();
}

void StoryPlace::AddPuffin(Vec2 foot) {
  floor->At(Centre, foot).Add<Image>("soft-shadow", 76);
  _puffin = floor->At(Centre, foot + Vec2{0, 252}).Add<Puffin>(520);
}

void StoryPlace::Talk(Narrative::Content::Voice voice) {
  const size_t shipmate = size_t(voice) - 1;
  if (shipmate < _shipmates.size()) {
    _shipmates[shipmate]->Talk();
  } else {
    _puffin->Talk();
  }
}

void StoryPlace::Rest() {
  _puffin->Rest();
  for (const Ref<Shipmate>& shipmate : _shipmates) shipmate->Rest();
}

void StoryPlace::Cheer() {
  _puffin->Cheer();
  for (const Ref<Shipmate>& shipmate : _shipmates) shipmate->Hop();
  const auto confetti = At(Centre).Add<Particles>(ParticleStyles::confetti);
  confetti->order = 1;
  confetti->Play();
}

Deck::Deck() {
  const LessonStamp at = lessonAssessor->currentLessonStamp();
  const Surface lights[] = {{},
                            {.top = Theme::sun.Alpha(0), .bottom = Theme::sun.Alpha(.45f)},
                            {.top = Color{.6f, .55f, .94f, .5f}, .bottom = Color{1, .6f, .6f, .45f}}};
  Scenery::OpenSea(*this, 90);
  At(Centre, {0, 460}).Size(3400, 740).Add<Panel>(lights[size_t(at.lesson) % std::size(lights)]);
  _water = At(Centre).Size(1920, 1080).Add("Water");
  AddLand(*_water, at);
  Scenery::Waves(*this, -70);
  At(Centre, {0, -400}).Add<Image>("deck-rail", 700);

  floor = At(Centre).Size(1920, 1080).Add("Floor");
  floor->At(Centre, {-690, -448}).Add<Image>("soft-shadow", 84);
  floor->At(Centre, {-690, -330}).Add<Image>("barrel", 250);
  AddPuffin({-190, -430});
  _shipmates = {floor->At(Centre, {-690, -130}).Add<Shipmate>("parrot", 230, true),
                floor->At(Centre, {130, -400}).Add<Shipmate>("crab", 170),
                floor->At(Centre, {390, -270}).Add<Shipmate>("seal", 270)};

  constexpr size_t pennantCount = 15;
  SceneObject& rigging = *At(Top).Size(1920, 1080).Add("Rigging");
  HangBunting(rigging, {-760, 545}, {900, 545}, 120, LettersFound(pennantCount), pennantCount);
  Scenery::Sunbeams(*this);
}

Routine Deck::SendVisitors() {
  const std::function<void()> visitors[] = {[this] { Leap(*_water, "dolphin", 170); },
                                            [this] { Pass(*_water, "spouting-whale", 150, -25, 26); },
                                            [this] { Leap(*_water, "tropical-fish", 100); },
                                            [this] { Pass(*_water, "gull", 50, 270, 12); },
                                            [this] { Pass(*_water, "sailboat", 120, 110, 40); },
                                            [this] { Leap(*_water, "blowfish", 110); },
                                            [this] { Leap(*_water, "turtle", 100); }};
  for (size_t next = Random::Range(0, int(std::size(visitors)));; ++next) {
    co_await Seconds(1);
    visitors[next % std::size(visitors)]();
    co_await Seconds(Random::Range(4.f, 7.f));
  }
}

Theatre::Theatre() {
  AddPaintedSea(*this);
  _bunting = At(Top).Size(1920, 1080).Add("Bunting");
  const Stage stage(*this, 1);
  floor = stage.AddFloor();
  floor->At(Centre, {limelight.x - 20, 260}).Add<Image>("spotlight", 1500, white.Alpha(.45f))->isLight = true;
  AddPuffin({-450, -352});
  _shipmates = {floor->At(Centre, {-790, -310}).Add<Shipmate>("parrot", 190, true),
                floor->At(Centre, {-620, -410}).Add<Shipmate>("crab", 140),
                floor->At(Centre, {-220, -390}).Add<Shipmate>("seal", 170)};
}

void Theatre::HangPennants(const std::string& newLetter) {
  constexpr int pennantCount = 6;
  std::vector<std::string> letters = LettersFound(pennantCount - !newLetter.empty());
  std::erase(letters, newLetter);
  if (!newLetter.empty()) letters.push_back(newLetter);
  const auto pennants =  // the line comes down from behind the curtain's fringe
      HangBunting(*_bunting, {-900, 475}, {60, 475}, 185, letters, pennantCount, .18f, .84f);
  if (newLetter.empty()) return;
  _newPennant = pennants[letters.size() - 1];
  _newPennant->localScale(0);
}

void Theatre::HoistPennant() {
  const Ref<SceneObject> pennant = std::exchange(_newPennant, nullptr);
  if (!pennant) return;
  pennant->SetLast();
  constexpr Vec2 start{-110, 240};
  const auto fly = [=, hook = pennant->anchoredPosition()](float share) {
    pennant->anchoredPosition(Blend(start, hook, share * share * share));
    pennant->localScale(share + 1.6f * std::sin(share * pi));
  };
  const auto sparkle = [=] {
    AudioChannel::Play(FindEffect("star"));
    pennant->At(Centre, {0, -50}).Add<Particles>(ParticleStyles::sparkle)->Play();
  };
  Animate({.seconds = 1.4f, .ease = EaseType::EaseOutSine, .step = fly, .onComplete = sparkle});
}

}  // namespace Tandrel::Lessons
