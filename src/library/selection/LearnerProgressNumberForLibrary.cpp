#include "library/selection/LearnerProgressNumberForLibrary.h"

#include "backend/account/calls/AccountVariables.h"
#include "backend/lms/LMSManager.h"
#include "engine/core/Log.h"
#include "engine/data/Format.h"
#include "progress/LessonPosition.h"
#include "progress/LibraryVariables.h"
#include "progress/SessionData.h"

namespace Tandrel::Library {

using LibraryVariables::shouldOverrideProgressNumber;

Task<> LearnerProgressNumberForLibrary::OnFetchLMSData() {
  libraryControl.reset();
  const LMS::Learner* learner = LMSManager::currentLearner();
  if (!learner) co_return;
  const int learnerId = learner->id;
  std::optional<LMS::LibraryControl> own = learner->libraryControl, ofTeam;
  if (const LMS::Teams::Team* team = LMSManager::currentTeam()) ofTeam = team->libraryControl;
  libraryControl = own ? own : ofTeam;
  try {
    const int teamId = AccountVariables::teamId->value();
    const WebResult<LMS::Teams::Team> team = co_await LMSManager::Teams::FetchTeamAsync(teamId);
    if (!team.value) co_return;
    ofTeam = team.value->libraryControl;
    // The learner cache is bypassed, since it doesn't notice a new library control.
    const WebResult<LMS::Learner> record = co_await LMSManager::Learners::FetchLearnerAsync(learnerId);
    if (record.value) own = record.value->libraryControl;
  } catch (const std::exception& error) {
    Log::Warning(std::string("The library goes on without the learner's record: ") + error.what());
  }
  learner = LMSManager::currentLearner();
  if (learner && learner->id == learnerId) libraryControl = own ? own : ofTeam;
}

static ProgressNumber CountedFromOne(int levelIndex, int lessonIndex) {
  return {uint32_t(std::max(0, levelIndex + 1)), uint32_t(std::max(0, lessonIndex + 1))};
}

ProgressNumber LearnerProgressNumberForLibrary::learnerNumber() const {
  if (shouldOverrideProgressNumber->value())
    return CountedFromOne(LessonPosition::levelIndex->value(), LessonPosition::lessonIndex->value());
  const LessonStamp& last = lessonSessionData->loadedSession().lastCompletedLessonActivity;
  return CountedFromOne(last.level, last.lesson);
}

std::optional<ProgressNumber> LearnerProgressNumberForLibrary::controlNumber() const {
  if (!libraryControl) return std::nullopt;
  return ProgressNumber::Parse(Format("{0}-{1}", libraryControl->level, libraryControl->lesson));
}

ProgressNumber LearnerProgressNumberForLibrary::GetProgressNumber() const {
  if (shouldOverrideProgressNumber->value()) return learnerNumber();
  return std::max(learnerNumber(), controlNumber().value_or(ProgressNumber()));
}

PresentationType LearnerProgressNumberForLibrary::FittingPresentation() const {
  const uint32_t level = learnerNumber().level;
  if (level <= 2) return PresentationType::NormalFlow1Book;
  return level <= 5 ? PresentationType::NormalFlow2Book : PresentationType::NormalFlow3Book;
}

}  // namespace Tandrel::Library
