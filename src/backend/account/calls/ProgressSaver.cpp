#include "backend/account/calls/ProgressSaver.h"

#include <set>

#include "backend/account/calls/AccountVariables.h"
#include "backend/account/calls/LearnerCacheOperator.h"
#include "backend/lms/LMSManager.h"
#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/data/Format.h"
#include "lessons/progress/LearnerRecord.h"
#include "lessons/progress/LibrarySessionData.h"
#include "lessons/progress/SessionData.h"

namespace TandrelBackend {

using AccountVariables::unsentProgress;
using LMS::lessonProgress, LMS::libraryProgress, LMS::ProgressKind;

namespace {

/// One document of one learner.
struct Slot {
  int learnerId;
  const ProgressKind* kind;

  bool isOfLessons() const { return kind == &lessonProgress; }
  std::string key() const { return Format("{0} {1}", learnerId, kind->documentKey); }
  auto operator<=>(const Slot&) const = default;
};

/// The documents that the back end doesn't have yet, as the variable keeps them from run to run.
class Outbox {
 public:
  Outbox() {
    try {
      if (!IsBlank(unsentProgress->value())) _entries = JSONNode::Parse(unsentProgress->value()).members();
    } catch (const Error&) {
      Log::Warning("The unsent progress can't be read");
    }
    for (const Slot& slot : slots()) late.insert(slot);
  }

  /// Those that didn't get through at once, so that another device may have saved since.
  std::set<Slot> late;

  std::vector<Slot> slots() const {
    std::vector<Slot> slots;
    for (const auto& [key, entry] : _entries.members())
      slots.push_back({entry["learner"].integer(), entry["level"] ? &lessonProgress : &libraryProgress});
    return slots;
  }

  const JSONNode& operator[](Slot slot) const { return _entries[slot.key()]; }

  void Put(Slot slot, JSONNode document, JSONNode level) {
    Set(slot,
        JSONNode::Object().Set("learner", slot.learnerId).Set("level", level).Set("document", document));
  }

  void Remove(Slot slot) {
    late.erase(slot);
    Set(slot, {});
  }

 private:
  void Set(Slot slot, JSONNode entry) {
    unsentProgress->SetValueWithNotification(_entries.Set(slot.key(), std::move(entry)).ToJSONText());
  }

