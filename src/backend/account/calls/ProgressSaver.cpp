#include "backend/account/calls/ProgressSaver.h"

#include <algorithm>

#include "backend/account/calls/AccountVariables.h"
#include "backend/account/calls/LearnerCacheOperator.h"
#include "backend/lms/LMSManager.h"
#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "progress/LearnerRecord.h"
#include "progress/LessonPosition.h"
#include "progress/LibrarySessionData.h"
#include "progress/LibraryVariables.h"
#include "progress/SessionData.h"

namespace TandrelBackend {

using AccountVariables::unsentProgress;
using LMS::lessonProgress, LMS::libraryProgress, LMS::ProgressKind;
using Tandrel::LibraryVariables::isReadingRunning;

namespace {

constexpr double retrySeconds = 20, catchUpSeconds = 2;

/// A question to the back end, or a save, with its answer.
using Exchange = Task<WebResult<JSONNode>>;

/// One document of one learner.
struct Slot {
  int learnerId;
  const ProgressKind* kind;

  bool isOfLessons() const { return kind == &lessonProgress; }
  std::string key() const { return Format("{0} {1}", learnerId, kind->documentKey); }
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
  }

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

  void Remove(Slot slot) { Set(slot, {}); }

 private:
  void Set(Slot slot, JSONNode entry) {
    unsentProgress->SetValueWithNotification(_entries.Set(slot.key(), std::move(entry)).ToJSONText());
  }

