#include "lessons/flow/screens/LessonDashboard.h"

#include "app-frame/scenery/Sea.h"
#include "app-frame/scenery/Ways.h"
#include "engine/ui/Button.h"
#include "lessons/flow/LessonAssessor.h"
#include "lessons/flow/screens/JourneyScreens.h"
#include "progress/SessionData.h"

namespace Tandrel::Lessons {

static const AssetOf<ScreenKey> startKey("Lesson Start"), cooldownKey("Lesson Cooldown"),
    feedbackKey("Lesson Feedback"), curriculumEndKey("Curriculum End"), errorKey("Lesson Error");

template <class Kind>
void LessonDashboard::AddScreen(const Ref<ScreenKey>& key, Event<> onDone) {
  const auto screen = _screens->Fill().Add<Kind>();
  screen->onDone += std::move(onDone);
  _screens->screensLookup[key] = screen;
}

LessonDashboard::LessonDashboard() : _view(Add("View")) {
  const auto canvas = _view->Add<Canvas>(Layer::Backdrop);
  Scenery::OpenSea(*canvas, JourneyScreen::horizon);
  _screens = canvas->Attach<ScreenHandler>();
  AddScreen<LessonStartScreen>(startKey, {this, [this] { Leave(_flow->dashboardScreen); }});
  AddScreen<LessonCooldownScreen>(cooldownKey, {this, &LessonDashboard::EvaluateScreen});
  AddScreen<LessonFeedbackScreen>(feedbackKey, {this, [this] { Exit(scene().name()); }});
  AddScreen<CurriculumEndScreen>(curriculumEndKey);
  AddScreen<LessonErrorScreen>(errorKey);

  const auto back = _view->Add<Screen>()->Named("Back").At(TopLeft).Add<IconButton>("back");
  back->onClicked += {this, [this] { Exit("ShipDashboard"); }};
}

void LessonDashboard::OnEnableModule() {
  Listen(_flow->dashboardScreen->onVisit, &LessonDashboard::EvaluateScreen);
  Listen(_flow->lessonStepSetup->onVisit, [this] {
    _screens->HideAllScreen();
    _view->SetActive(false);
  });
  Listen(_flow->lessonEnd->onVisit, [this] { _view->SetActive(true); });
  Listen(_flow->feedbackScreen->onVisit, &LessonDashboard::OnFeedbackVisit);
  Listen(lessonSessionData->onTakenOver, [this] {
    if (!_controller->isLessonComplete()) Exit(scene().name());
  });
  Listen(_flow->exit->onVisit, [this] { To(_destination)(); });
}

void LessonDashboard::EvaluateScreen() {
  switch (lessonAssessor->lessonState()) {
    case LessonState::StartOfFirstLesson:
    case LessonState::StartOfSucceedingLesson:
    case LessonState::MiddleOfALesson: return _screens->ShowScreen(startKey);
    case LessonState::NextLessonCooldown: return _screens->ShowScreen(cooldownKey);
    case LessonState::EndOfCurriculum: return _screens->ShowScreen(curriculumEndKey);
    default: return _screens->ShowScreen(errorKey);
  }
}

void LessonDashboard::OnFeedbackVisit() {
  _screens->ShowScreen(_controller->isLessonComplete() ? feedbackKey : errorKey);
}

void LessonDashboard::Exit(std::string destination) {
  _destination = std::move(destination);
  _flow->exit->Set();
}

}  // namespace Tandrel::Lessons