  JSONNode _entries = JSONNode::Object();
};

Outbox& outbox() { return RunState<Outbox>(); }

/// By when the child last got on. The record's time of change would not do: the other document moves it too,
/// and so does a save of our own whose answer was lost.
bool IsNewer(Slot slot, const JSONNode& document, const JSONNode& than) {
  const char* key =
      slot.isOfLessons() ? "last_completed_lesson_activity_timestamp" : "last_session_timestamp";
  return DateTime::Parse(document[key].text()) > DateTime::Parse(than[key].text());
}

JSONNode Latest(Slot slot, const JSONNode& saved) {
  const JSONNode& unsent = outbox()[slot]["document"];
  return unsent && !IsNewer(slot, saved, unsent) ? unsent : saved;
}

std::optional<LearnerRecord> CurrentRecord() {
  const LMS::Learner* learner = LMSManager::currentLearner();
  if (!learner) return std::nullopt;
  return LearnerRecord{learner->id, Latest({learner->id, &lessonProgress}, learner->lessonProgressJSON),
                       Latest({learner->id, &libraryProgress}, learner->libraryProgressJSON)};
}

/// Drops the waiting document if the back end's is newer.
Task<std::optional<WebRequestError>> CatchUp(Slot slot) {
  const WebResult<JSONNode> record = co_await LMSManager::Learners::FetchLearnerJSONAsync(slot.learnerId);
  if (!record.value) co_return record.error;
  // Our save will make the cached record look current, so its other document must be so too.
  if (LearnerCacheOperator::cachedLearnerId() == slot.learnerId)
    LearnerCacheOperator::CacheLearner(*record.value);
  if (IsNewer(slot, (*record.value)[slot.kind->documentKey], outbox()[slot]["document"]))
    outbox().Remove(slot);
  co_return std::nullopt;
}

Task<WebResult<JSONNode>> SendNow(Slot slot) {
  if (outbox().late.contains(slot)) {
    if (const auto error = co_await CatchUp(slot)) co_return {.error = error};
  }
  const JSONNode entry = outbox()[slot];
  if (!entry) co_return {JSONNode::Object()};

  const JSONNode& document = entry["document"];
  const WebResult<JSONNode> result = co_await (
      slot.isOfLessons()
          ? LMSManager::Learners::UpdateLessonProgress(slot.learnerId, document, entry["level"].integer())
          : LMSManager::Learners::UpdateLearnerLibraryProgress(slot.learnerId, document));
  if (!result.value) co_return result;
  if (outbox()[slot] == entry) outbox().Remove(slot);
  LMSManager::UpdateLearnerLastModified(slot.learnerId, *slot.kind, *result.value, document);
  LearnerCacheOperator::UpdateLearnerProgress(slot.learnerId, *slot.kind, *result.value, document);
  co_return result;
}

Task<WebResult<JSONNode>> SendAfter(std::optional<Task<WebResult<JSONNode>>> earlier, Slot slot) {
  if (earlier) co_await *earlier;
  WebResult<JSONNode> result;
  try {
    result = co_await SendNow(slot);
  } catch (const std::exception& error) {
    result.error = WebRequestError::ExceptionError(error);
  }
  if (result.error && outbox()[slot]) outbox().late.insert(slot);
  co_return result;
}

/// One thing at a time for each learner; of changes that pile up meanwhile only the last is sent.
Task<WebResult<JSONNode>> Send(Slot slot) {
  auto& last = RunState<std::map<int, std::optional<Task<WebResult<JSONNode>>>>>()[slot.learnerId];
  return *(last = SendAfter(last, slot));
}

Task<> SendAll(std::vector<Slot> slots) {
  for (const Slot slot : slots) {
    if (!LMSManager::isAuthorized()) co_return;
    const WebResult<JSONNode> result = co_await Send(slot);
    if (result.error && result.error->errorType == WebRequestError::ErrorType::NetworkError) co_return;
  }
}

Task<APIAnswer> Save(std::optional<int> learnerId, const ProgressKind* kind, JSONNode document,
                     JSONNode level = {}) {
  if (!LearnerRecord::IsCurrent(learnerId))
    throw InvalidOperationError("The progress isn't the current learner's");
  const Slot slot{*learnerId, kind};
  outbox().Put(slot, std::move(document), std::move(level));
  const WebResult<JSONNode> result = co_await Send(slot);
  if (!result.error) SendAll({outbox().late.begin(), outbox().late.end()});
  co_return result;
}

struct Listening {
  Listening() {
    LearnerRecord::Subscribe(&CurrentRecord);
    RunAtEachChange<SessionDataValueChangeListener>(updateLessonProgressCaller);
    RunAtEachChange<LibrarySessionDataValueChangeListener>(updateLibraryProgressCaller);
  }

  template <class Listener>
  static void RunAtEachChange(Ref<APICallEvent> call) {
    const auto listener = App::Current().scenes.persistent().Add<Listener>();
    listener->onValueChange += {listener, [call] { call->APICallAsync(); }};
  }
};

}  // namespace

void ProgressSaver::Start() { RunState<Listening>(); }
Task<> ProgressSaver::SendUnsent() { return SendAll(outbox().slots()); }
bool ProgressSaver::hasUnsent() { return !outbox().slots().empty(); }

Task<APIAnswer> UpdateLessonProgressAPICaller::APICallAsync() {
  const LessonProgress::Session& session = lessonSessionData->loadedSession();
  co_return co_await Save(session.learnerId, &lessonProgress, session.ToJSON(),
                          session.lastCompletedLessonActivity.level + 1);
}

Task<APIAnswer> UpdateLibraryProgressAPICaller::APICallAsync() {
  const LibraryProgress::Session& session = librarySessionData->loadedSession();
  co_return co_await Save(session.learnerId, &libraryProgress, session.ToJSON());
}

static const AtStart start(AtStart::When::BeforeFirstScene, [] {
  AccountVariables::Remember();
  ProgressSaver::Start();
});

}  // namespace TandrelBackend
