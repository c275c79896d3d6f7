#include "backend/account/calls/AccountCalls.h"

#include <algorithm>

#include "app-frame/localisation/LocalizationSettings.h"
#include "backend/account/calls/LearnerCacheOperator.h"
#include "backend/account/calls/ProgressSaver.h"
#include "engine/core/Log.h"
#include "progress/LearnerRecord.h"
#include "progress/LibrarySessionData.h"
#include "progress/SessionData.h"

namespace TandrelBackend {

using namespace AccountVariables;

static int BooksOfTheWeek(const JSONNode& document) {
  if (IsEmptyDocument(document)) return 0;
  const LibraryProgress::Session session(document);
  return int(std::ranges::count_if(session.bookSession,
                                   [](const auto& book) { return book.second.daysSinceLastStarted() <= 7; }));
}

static void AddProgress(LMS::LearnerProfile& profile, const JSONNode& record) {
  LMS::Learner learner;
  try {
    learner = LMS::Learner(ProgressSaver::WithUnsent(record));
    profile.librarySessionCountShort = ToText(BooksOfTheWeek(learner.libraryProgressJSON));
  } catch (const Error&) {
    return;  // one unreadable document must not close the whole team
  }
  profile.lastCompletedLessonActivity = learner.lastCompletedLessonActivity;
  profile.lastCompletedLessonActivityBaseOne = learner.lastCompletedLessonActivityBaseOne;
}

Task<APIAnswer> FetchUserAPICaller::APICallAsync() {
  const APIAnswer answer = co_await LMSManager::Users::FetchUserAsync(userId->value());
  progress = 1;
  co_return answer;
}

/// Sends again what the back end has lost of the cached learner, before another takes its place in the cache.
static void RestoreCachedLearner(const LMS::Teams::Team& team) {
  const std::optional<int> id = LearnerCacheOperator::cachedLearnerId();
  const LMS::LearnerProfile* listed = id ? team.learners.Find(*id) : nullptr;
  if (listed &&
      !LMS::LearnerProfile::Compare(*listed, LMS::Learner(LearnerCacheOperator::CachedRecordOf(*id))))
    ProgressSaver::FetchRecord(*id);
}

Task<APIAnswer> FetchTeamAPICaller::APICallAsync() {
  ProgressSaver::SendUnsent();
  const WebResult<LMS::Teams::Team> team = co_await LMSManager::Teams::FetchTeamAsync(teamId->value());
  progress = 1;
  if (team.value) RestoreCachedLearner(*team.value);
  co_return team;
}

Task<APIAnswer> FetchTeamProgressAPICaller::APICallAsync() {
  ProgressSaver::SendUnsent();
  WebResult<LMS::Teams::Team> team = co_await LMSManager::Teams::FetchTeamAsync(teamId->value());
  if (!team.value) co_return team;
  int failuresInARow = 0;
  for (auto& [id, profile] : team.value->learners) {
    const WebResult<JSONNode> record = co_await ProgressSaver::FetchRecord(id);
    if (record.value) AddProgress(profile, *record.value);
    failuresInARow = record.isOutOfReach() ? failuresInARow + 1 : 0;
    if (failuresInARow == 2) break;  // a connection that has gone would cost each child's time limit
  }
  co_return team;
}

Task<APIAnswer> FetchLearnerAPICaller::APICallAsync() {
  const int wanted = learnerId->value();
  ProgressSaver::SendUnsent();
  if (std::optional<JSONNode> cached = LearnerCacheOperator::TryRetrieveLearner(wanted))
    co_return WebResult<JSONNode>{std::move(cached)};
  LibraryLocalDataHandler::ResetDataOnLearnerSwitch(wanted);
  co_return co_await ProgressSaver::FetchRecord(wanted);
}

Task<APIAnswer> ChooseLearnerAPICaller::APICallAsync() {
  const int wanted = learnerId->value();
  const std::string token = LMSManager::authToken();
  const APIAnswer answer = co_await fetchLearnerCaller->APICallAsync();
  if (answer.error) co_return answer;
  if (learnerId->value() != wanted || LMSManager::authToken() != token)
    throw InvalidOperationError("Another child or account has been chosen meanwhile.");
  learnerProcessor->ProcessAPISuccessResponse(answer.response);
  LocalizationSettings::TrySetDialect(LMSManager::currentLearner()->dialect);
  librarySessionData->session.reset();
  co_await sessionDataLoader->LoadAsync();
  try {
    co_await librarySessionDataLoader->LoadAsync();
  } catch (const Error& error) {  // the lessons don't need the library's progress
    Log::Warning(std::string("The learner's library progress can't be read: ") + error.what());
  }
  co_return answer;
}

Task<APIAnswer> CreateLearnerAPICaller::APICallAsync() {
  co_return co_await LMSManager::Learners::CreateLearnerJSONAsync(
      {firstName, lastName, gender, dateOfBirth, dialect, teamId->value()});
}

void TeamAPISuccessResponseProcessor::ProcessAPISuccessResponse(const std::any& response) {
  const auto* fetched = std::any_cast<LMS::Teams::Team>(&response);
  if (!fetched) return;
  LMS::Teams::Team team = *fetched;
  // What is known of the learners' progress stays until it is fetched again.
  for (auto& [id, profile] : team.learners) {
    const LMS::Teams::Team* before = LMSManager::currentTeam();
    const LMS::LearnerProfile* known = before ? before->learners.Find(id) : nullptr;
    if (!known || !profile.librarySessionCountShort.empty()) continue;
    profile.lastCompletedLessonActivity = known->lastCompletedLessonActivity;
    profile.lastCompletedLessonActivityBaseOne = known->lastCompletedLessonActivityBaseOne;
    profile.librarySessionCountShort = known->librarySessionCountShort;
  }
  LMSManager::LoadTeam(team);
  teamId->SetValueWithNotification(team.id);
}

void LearnerAPISuccessResponseProcessor::ProcessAPISuccessResponse(const std::any& response) {
  const auto* record = std::any_cast<JSONNode>(&response);
  if (!record) return;
  const LMS::Learner learner(*record);
  // a child who was just created hasn't been fetched
  LibraryLocalDataHandler::ResetDataOnLearnerSwitch(learner.id);
  LearnerCacheOperator::CacheLearner(*record);
  LMSManager::LoadLearner(learner);
  learnerId->SetValueWithNotification(learner.id);
}

}  // namespace TandrelBackend
