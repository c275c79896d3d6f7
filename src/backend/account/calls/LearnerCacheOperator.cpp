#include "backend/account/calls/LearnerCacheOperator.h"

#include "backend/account/calls/AccountVariables.h"
#include "backend/lms/LMSManager.h"
#include "engine/core/App.h"
#include "progress/LibraryVariables.h"
#include "progress/StoredProgress.h"

namespace TandrelBackend {

using AccountVariables::learnerCache;
using Tandrel::LibraryVariables::remainingReadingTime;

/// What the cache says; it is asked for far more often than it changes.
struct ParsedCache {
  std::string text;
  JSONNode record;
};

static bool AreLessonsWhole(const JSONNode& record) {
  return IsWholeProgress(record[LMS::lessonProgress.documentKey]);
}

/// The cached record; missing when there is none. A record that can't be read is thrown away.
static const JSONNode& CachedRecord() {
  auto& [text, record] = RunState<ParsedCache>();
  if (text == learnerCache->value()) return record;
  record = {};
  try {
    JSONNode parsed = JSONNode::Parse(learnerCache->value());
    if (LMS::Learner(parsed).id != 0) record = std::move(parsed);
  } catch (const Error&) {
  }
  if (!record) learnerCache->SetValueWithNotification("");
  text = learnerCache->value();
  return record;
}

void LearnerCacheOperator::CacheLearner(const JSONNode& record) {
  learnerCache->SetValueWithNotification(record.ToJSONText());
}

void LearnerCacheOperator::Refresh(const JSONNode& record) {
  const JSONNode& cached = CachedRecord();
  if (cached["id"] == record["id"] && cached != record && AreLessonsWhole(record)) CacheLearner(record);
}

std::optional<int> LearnerCacheOperator::cachedLearnerId() {
  const JSONNode& record = CachedRecord();
  return record ? std::optional(record["id"].integer()) : std::nullopt;
}

JSONNode LearnerCacheOperator::CachedRecordOf(int learnerId) {
  const JSONNode& record = CachedRecord();
  return record["id"].integer() == learnerId ? record : JSONNode();
}

std::optional<JSONNode> LearnerCacheOperator::TryRetrieveLearner(int learnerId) {
  const JSONNode record = CachedRecord();
  const LMS::Teams::Team* team = LMSManager::currentTeam();
  const LMS::LearnerProfile* listed = team ? team->learners.Find(learnerId) : nullptr;
  // The back end may have mended a damaged record meanwhile, which leaves its time as it was.
  if (!record || !listed || !AreLessonsWhole(record)) return std::nullopt;
  const LMS::Learner cached(record);
  // A save that was under way while the team was fetched has made the cached record the newer one.
  const bool isNewer = cached.id == learnerId && cached.lastModified > listed->lastModified;
  if (!isNewer && !LMS::LearnerProfile::Compare(*listed, cached)) return std::nullopt;
  LMSManager::LoadLearner(cached);
  return record;
}

void LearnerCacheOperator::UpdateLearnerProgress(int learnerId, const LMS::ProgressKind& kind,
                                                 const JSONNode& answer, JSONNode document) {
  JSONNode record = CachedRecordOf(learnerId);
  if (!record) return;
  CacheLearner(
      record.Set("last_modified", answer[kind.timestampKey]).Set(kind.documentKey, std::move(document)));
}

void LibraryLocalDataHandler::ResetDataOnLearnerSwitch(int learnerId) {
  if (LearnerCacheOperator::cachedLearnerId().value_or(learnerId) == learnerId) return;
  remainingReadingTime->SetValueWithNotification(remainingReadingTime->initialValue);
}

}  // namespace TandrelBackend
