#include "lessons/hub/ShipDashboardHandler.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/audio/SayAgain.h"
#include "app-frame/scenery/PlayButton.h"
#include "app-frame/scenery/PressedBySlides.h"
#include "app-frame/scenery/Ways.h"
#include "app-frame/windows/InfoModalWindow.h"
#include "backend/account/calls/ProgressSaver.h"
#include "engine/core/Random.h"
#include "engine/data/Format.h"
#include "lessons/flow/LessonAssessor.h"
#include "lessons/flow/Voyage.h"
#include "lessons/zones/SessionCoordinator.h"
#include "progress/CurriculumSources.h"
#include "progress/SessionData.h"

namespace Tandrel::ShipDashboard {

namespace {

using enum ItemAvailability;

constexpr char lockedVoice[] = "ship.library-locked.1";

const AssetOf<InfoModalWindowBuilder> libraryLocked("Library locked", [](InfoModalWindowBuilder& message) {
  message.body = "You must do your lessons first before being able to access the library!";
  message.confirmButton.label = "OK";
  message.confirmButton.actions += [] { FindVoice(lockedVoice)->Stop(); };
});

bool HasBegun() { return lessonSessionData->session && !lessonSessionData->session->isStartingPlayer(); }

Task<> HangLetters(Ref<Ship> ship) {
  if (!HasBegun()) co_return;
  const LessonStamp next = lessonSessionData->session->lastCompletedLessonActivity.IncrementStep();
  co_await curriculumContent->LoadAsync();
  const Curriculum* curriculum = curriculumContent->curriculum();
  if (ship && curriculum) ship->HangLetters(Lessons::LettersFoundBefore(*curriculum, next));
}

}  // namespace

ShipDashboardHandler::ShipDashboardHandler() {
  using Zones = ShipDashboardProfile;
  _zones = {{AddHelm(), &Zones::lessonsAvailability, "Lessons"},
            {_ship->library, &Zones::libraryAvailability, "Library"},
            {_ship->friends, &Zones::friendZoneAvailability, "FriendZone"},
            {AddWindow("Team play", "soccer-ball", 0), &Zones::teamPlayAvailability, "TeamPlayZone"},
            {AddWindow("Fun games", "ferris-wheel", 1), &Zones::funGamesAvailability, "FunZone"},
            {AddWindow("Progress", "trophy", 2), &Zones::progressCheckerAvailability, "ProgressChecker"}};
  for (const ShipButton& zone : _zones) zone.button->onClicked += {this, [=, this] { Enter(zone); }};
}

Ref<Button> ShipDashboardHandler::AddHelm() {
  const auto helm = _ship->Named("Lessons").At(Centre, {0, 30}).Size(340, 350).Add<Button>();
  helm->Attach<PressedBySlides>();
  AddPlaySign(helm->object(), 160);
  helm->GetBelow<PlayButton>()->isPointedOut = false;  // the captain says where to go
  return helm;
}

Ref<Button> ShipDashboardHandler::AddWindow(const std::string& name, const std::string& picture,
                                            size_t porthole) {
  const Vec2 place = _ship->portholes[porthole]->object().anchoredPosition();
  const auto window = _ship->Named(name).At(Centre, place).Add<RoundWindow>(180.f);
  window->At(Centre).Add<Image>(picture, 116);
  return window->Attach<Button>();
}

void ShipDashboardHandler::OnEnabled() {
  ShowProgress();
  Listen(lessonSessionData->onTakenOver, &ShipDashboardHandler::ShowProgress);
  ProgressSaver::CatchUp();
}

/// The ship may have stood open while the child played on another device.
void ShipDashboardHandler::OnAppPause(bool isPaused) {
  if (!isPaused) ProgressSaver::CatchUp();
}

void ShipDashboardHandler::ShowProgress() {
  RefreshAndApplyProfile();
  HangLetters(_ship);
}

void ShipDashboardHandler::RefreshAndApplyProfile() {
  _profile = Profiles::Profile::Create(std::vector{ShipDashboardProfile::OfLearner(), MissingZones()});
  for (const ShipButton& zone : _zones) zone.button->SetActive(_profile.*zone.availability != Unavailable);
  _ship->isLibraryLocked(_profile.libraryAvailability == ProgressLocked);
}

/// A profile that hides each zone whose scene the app lacks, in developer mode too.
ShipDashboardProfile ShipDashboardHandler::MissingZones() const {
  ShipDashboardProfile missing;
  for (const ShipButton& zone : _zones) {
    if (!SceneEntry::Find(zone.scene)) missing.*zone.availability = {Unavailable, 1};
  }
  return missing;
}

void ShipDashboardHandler::Enter(const ShipButton& zone) {
  if (_isLeaving) return;
  _hasChosen = true;
  if (_profile.*zone.availability == ProgressLocked) return ExplainLock();
  _isLeaving = true;
  const bool setsSail = zone.availability == &ShipDashboardProfile::lessonsAvailability;
  AudioChannel::StopAllTrackedAudioEvent();
  AudioChannel::Play(FindEffect(setsSail ? "slide" : "pop"));
  if (setsSail) _ship->SetSail();
  After(setsSail ? .2f : .1f, To(zone.scene));
}

void ShipDashboardHandler::ExplainLock() {
  libraryLocked->Show();
  AudioChannel::Play(FindVoice(lockedVoice));
}

/// The captain greets the child, and then says what to press as long as it hasn't been found.
Routine ShipDashboardHandler::Welcome() {
  co_await Seconds(.4f);
  co_await SayWhileShown([this, isGreeting = true]() mutable {
    const bool isFirst = std::exchange(isGreeting, false);
    if (_isLeaving || (isFirst && _hasChosen)) return;
    Say(!isFirst ? Advice() : HasBegun() ? Format("ship.hello.{0}", Random::Range(1, 4)) : "ship.welcome.1");
  });
}

std::string ShipDashboardHandler::Advice() const {
  if (!Lessons::lessonAssessor->isShipResting()) return "ship.wheel.1";
  if (FriendZones::SessionCoordinator().isEligible()) return "ship.rest.1";
  return _profile.libraryAvailability == Available ? "ship.hello.2" : "ship.rest.2";
}

void ShipDashboardHandler::Say(const std::string& audioKey) { _ship->puffin->Say(audioKey, "steer"); }

}  // namespace Tandrel::ShipDashboard
