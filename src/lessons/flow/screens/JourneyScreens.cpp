#include "lessons/flow/screens/JourneyScreens.h"

#include <ranges>

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/audio/SayAgain.h"
#include "app-frame/scenery/GrownUpsButton.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/PlayButton.h"
#include "app-frame/scenery/PressedBySlides.h"
#include "app-frame/scenery/Sea.h"
#include "app-frame/scenery/Ship.h"
#include "app-frame/scenery/Ways.h"
#include "app-frame/small-ui/CooldownUI.h"
#include "engine/data/Format.h"
#include "engine/drawing/Particles.h"
#include "engine/ui/CanvasGroup.h"
#include "lessons/flow/LessonAssessor.h"
#include "lessons/flow/Voyage.h"
#include "lessons/hub/ShipDashboardProfile.h"
#include "lessons/zones/SessionCoordinator.h"
#include "progress/SessionData.h"

namespace Tandrel::Lessons {

using ShipDashboard::ShipDashboardProfile;

namespace {

constexpr Color night{.30f, .36f, .66f, 1};
constexpr Vec2 mooring{-230, -62}, sunBelowSea{620, -330}, sunInSky{660, 250};

enum class Stop { Done, Next, Later };

/// The buoy of one lesson, with the letters that it introduces on its pole.
Ref<SceneObject> AddBuoy(SceneObject& sea, Vec2 foot, float height, Stop stop,
                         const std::vector<std::string>& letters = {}, Color color = white) {
  const auto buoy = sea.At(Centre, foot + Vec2{0, height * .42f}).Size(320, 612).Add("Buoy");
  buoy->localScale(height / 612);
  TextStyle ink = Theme::title;
  ink.color = white;
  float y = 262;
  for (const std::string& letter : letters | std::views::take(2)) {
    const auto flag = buoy->At(Centre, {84, y}).Add<Image>("letter-flag", 106, color);
    ink.size = Theme::title.size * 4 / (3 + letter.size());
    flag->At(Centre, {-10, 0}).Add<Label>(letter, ink);
    flag->Attach<Moving>(Moving::Way{.turn = 3, .seconds = 1.1f, .delay = y / 400});
    y -= 104;
  }
  buoy->Fill().Add<Image>("buoy");
  const auto face = buoy->At(Centre, {0, 26}).Size(190, 190).Add("Face");
  if (stop == Stop::Done) face->Named("Star").At(Centre).Add<Image>("star", 160);
  if (stop == Stop::Next) AddPlaySign(*face, 208);
  buoy->Attach<Moving>(
      Moving::Way{.move = {0, height * .012f}, .turn = 2.5f, .seconds = 1.9f + height * .001f});
  return buoy;
}

/// Dots of foam from one place to the next; the further away, the smaller.
void AddWay(SceneObject& sea, std::initializer_list<Vec3> places) {
  for (const Vec3& at : places) {
    sea.At(Centre, at.xy())
        .Size(at.z, at.z * .46f)
        .Add<Panel>(Surface{.top = white,
                            .bottom = 0xDDF4F0_rgb,
                            .radius = 99,
                            .shadow = Theme::shadow,
                            .shadowDrop = at.z * .12f});
  }
}

void AddIsland(SceneObject& sea, Vec2 place, float height) {
  const auto island = sea.At(Centre, place).Size(1200, 430).Add("Island");
  island->localScale(height / 430);
  const auto add = [&](const char* picture, Vec2 at, float size) {
    return island->At(Centre, at).Add<Image>(picture, size);
  };
  add("palm-tree", {-250, 130}, 260)->Attach<Moving>(Moving::Way{.turn = 2, .seconds = 2.9f});
  island->Fill().Add<Image>("island");
  add("hut", {90, -30}, 200);
  add("palm-tree", {250, 40}, 330)->Attach<Moving>(Moving::Way{.turn = 2, .seconds = 3.3f});
  add("palm-tree", {-390, -10}, 250)->Attach<Moving>(Moving::Way{.turn = -2, .seconds = 2.7f});
  add("crab", {196, -140}, 100)->Attach<Moving>(Moving::Way{.move = {34, 0}, .seconds = 1.5f});
}

/// The ship with the letters found before that step. It takes no touches.
Ref<Ship> AddShip(SceneObject& sea, Vec2 place, float scale, LessonStamp step) {
  const Curriculum* curriculum = lessonAssessor->curriculum();
  const auto berth = sea.At(Centre, place).Size(2, 2).Add("Berth");
  const auto ship = berth->At(Centre).Add<Ship>(curriculum ? LettersFoundBefore(*curriculum, step)
                                                           : std::vector<std::string>());
  ship->isLibraryLocked(ShipDashboardProfile::OfLearner().libraryAvailability ==
                        ShipDashboardProfile::ProgressLocked);
  ship->object().localScale(scale);
  ship->Attach<Moving>(Moving::Way{.move = {0, 5}, .turn = .8f, .seconds = 2.6f});
  ship->Attach<CanvasGroup>()->blocksRaycasts = false;
  return ship;
}

void AddNearWaves(Component& sheet) {
  Scenery::Waves(sheet, -436, Scenery::nearer);
  Scenery::Waves(sheet, -600, Scenery::nearest);
  Scenery::Sunbeams(sheet);
}

/// The way from the harbour to the island, with the ship before the buoy of the current lesson.
struct Journey {
  Ref<Ship> ship;
  Ref<SceneObject> buoy;

