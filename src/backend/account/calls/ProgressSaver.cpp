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

/// A fetch or a save of a learner's record, with its answer.
using Exchange = Task<WebResult<JSONNode>>;

/// One document of one learner.
struct Slot {
  int learnerId;
  const ProgressKind* kind;

  bool isOfLessons() const { return kind == &lessonProgress; }
  std::string key() const { return Format("{0} {1}", learnerId, kind->documentKey); }
  const char* timeKey() const {
    return isOfLessons() ? "last_completed_lesson_activity_timestamp" : "last_session_timestamp";
  }
  JSONNode LMS::Learner::* document() const {
    return isOfLessons() ? &LMS::Learner::lessonProgressJSON : &LMS::Learner::libraryProgressJSON;
  }
};

/// The documents that the back end doesn't have yet. `unsentProgress` keeps them from run to run.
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

/// The waiting documents of the signed-in account's learners. Those of another account wait until it signs in
/// again.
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

/// Counts the games played in all lessons, or the books read to their end.
size_t CountDone(Slot slot, const JSONNode& document) {
  const JSONNode &games = document["lesson_history_log"], &books = document["book_session"];
  if (slot.isOfLessons()) return games.isArray() ? games.elements().size() : 0;
  size_t count = 0;
  if (books.isObject()) {
    for (const auto& [id, book] : books.members()) count += book["read_count"].integer();
  }
  return count;
}

/// How far the child has got in a document.
struct Standing {
  size_t done;
  std::optional<DateTime> time;

  Standing(Slot slot, const JSONNode& document)
      : done(CountDone(slot, document)), time(DateTime::Parse(document[slot.timeKey()].text())) {}
  bool operator==(const Standing&) const = default;

  /// Device clocks can be wrong, so the time only settles a tie, and a time in the future never wins.
  bool IsNewerThan(const Standing& other) const {
    return done != other.done ? done > other.done : time <= DateTime::Now() && time > other.time;
  }
};

JSONNode Latest(Slot slot, const JSONNode& saved) {
  const JSONNode& unsent = outbox()[slot]["document"];
  return unsent && !Standing(slot, saved).IsNewerThan({slot, unsent}) ? unsent : saved;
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

/// Loads the session anew from the learner's record. Until then the session has no learner id, and so is
/// never saved. A running lesson or reading ends first, or it would write its own place into the new session.
template <class Data>
Routine ReplaceSession(Ref<Data> data, Ref<ILoadable> loader, Ref<BoolVariable> isInUse, int learnerId) {
  if (!data->session || data->session->learnerId != learnerId) co_return;
  data->session->learnerId.reset();
  while (isInUse->value()) co_await NextFrame();
  if (!LearnerRecord::IsCurrent(learnerId)) co_return;
  co_await loader->LoadAsync();
  data->onTakenOver();
}

/// Whether another device has taken the child further than this one's document. The current learner holds
/// the document that this device last loaded or saved, which tells without any clock who has changed it.
bool IsAhead(Slot slot, const Standing& stored, const Standing& own) {
  if (!LearnerRecord::IsCurrent(slot.learnerId)) return stored.IsNewerThan(own);
  const Standing known(slot, LMSManager::currentLearner()->*slot.document());
  if (stored == known) return false;
  return own == known ? stored.time && stored.done >= own.done : stored.IsNewerThan(own);
}

/// Drops this device's document for the one in the back end's record, if that is ahead.
void TakeOverIfAhead(Slot slot, const JSONNode& record, const JSONNode& ownDocument) {
  const JSONNode& stored = record[slot.kind->documentKey];
  if (!IsAhead(slot, {slot, stored}, {slot, ownDocument})) return;
  outbox().Remove(slot);
  if (!LearnerRecord::IsCurrent(slot.learnerId)) return;
  LMS::Learner learner = *LMSManager::currentLearner();
  learner.*slot.document() = stored;  // the other document stays the one that its session came from
  LMSManager::LoadLearner(std::move(learner));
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
Exchange CompareWithRecord(LearnerRecord own) {
  const WebResult<JSONNode> record = co_await FetchRecord(own.id);
  if (!record.value) co_return record;
  TakeOverIfAhead({own.id, &lessonProgress}, *record.value, own.lessonProgressJSON);
  TakeOverIfAhead({own.id, &libraryProgress}, *record.value, own.libraryProgressJSON);
  co_return record;
}

Exchange SendNow(Slot slot) {
  if (const JSONNode waiting = outbox()[slot]["document"]) {
    const WebResult<JSONNode> record = co_await FetchRecord(slot.learnerId);
    if (!record.value) co_return record;
    TakeOverIfAhead(slot, *record.value, waiting);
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
    // Fail with the earlier exchange: each would else wait out its own time limit, and a chosen child all of
    // them.
    if (const WebResult<JSONNode> result = co_await *earlier; result.isOutOfReach()) co_return result;
  }
  try {
    co_return co_await exchange();
  } catch (const std::exception& error) {
    co_return {.error = WebRequestError::ExceptionError(error)};
  }
}

/// Runs the exchange after the learner's earlier ones have ended.
Exchange InTurn(int learnerId, std::function<Exchange()> exchange) {
  auto& last = RunState<std::map<int, std::optional<Exchange>>>()[learnerId];
  return *(last = ExchangeAfter(last, std::move(exchange)));
}

/// Sends the slot's latest document; changes that piled up during an earlier exchange go as one.
Exchange Send(Slot slot) {
  return InTurn(slot.learnerId, [slot] { return SendNow(slot); });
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
  const std::optional<LearnerRecord> own = CurrentRecord();
  if (!own) return NextFrame();
  const Exchange comparing = InTurn(own->id, [own] { return CompareWithRecord(*own); });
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
