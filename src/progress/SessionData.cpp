#include "progress/SessionData.h"

#include "progress/LearnerCurriculum.h"
#include "progress/LearnerRecord.h"
#include "progress/MinigameIDUpdater.h"

namespace TandrelBackend {

using namespace LessonProgress;

Session& SessionData::loadedSession() {
  if (!session) throw NullReferenceError("No lesson progress is loaded");
  return *session;
}

void SessionData::CreateDummySessionIfNull() {
  if (!session) session.emplace("", 0, 0);
}

void SessionData::ReportLessonStart() {
  loadedSession().ReportLessonStart();
  onValueChange();
}

void SessionData::ReportMinigameResult(const MinigameResult& result) {
  if (loadedSession().ReportMinigameResult(result)) onLevelStart->Raise();
  onValueChange();
}

void SessionData::ReportFreePlay(const MinigameResult& result) {
  loadedSession().UpdateMinigameSession(result);
  onValueChange();
}

void SessionData::ReportTutorialCompletion(const std::string& minigameId, int level) {
  loadedSession().IntroduceMinigame(minigameId, level);
  onValueChange();
}

void SessionData::ReportLessonStepCompletion(const LessonStepEvent& lessonStepEvent) {
  loadedSession().ReportLessonCompletion(lessonStepEvent);
  onValueChange();
}

void SessionData::SaveRandomLessonMatrix(int hash, Session::Matrix matrix) {
  if (loadedSession().SaveRandomLessonMatrix(hash, std::move(matrix))) onValueChange();
}

Task<> SessionDataLoader::LoadAsync() {
  const std::optional<LearnerRecord> learner = isDemo ? std::nullopt : LearnerRecord::Current();
  if (!isDemo && !learner) {
    if (!lessonSessionData->session) throw InvalidOperationError("No learner has been chosen");
    co_return;
  }

  // Whatever fails from here on, the last learner's session must not serve this one.
  lessonSessionData->session.reset();
  Session session = learner && !IsEmptyDocument(learner->lessonProgressJSON)
                        ? Session(learner->lessonProgressJSON)
                        : Session(curriculumConfig->track(), curriculumConfig->version(), sessionVersion);
  if (learner) session.learnerId = learner->id;
  learnerCurriculum->SetValues(session.curriculumTrack, session.curriculumVersion);
  if (minigameIdUpdater->ShouldUpdateSessionData(session.sessionVersion))
    minigameIdUpdater->UpdateSessionData(session);
  lessonSessionData->session = std::move(session);
}

void SessionDataValueChangeListener::OnEnabled() {
  Listen(lessonSessionData->onValueChange, [this] {
    if (LearnerRecord::IsCurrent(lessonSessionData->loadedSession().learnerId)) onValueChange();
  });
}

}  // namespace TandrelBackend
