#include "lessons/flow/LessonAssessor.h"

#include "app-frame/remote/RemoteVariable.h"
#include "lessons/flow/LessonRandomizationCache.h"
#include "minigame/steps/LessonStep.h"
#include "progress/CurriculumSources.h"
#include "progress/LessonPosition.h"
#include "progress/MinigameVariables.h"
#include "progress/SessionData.h"

namespace Tandrel::Lessons {

using namespace LessonPosition;
using enum LessonState;

static const AssetOf<IntRemoteVariable> cooldownMinutes("Lesson Cooldown Minutes",
                                                        [](IntRemoteVariable& minutes) {
                                                          minutes.Bind("lesson_cooldown_minutes", 12 * 60);
                                                        });

static const LessonProgress::Session& session() { return lessonSessionData->loadedSession(); }

LessonAssessor::LessonAssessor() : lessonCooldown{.minutes = cooldownMinutes} {}

void LessonAssessor::OnLoaded() { LessonRandomizationCache::Initialize(); }

const Curriculum* LessonAssessor::curriculum() const { return curriculumContent->curriculum(); }

bool LessonAssessor::isOperational() const { return lessonSessionData->session && curriculum(); }

void LessonAssessor::CheckInitialized() const {
  if (isOperational()) return;
  throw InvalidOperationError("Lesson Assessor not operational! Make sure all required data is loaded.");
}

void LessonAssessor::OnLessonEnter() {
  CheckInitialized();
  try {
    const Activity next = GetNextLessonActivity();
    _lessonState = next.state;
    _availability = next.availability;
    levelIndex->value(next.stamp.level);
    lessonIndex->value(next.stamp.lesson);
    stepIndex->value(next.stamp.step);
  } catch (const std::exception& error) {
    _lessonState = LessonAssessorError;
    Log::Warning(std::string("No next lesson: ") + error.what());
  }
}

// A lesson is complete only once a step as high as its count of steps has been recorded.
LessonAssessor::Activity LessonAssessor::GetNextLessonActivity() const {
  const LessonStamp last = session().lastCompletedLessonActivity;
  const DateTime lastTime = session().lastCompletedLessonActivityTimestamp;
  if (last == LessonStamp::initial) return {{}, lastTime, StartOfFirstLesson};
  if (last >= curriculum()->endOfCurriculum()) return {last, lastTime, EndOfCurriculum};
  if (hasLastLesson() && last.step < curriculum()->GetStepCountForLesson(last.level, last.lesson))
    return {last.IncrementStep(), lastTime, MiddleOfALesson};

  const bool isLevelOver = !hasLastLesson() || WillGraduateFromCurrentLevel();
  const LessonStamp next = isLevelOver ? last.IncrementLevel() : last.IncrementLesson();
  if (next.level == curriculum()->levelCount()) return {last, lastTime, EndOfCurriculum};
  return {next, EndOfRest(), StartOfSucceedingLesson};
}

bool LessonAssessor::isShipResting() const {
  if (!isOperational()) return false;
  try {
    const Activity next = GetNextLessonActivity();
    return next.state == StartOfSucceedingLesson && next.availability > DateTime::Now();
  } catch (const Error&) {
    return false;  // the lessons tell what is wrong
  }
}

bool LessonAssessor::hasLastLesson() const {
  const LessonStamp last = session().lastCompletedLessonActivity;
  return last.lesson < curriculum()->GetLevel(last.level).lessonCount();
}

// A start after the last activity is that of a lesson which was left in its first step. One that is still to
// come was stamped by a wrong clock. Neither begins a rest.
DateTime LessonAssessor::EndOfRest() const {
  const DateTime lastTime = session().lastCompletedLessonActivityTimestamp, now = DateTime::Now();
  const DateTime start = session().currentLessonStartTimeStamp.value_or(lastTime);
  return start > std::min(lastTime, now) ? std::min(lastTime, now) : start + lessonCooldown.timeSpan();
}

// The cooldown holds back only a new lesson, so a clock that has been put back never blocks one that is
// begun.
LessonState LessonAssessor::lessonState() const {
  return _lessonState == StartOfSucceedingLesson && isCoolingDown() ? NextLessonCooldown : _lessonState;
}

LessonStamp LessonAssessor::currentLessonStamp() const { return {*levelIndex, *lessonIndex, *stepIndex}; }

Lesson LessonAssessor::GetLesson() const {
  CheckInitialized();
  return curriculum()->GetLesson(*levelIndex, *lessonIndex);
}

TandrelDatabase::LessonStep LessonAssessor::GetLessonStep() const {
  const Lesson lesson = GetLesson();
  const int step = *stepIndex;
  if (step < 0 || step >= lesson.stepCount()) throw OutOfRangeError("Step index out of bounds!");
  return lesson.GetLessonStep(step);
}

bool LessonAssessor::hasStepsLeft() const {
  CheckInitialized();
  return stepIndex->value() < curriculum()->GetStepCountForLesson(*levelIndex, *lessonIndex);
}

std::optional<TandrelDatabase::LessonStep> LessonAssessor::TryMoveToNextLessonStep() {
  if (hasStepsLeft()) stepIndex->AddValueWithNotification(1);
  return hasStepsLeft() ? std::optional(GetLessonStep()) : std::nullopt;
}

void LessonAssessor::OnLessonStepSetup() {
  const TandrelDatabase::LessonStep step = GetLessonStep();
  stepType->value(ToText(step.type()));
  stepName->value(step.selectionString());

  const Lesson lesson = GetLesson();
  MinigameVariables::shouldUseDelayedLumaglyph->value(lesson.shouldUseDelayedLumaglyph);
  MinigameVariables::shouldUseLiteracyAdaptiveness->value(lesson.shouldUseLiteracyAdaptiveness);
}

void LessonAssessor::OnLessonStepStart() { lessonStepVariable->value()->SetLessonStepData(GetLessonStep()); }

bool LessonAssessor::WillGraduateFromCurrentLevel() const {
  CheckInitialized();
  const LessonStamp last = session().lastCompletedLessonActivity;
  const Level& level = curriculum()->GetLevel(last.level);
  if (!level.HasFinishedRequiredLessons(last.lesson)) return false;
  if (level.HasFinishedAllLessons(last.lesson)) return true;

  const LessonProgress::LevelSession* best = session().currentLevelSession();
  return best && level.HasMetGraduationConditions(
                     {.bestFastCorrectReadingRating = best->bestFastCorrectReadingRating,
                      .bestDelayedLumaglyphRating = best->bestLGDRating,
                      .bestLiteracyAdaptiveness = session().medianLiteracyAdaptiveness()});
}

void LessonAssessor::CheckLevelGraduationOnLastActivity() {
  if (!WillGraduateFromCurrentLevel()) return;
  const LessonProgress::LevelSession* level = session().currentLevelSession();
  const DateTime end = session().lastCompletedLessonActivityTimestamp;
  levelCompletionDays->value((end - (level ? level->dateStarted.value_or(end) : end)).days());
  onLevelFinished->Raise();
}

void LessonAssessor::OnRestartLesson() { stepIndex->SetValue(0); }

void LessonAssessor::OnRedoLastLesson() {
  const LessonStamp at = currentLessonStamp();
  if (at.lesson > 0) return lessonIndex->SetValue(at.lesson - 1);
  if (at.level == 0) return;
  levelIndex->SetValue(at.level - 1);
  lessonIndex->SetValue(LastLessonIn(at.level - 1));
}

/// The lesson with which the learner left that level: the one that is recorded, or else its last required
/// one.
int LessonAssessor::LastLessonIn(int level) const {
  const LessonStamp last = session().lastCompletedLessonActivity;
  if (last.level == level && hasLastLesson()) return last.lesson;
  const Level& left = curriculum()->GetLevel(level);
  int lesson = 0;
  while (lesson + 1 < left.lessonCount() && !left.HasFinishedRequiredLessons(lesson)) ++lesson;
  return lesson;
}

void LessonAssessor::OnForceFinishLesson() { stepIndex->SetValue(GetLesson().stepCount()); }

void LessonAssessor::ForceExpireCooldown() {
  if (!isCoolingDown()) return;
  _availability = DateTime::Now();
  lessonSessionData->ReportLessonStart();  // or the next assessment would find the ship at rest again
}

}  // namespace Tandrel::Lessons