  JSONNode _entries = JSONNode::Object();
};

Outbox& outbox() { return RunState<Outbox>(); }

/// What waits for another account's children stays until that account is signed in again.
std::vector<Slot> OwnSlots() {
  std::vector<Slot> slots = outbox().slots();
  const LMS::User* user = LMSManager::currentUser();
  const LMS::Teams::Team* team = LMSManager::currentTeam();
  if (!user) return slots;
  std::erase_if(slots, [&](Slot slot) {
    const auto lists = [&](const auto& entry) { return entry.second.learners.Has(slot.learnerId); };
    return !(team && team->learners.Has(slot.learnerId)) &&
           std::ranges::none_of(user->facilitator.teams, lists);
  });
  return slots;
}

/// The games of all lessons, or the books read to their end.
size_t CountDone(Slot slot, const JSONNode& document) {
  const JSONNode &games = document["lesson_history_log"], &books = document["book_session"];
  if (slot.isOfLessons()) return games.isArray() ? games.elements().size() : 0;
  size_t count = 0;
  if (books.isObject()) {
    for (const auto& [id, book] : books.members()) count += book["read_count"].integer();
  }
  return count;
}

/// By how much the child has done. Clocks go wrong, so the time only settles a tie, and never one that is
/// still to come.
bool IsNewer(Slot slot, const JSONNode& document, const JSONNode& than) {
  const size_t done = CountDone(slot, document), doneThere = CountDone(slot, than);
  if (done != doneThere) return done > doneThere;
  const char* key =
      slot.isOfLessons() ? "last_completed_lesson_activity_timestamp" : "last_session_timestamp";
  const std::optional<DateTime> time = DateTime::Parse(document[key].text());
  return time <= DateTime::Now() && time > DateTime::Parse(than[key].text());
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

Routine KeepSending() {
  while (true) {
    co_await RealSeconds(retrySeconds);
    co_await ProgressSaver::SendUnsent();
  }
}

struct Listening {
  const Ref<Component> component =
      RunAtEachChange<SessionDataValueChangeListener>(updateLessonProgressCaller);

  Listening() {
    RunAtEachChange<LibrarySessionDataValueChangeListener>(updateLibraryProgressCaller);
    LearnerRecord::Subscribe(&CurrentRecord);
    component->StartRoutine(KeepSending());
  }

  template <class Listener>
  static Ref<Component> RunAtEachChange(Ref<APICallEvent> call) {
    const auto listener = App::Current().scenes.persistent().Add<Listener>();
    listener->onValueChange += {listener, [call] { call->APICallAsync(); }};
    return listener;
  }
};

/// The session is nobody's until it is replaced, and so is never saved. A lesson or a reading is played to
/// its end first, or it would put its own place into the new session.
template <class Data>
Routine ReplaceSession(Ref<Data> data, Ref<ILoadable> loader, Ref<BoolVariable> isInUse, int learnerId) {
  if (!data->session || data->session->learnerId != learnerId) co_return;
  data->session->learnerId.reset();
  while (isInUse->value()) co_await NextFrame();
  if (!LearnerRecord::IsCurrent(learnerId)) co_return;
  co_await loader->LoadAsync();
  data->onTakenOver();
}

/// The child goes on from the record, if that is newer than this device's document.
void TakeOverIfNewer(Slot slot, const JSONNode& record, const JSONNode& ownDocument) {
  if (!ownDocument || !IsNewer(slot, record[slot.kind->documentKey], ownDocument)) return;
  outbox().Remove(slot);
  if (!LearnerRecord::IsCurrent(slot.learnerId)) return;
  LMSManager::LoadLearner(LMS::Learner(record));
  RunState<Listening>().component->StartRoutine(
      slot.isOfLessons() ? ReplaceSession<SessionData>(lessonSessionData, sessionDataLoader,
                                                       LessonPosition::isLessonRunning, slot.learnerId)
                         : ReplaceSession<LibrarySessionData>(librarySessionData, librarySessionDataLoader,
                                                              isReadingRunning, slot.learnerId));
}

Exchange FetchRecord(int learnerId) {
  const WebResult<JSONNode> record = co_await LMSManager::Learners::FetchLearnerJSONAsync(learnerId);
  // Our next save will make the cached record look current, so its other document must be so too.
  if (record.value) LearnerCacheOperator::Refresh(*record.value);
  co_return record;
}

/// Compares the documents as they stood when the question was asked: what a lesson adds while the answer is
/// on its way doesn't make them newer.
Exchange CompareWithRecord(int learnerId, JSONNode lessons, JSONNode library) {
  const WebResult<JSONNode> record = co_await FetchRecord(learnerId);
  if (!record.value) co_return record;
  TakeOverIfNewer({learnerId, &lessonProgress}, *record.value, lessons);
  TakeOverIfNewer({learnerId, &libraryProgress}, *record.value, library);
  co_return record;
}

Exchange SendNow(Slot slot) {
  if (const JSONNode waiting = outbox()[slot]["document"]) {
    const WebResult<JSONNode> record = co_await FetchRecord(slot.learnerId);
    if (!record.value) co_return record;
    TakeOverIfNewer(slot, *record.value, waiting);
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

Exchange ExchangeAfter(std::optional<Exchange> earlier, std::function<Exchange()> exchange) {
  if (earlier && !earlier->isDone()) {
    // Each would wait out a time limit of its own, and a child who is chosen would wait for them all.
    if (const WebResult<JSONNode> result = co_await *earlier; result.isOutOfReach()) co_return result;
  }
  try {
    co_return co_await exchange();
  } catch (const std::exception& error) {
    co_return {.error = WebRequestError::ExceptionError(error)};
  }
}

/// One exchange at a time for each learner.
Exchange InTurn(int learnerId, std::function<Exchange()> exchange) {
  auto& last = RunState<std::map<int, std::optional<Exchange>>>()[learnerId];
  return *(last = ExchangeAfter(last, std::move(exchange)));
}

/// Of changes that pile up during an earlier exchange only the last is sent.
Exchange Send(Slot slot) {
  return InTurn(slot.learnerId, [slot] { return SendNow(slot); });
}

/// Missing unless the session is that learner's.
template <class Session>
JSONNode DocumentOf(const std::optional<Session>& session, int learnerId) {
  return session && session->learnerId == learnerId ? session->ToJSON() : JSONNode();
}

Task<APIAnswer> Save(std::optional<int> learnerId, const ProgressKind* kind, JSONNode document,
                     JSONNode level = {}) {
  if (!LearnerRecord::IsCurrent(learnerId))
    throw InvalidOperationError("The progress isn't the current learner's");
  const Slot slot{*learnerId, kind};
  outbox().Put(slot, std::move(document), std::move(level));
  const WebResult<JSONNode> result = co_await Send(slot);
  if (!result.error) ProgressSaver::SendUnsent();
  co_return result;
}

}  // namespace

void ProgressSaver::Start() { RunState<Listening>(); }
bool ProgressSaver::hasUnsent() { return !OwnSlots().empty(); }

Task<std::optional<WebRequestError>> ProgressSaver::SendUnsent() {
  for (const Slot slot : OwnSlots()) {
    if (!LMSManager::isAuthorized()) break;
    if (const WebResult<JSONNode> result = co_await Send(slot); result.isOutOfReach()) co_return result.error;
  }
  co_return std::nullopt;
}

Wait ProgressSaver::CatchUp() {
  const LMS::Learner* learner = LMSManager::currentLearner();
  if (!learner) return NextFrame();
  const int id = learner->id;
  const Exchange comparing =
      InTurn(id, std::bind(CompareWithRecord, id, DocumentOf(lessonSessionData->session, id),
                           DocumentOf(librarySessionData->session, id)));
  return Until([comparing, end = Time::unscaledNow() + catchUpSeconds] {
    return comparing.isDone() || Time::unscaledNow() >= end;
  });
}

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