  Journey(Component& sheet, Stop stop) {
    const Curriculum& curriculum = *lessonAssessor->curriculum();
    const LessonStamp at = lessonAssessor->currentLessonStamp();
    const auto add = [&](SceneObject& water, int ahead, Vec2 foot, float height) -> Ref<SceneObject> {
      const int lesson = at.lesson + ahead;
      const bool isThere = lesson >= 0 && lesson < curriculum.GetLevel(at.level).lessonCount();
      if (ahead == 0 && !isThere) return AddBuoy(water, foot, height, stop);
      if (!isThere) return nullptr;
      if (ahead > 0) return AddBuoy(water, foot, height, Stop::Later);
      return AddBuoy(water, foot, height, ahead < 0 ? Stop::Done : stop,
                     LettersOfLesson(curriculum, {at.level, lesson}), Theme::bright[(4 + 2 * lesson) % 6]);
    };

    SceneObject& sea = *sheet.At(Centre).Size(1920, 1080).Add("Sea");
    sea.At(Centre, {-640, 214}).Add<Image>("harbour-town", 230);
    AddIsland(sea, {610, 236}, 330);
    AddWay(sea, {{-902, 16, 18},
                 {-908, -34, 22},
                 {-902, -88, 27},
                 {-884, -140, 32},
                 {520, -252, 50},
                 {566, -226, 45},
                 {716, -152, 38},
                 {756, -127, 35},
                 {794, -102, 32},
                 {784, -26, 27},
                 {757, -5, 24},
                 {731, 14, 21},
                 {652, 52, 18},
                 {618, 64, 16},
                 {586, 74, 14},
                 {556, 82, 13}});
    add(sea, -2, {-896, 66}, 150);
    add(sea, 3, {692, 44}, 116);
    add(sea, 2, {846, -56}, 168);
    add(sea, 1, {640, -178}, 236);
    ship = AddShip(sea, mooring, .47f, at);
    add(sea, -1, {-790, -200}, 330);
    Scenery::Waves(sheet, -262);

    SceneObject& front = *sheet.At(Centre).Size(1920, 1080).Add("Front");
    const auto dolphin = front.At(Centre, {60, -392}).Add<Image>("dolphin", 180);
    dolphin->object().localScale({-1, 1, 1});
    dolphin->Attach<Moving>(Moving::Way{.move = {40, 20}, .turn = -12, .seconds = 1.7f});
    buoy = add(front, 0, {390, -392}, 600);
    AddNearWaves(sheet);
  }
};

void Celebrate(Component& sheet) {
  AudioChannel::Play(FindEffect("win"));
  const auto confetti = sheet.At(Centre).Add<Particles>(ParticleStyles::confetti);
  confetti->order = 1;
  confetti->Play();
}

}  // namespace

// The fade is short, because nothing can be pressed while the screen fades in.
JourneyScreen::JourneyScreen() { show.flows.front().duration = .15f; }

void JourneyScreen::OnDoShow() {
  if (_sheet) _sheet->object().Destroy();
  SetActive(true);
  _sheet = Fill().Add<Visual>();
  Build(*_sheet);
}

void JourneyScreen::Say(const std::string& audioKey) { ship->puffin->Say(audioKey, "steer"); }

void LessonStartScreen::Build(Component& sheet) {
  const Journey journey(sheet, Stop::Next);
  ship = journey.ship;
  journey.buoy->name("Start");
  journey.buoy->Attach<Button>()->onClicked += {this, &LessonStartScreen::SetSail};
  journey.buoy->Attach<PressedBySlides>();
  AddHeader(sheet);

  const LessonState state = lessonAssessor->lessonState();
  const char* invitation = _isRepeating                               ? "lessons.again.1"
                           : state == LessonState::StartOfFirstLesson ? "lessons.first.1"
                           : state == LessonState::MiddleOfALesson    ? "lessons.unfinished.1"
                                                                      : "lessons.next.1";
  sheet.StartRoutine(SayWhileShown([=, this] { Say(invitation); }));
}

/// For adults: which lesson it is, and a way to go back, one lesson at a time.
void LessonStartScreen::AddHeader(Component& sheet) {
  const LessonStamp at = lessonAssessor->currentLessonStamp();
  const auto header = sheet.At(Top, {0, -Theme::margin}).Add<Row>(Theme::tightGap);
  const auto plate = header->Add<Row>(Theme::plate);
  const char* place = _isRepeating ? "Level {0}, lesson {1}: play now to stay here" : "Level {0}, lesson {1}";
  plate->Add<Label>(Format(place, at.level + 1, at.lesson + 1), Theme::caption);

  if (at == LessonStamp()) return;
  const char* offer = at.step > 0    ? "Grown-ups: hold to start it again"
                      : _isRepeating ? "Grown-ups: hold to go back one more"
                                     : "Grown-ups: hold to repeat the last one";
  header->Add<GrownUpsButton>(offer)->onHeld += {this, &LessonStartScreen::GoBack};
}

void LessonStartScreen::GoBack() {
  if (!canvasGroup()->interactable()) return;  // the child has set sail
  if (lessonAssessor->currentLessonStamp().step > 0) {
    lessonAssessor->OnRestartLesson();
  } else {
    lessonAssessor->OnRedoLastLesson();
  }
  _isRepeating = true;
  OnDoShow();
}

void LessonStartScreen::SetSail() {
  canvasGroup()->interactable(false);
  AudioChannel::StopAllTrackedAudioEvent();
  AudioChannel::Play(FindEffect("slide"));
  ship->SetSail();
  const Ref<SceneObject> berth = ship->object().parent();
  ship->Animate({.seconds = .5f, .ease = EaseType::EaseOutSine, .step = [=](float share) {
                   berth->anchoredPosition(mooring + Vec2{190, -20} * share);
                 }});
  onDone();
}

void LessonFeedbackScreen::Build(Component& sheet) {
  const Journey journey(sheet, Stop::Done);
  ship = journey.ship;
  const Ref<SceneObject> star = journey.buoy->Find("Face/Star");
  star->localScale(0);
  sheet.Animate({.seconds = .7f,
                 .step =
                     [=](float share) {
                       star->localScale(Eased(EaseType::EaseOutBack, share) + std::sin(share * pi));
                       star->localAngles({0, 0, 360 * (1 - share) * (1 - share)});
                     },
                 .delay = .3f});
  ship->puffin->Cheer();
  Celebrate(sheet);
  const bool isLevelNext =
      lessonAssessor->GetNextLessonActivity().stamp.level > lessonAssessor->currentLessonStamp().level;
  const char* praise = isLevelNext ? "lessons.level.1" : "lessons.done.1";
  sheet.After(1.2f, [=, this] { Say(praise); });

  const Vec2 corner{-2 * Theme::margin, 2 * Theme::margin};
  sheet.Named("Next").At(BottomRight, corner).Add<PlayButton>()->onClicked += {this, [this] { onDone(); }};
}

void LessonCooldownScreen::Build(Component& sheet) {
  _stars.clear();
  _ofTheNight.clear();
  _inTheDark.clear();

  const auto bay = sheet.Fill().Add<Visual>();
  _inTheDark.push_back(bay->Attach<TintGroup>(night));
  Scenery::OpenSea(*bay, -60);
  bay->At(Centre, {-700, 6}).Add<Image>("harbour-town", 200);
  _ofTheNight.push_back(sheet.At(Top).Add<Image>("night-sky", 620)->Attach<CanvasGroup>());

  const auto sky = sheet.At(Centre, {0, 440}).Size(3400, 1000).Add("Sky");
  sky->Attach<Mask>();
  _sun = sky->At(Centre, {0, -440})
             .Size(2, 2)
             .Add("Sunrise")
             ->At(Centre, sunBelowSea)
             .Add<SkeletonAnimation>("sun", 380)
             ->object();
  AddMoon(sheet);
  AddSleepers(sheet);
  const auto wake =
      sheet.At(Top, {0, -Theme::margin}).Add<GrownUpsButton>("Grown-ups: hold for a lesson now");
  wake->onHeld += {this, [=, this] {
                     wake->SetActive(false);
                     FastForward();
                   }};
  for (const float crest : {-374.f, -520.f})
    _inTheDark.push_back(Scenery::Waves(sheet, crest)->Attach<TintGroup>(night));

  // A closed friend zone sends the child to the lessons, so this screen must not send them back there.
  const bool areFriendsAwake = FriendZones::SessionCoordinator().isEligible();
  ship->friends->enabled(areFriendsAwake);
  if (areFriendsAwake) LightFriendsRoom();
  sheet.StartRoutine(SayWhileShown([=] {
    if (lessonAssessor->isShipResting())
      AudioChannel::Play(FindVoice(areFriendsAwake ? "lessons.rest.1" : "lessons.rest.2"));
  }));
  _cooldownUI->availability = lessonAssessor->availability();
  _cooldownUI->StartCooldown();
}

void LessonCooldownScreen::AddMoon(Component& sheet) {
  const auto moon = sheet.At(Centre, {660, 262}).Add<Image>("moon", 560);
  _ofTheNight.push_back(moon->Attach<CanvasGroup>());
  for (int i = 0; i < 12; ++i) {
    const float angle = pi / 2 - i * pi / 6;
    _stars.push_back(moon->At(Centre, {200 * std::cos(angle), 200 * std::sin(angle)}).Add<Image>("star", 64));
    _stars.back()->Attach<Moving>(Moving::Way{.turn = 8, .seconds = 1.4f + .1f * i});
  }
  _cooldownUI = moon->Attach<CooldownUI>();
  _cooldownUI->timerLabel = moon->At(Centre).Add<Label>("", Theme::heading);
  _cooldownUI->onTick += {this, &LessonCooldownScreen::LightStars};
  _cooldownUI->onCooldownEnded += {this, &LessonCooldownScreen::Dawn};
}

void LessonCooldownScreen::AddSleepers(Component& sheet) {
  ship = AddShip(sheet.object(), {-240, -20}, .8f, lessonAssessor->currentLessonStamp());
  ship->Get<CanvasGroup>()->blocksRaycasts = true;
  ship->puffin->SetAnimation("sleep", true);
  ship->library->enabled(false);
  _inTheDark.push_back(ship->Attach<TintGroup>(night));
  const auto snore = sheet.At(Centre, {-56, 332}).Add<Image>("zzz", 120);
  snore->Attach<Moving>(Moving::Way{.move = {10, 16}, .turn = 6, .seconds = 2.2f});
  _ofTheNight.push_back(snore->Attach<CanvasGroup>());
}

void LessonCooldownScreen::LightFriendsRoom() {
  ship->friends->onClicked += To("FriendZone");
  ship->friends->Attach<TintGroup>(white);
  const auto window = ship->friends->At(Centre, {0, 54})
                          .Size(97, 97)
                          .Add<Panel>(Surface{.top = 0x1F2F6E_rgb, .bottom = 0x5560A8_rgb, .radius = 99});
  window->At(Centre).Add<Image>("crescent-moon", 56);
  const auto light = ship->At(Centre, {524, -258}).Add<Image>("glow", 1000, Theme::lamplight);
  light->isLight = true;
  light->Attach<TintGroup>(white);
  light->object().siblingIndex(ship->friends->object().siblingIndex());
  light->Attach<Moving>(Moving::Way{.swell = .08f, .seconds = 1.6f});
  for (const Ref<Visual> part : std::initializer_list<Ref<Visual>>{window, light})
    _ofTheNight.push_back(part->Attach<CanvasGroup>());
}

/// One more star shines for each twelfth of the cooldown that has passed.
void LessonCooldownScreen::LightStars(TimeSpan left) {
  const double passed = 1 - left.totalSeconds() / lessonAssessor->lessonCooldown.timeSpan().totalSeconds();
  for (size_t i = 0; i < _stars.size(); ++i) {
    const bool shines = i == 0 || i < passed * _stars.size();
    _stars[i]->color = shines ? white : white.Alpha(.22f);
    _stars[i]->object().localScale(shines ? 1 : .78f);
  }
}

void LessonCooldownScreen::FastForward() {
  if (_cooldownUI && isActiveAndEnabled()) _cooldownUI->FastForward();
  lessonAssessor->ForceExpireCooldown();
}

void LessonCooldownScreen::Dawn() {
  // The countdown may end a moment before the wall clock gets there.
  lessonAssessor->ForceExpireCooldown();
  _cooldownUI->timerLabel->text("");
  _sun->Get<SkeletonAnimation>()->SetAnimation("shine", true);
  ship->puffin->SetAnimation("yawn");
  ship->puffin->AddAnimation("steer", true);
  AudioChannel::Play(FindVoice("lessons.morning.1"));
  Animate({.seconds = 2.6f, .ease = EaseType::EaseInOutSine, .step = [this](float share) {
             for (const Ref<TintGroup>& part : _inTheDark) part->color = Blend(night, white, share);
             for (const Ref<CanvasGroup>& part : _ofTheNight) part->alpha = 1 - Clamp01(2 * share);
             _sun->anchoredPosition(Blend(sunBelowSea, sunInSky, share));
           }});
  After(3.6f, [this] { onDone(); });
}

void CurriculumEndScreen::Build(Component& sheet) {
  SceneObject& sea = *sheet.At(Centre).Size(1920, 1080).Add("Sea");
  AddIsland(sea, {400, 110}, 470);
  sea.At(Centre, {420, -20})
      .Add<Image>("treasure", 210)
      ->Attach<Moving>(Moving::Way{.swell = .04f, .seconds = .8f});
  ship = AddShip(sea, {-440, -110}, .56f, lessonAssessor->curriculum()->endOfCurriculum().IncrementStep());
  Scenery::Waves(sheet, -350);
  AddNearWaves(sheet);
  Celebrate(sheet);
  sheet.After(1.2f, [this] { Say("lessons.end.1"); });
}

void LessonErrorScreen::Build(Component& sheet) {
  const auto& session = lessonSessionData->session;
  ship = AddShip(sheet.object(), {-440, -62}, .47f, {});
  Scenery::Waves(sheet, -262);
  AddNearWaves(sheet);
  Say("lessons.lost.1");

  const auto card = sheet.At(Centre, {450, 40}).Width(760).Add<Column>(Theme::card);
  card->Add<Label>("The lesson can't start", Theme::heading);
  card->Add<Label>(
      !session ? "This child's progress couldn't be loaded. Please choose the child again."
      : !lessonAssessor->curriculum()
          ? "This child's lessons couldn't be loaded. Please check for an update of the app."
          : "This child's progress doesn't fit the lessons. Please check for an update of the app.",
      Theme::body);
  card->Add<Label>("Nothing that was saved has been changed.", Theme::caption);
}

}  // namespace Tandrel::Lessons
