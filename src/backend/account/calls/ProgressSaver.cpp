#include "backend/account/calls/ProgressSaver.h"

#include <algorithm>

#include "backend/account/calls/AccountVariables.h"
#include "backend/account/calls/LearnerCacheOperator.h"
#include "backend/account/calls/ProgressOutbox.h"
#include "backend/lms/LMSManager.h"
#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "progress/LearnerRecord.h"
#include "progress/LessonPosition.h"
#include "progress/LibrarySessionData.h"
#include "progress/LibraryVariables.h"
#include "progress/ProgressVersions.h"
#include "progress/SessionData.h"

namespace TandrelBackend {

using LMS::lessonProgress, LMS::libraryProgress, LMS::ProgressKind;
using Tandrel::LibraryVariables::isReadingRunning;

namespace {

constexpr double retrySeconds = 20, catchUpSeconds = 2;

/// A fetch or a save of a learner's record, with its answer.
using Exchange = Task<WebResult<JSONNode>>;

using Slot = ProgressOutbox::Slot;

ProgressOutbox& outbox() { return RunState<ProgressOutbox>(); }

JSONNode LMS::Learner::* DocumentOf(Slot slot) {
  return slot.isOfLessons() ? &LMS::Learner::lessonProgressJSON : &LMS::Learner::libraryProgressJSON;
}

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

/// The back end's document, with what this device hasn't sent yet.
JSONNode Latest(Slot slot, const JSONNode& stored) {
  const JSONNode& unsent = outbox()[slot];
  return unsent ? ProgressVersions{stored, unsent["document"], unsent["origin"]}.Join() : stored;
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

/// The documents from which the running sessions were loaded, where another device's newer ones have taken
/// their place in the learner's record.
struct OutdatedSessions {
  std::map<std::string, JSONNode> origins;
};

/// The current learner, if the document is theirs.
const LMS::Learner* OwnerOf(Slot slot) {
  const LMS::Learner* learner = LMSManager::currentLearner();
  return learner && learner->id == slot.learnerId ? learner : nullptr;
}

/// The back end's document as this device has last seen it, before any loss of games there; missing when it
/// doesn't know the learner.
JSONNode LastSeen(Slot slot) {
  if (const LMS::Learner* learner = OwnerOf(slot)) return learner->*DocumentOf(slot);
  return LearnerCacheOperator::CachedRecordOf(slot.learnerId)[slot.kind->documentKey];
}

/// The back end's document from which this device's session was loaded.
JSONNode OriginOf(Slot slot) {
  const auto& origins = RunState<OutdatedSessions>().origins;
  const auto origin = origins.find(slot.key());
  return origin == origins.end() ? LastSeen(slot) : origin->second;
}

/// Loads the session anew from the learner's record. It waits until no lesson or reading runs, since that
/// would write its own place into the new session.
template <class Data>
Routine ReplaceSession(Ref<Data> data, Ref<ILoadable> loader, Ref<BoolVariable> isInUse, Slot slot) {
  while (isInUse->value()) co_await NextFrame();
  RunState<OutdatedSessions>().origins.erase(slot.key());
  if (!OwnerOf(slot) || !data->session) co_return;
  const JSONNode stored = OwnerOf(slot)->*DocumentOf(slot);
  if (outbox()[slot]) outbox().Put(slot, Latest(slot, stored), stored);
  co_await loader->LoadAsync();
  data->onTakenOver();
}

/// Joins the back end's document with this device's. What only this device has is sent again: the back end
/// may have lost it and gone back to an earlier copy. If the session lacks something, it is replaced.
void Join(Slot slot, const JSONNode& record) {
  const JSONNode& stored = record[slot.kind->documentKey];
  const LMS::Learner* current = OwnerOf(slot);
  const bool isWaiting = bool(outbox()[slot]);
  const JSONNode own = isWaiting ? outbox()[slot]["document"] : LastSeen(slot);
  const ProgressVersions versions{stored, own, isWaiting ? outbox()[slot]["origin"] : own};
  const JSONNode joined = versions.Join();
  // The device lacks nothing, and what the back end lacks is waiting already.
  if (SayTheSame(joined, own) && (isWaiting || SayTheSame(own, stored))) return;
  const JSONNode origin = versions.NextOrigin();
  if (!SayTheSame(joined, stored)) {
    outbox().Put(slot, joined, origin);
  } else if (isWaiting) {
    outbox().Remove(slot);
  }
  if (!current) return;
  const bool isNewlyOutdated =
      RunState<OutdatedSessions>().origins.try_emplace(slot.key(), OriginOf(slot)).second;
  LMS::Learner learner = *current;
  learner.*DocumentOf(slot) = origin;
  LMSManager::LoadLearner(std::move(learner));
  if (!isNewlyOutdated) return;  // its replacement is under way
  RunState<Listening>().component->StartRoutine(
      slot.isOfLessons() ? ReplaceSession<SessionData>(lessonSessionData, sessionDataLoader,
                                                       LessonPosition::isLessonRunning, slot)
                         : ReplaceSession<LibrarySessionData>(librarySessionData, librarySessionDataLoader,
                                                              isReadingRunning, slot));
}

/// Joins both documents, also when only one is to be sent: the cached record, which then counts as up to
/// date, holds both.
void JoinBoth(const JSONNode& record) {
  for (const ProgressKind* kind : {&lessonProgress, &libraryProgress})
    Join({record["id"].integer(), kind}, record);
  LearnerCacheOperator::Refresh(record);
}

Exchange JoinWithRecord(int learnerId) {
  const WebResult<JSONNode> record = co_await LMSManager::Learners::FetchLearnerJSONAsync(learnerId);
  if (record.value) JoinBoth(*record.value);
  co_return record;
}

/// The back end refuses the entry when the record has been modified since that time.
Exchange SendEntry(Slot slot, const JSONNode& entry, const std::string& lastModified) {
  using Learners = LMSManager::Learners;
  const JSONNode& document = entry["document"];
  if (!slot.isOfLessons())
    return Learners::UpdateLearnerLibraryProgress(slot.learnerId, document, lastModified);
  return Learners::UpdateLessonProgress(slot.learnerId, document, entry["level"].integer(), lastModified);
}

Exchange SendNow(Slot slot) {
  if (!outbox()[slot]) co_return {JSONNode::Object()};
  const WebResult<JSONNode> record = co_await JoinWithRecord(slot.learnerId);
  if (!record.value) co_return record;
  const JSONNode entry = outbox()[slot];
  if (!entry) co_return {JSONNode::Object()};

  const JSONNode& document = entry["document"];
  const WebResult<JSONNode> result = co_await SendEntry(slot, entry, (*record.value)["last_modified"].text());
  if (!result.value) co_return result;
  if (const JSONNode latest = outbox()[slot]; latest == entry) {
    outbox().Remove(slot);
  } else if (!RunState<OutdatedSessions>().origins.contains(slot.key())) {
    outbox().Put(slot, latest["document"], document);
  }
  LMSManager::UpdateLearnerLastModified(slot.learnerId, *slot.kind, *result.value, document);
  LearnerCacheOperator::UpdateLearnerProgress(slot.learnerId, *slot.kind, *result.value, document);
  co_return result;
}

Exchange ExchangeAfter(std::optional<Exchange> earlier, std::function<Exchange()> exchange) {
  if (earlier && !earlier->isDone()) {
    // When the back end can't be reached, all that wait fail together. If each waited out its own time limit,
    // a child who has just been chosen would wait for all of them.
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

Task<APIAnswer> Save(std::optional<int> learnerId, const ProgressKind* kind, JSONNode document) {
  if (!LearnerRecord::IsCurrent(learnerId))
    throw InvalidOperationError("The progress isn't the current learner's");
  const Slot slot{*learnerId, kind};
  outbox().Put(slot, std::move(document), OriginOf(slot));
  const WebResult<JSONNode> result = co_await Send(slot);
  if (!result.error) ProgressSaver::SendUnsent();
  co_return result;
}

}  // namespace

void ProgressSaver::Start() { RunState<Listening>(); }
bool ProgressSaver::hasUnsent() { return !OwnSlots().empty(); }

Task<> ProgressSaver::SendUnsent() {
  for (const Slot slot : OwnSlots()) {
    if (!LMSManager::isAuthorized()) break;
    if (const WebResult<JSONNode> result = co_await Send(slot); result.isOutOfReach()) break;
  }
}

JSONNode ProgressSaver::WithUnsent(JSONNode record) {
  for (const ProgressKind* kind : {&lessonProgress, &libraryProgress})
    record.Set(kind->documentKey, Latest({record["id"].integer(), kind}, record[kind->documentKey]));
  return record;
}

Task<WebResult<JSONNode>> ProgressSaver::FetchRecord(int learnerId) {
  const std::string cache = AccountVariables::learnerCache->value();
  const WebResult<JSONNode> record = co_await LMSManager::Learners::FetchLearnerJSONAsync(learnerId);
  // A save may have overtaken the record on its way here.
  if (record.value && AccountVariables::learnerCache->value() == cache &&
      LearnerCacheOperator::CachedRecordOf(learnerId))
    JoinBoth(*record.value);
  co_return record;
}

Wait ProgressSaver::CatchUp() {
  const LMS::Learner* learner = LMSManager::currentLearner();
  if (!learner) return NextFrame();
  const Exchange joining = InTurn(learner->id, [id = learner->id] { return JoinWithRecord(id); });
  return Until([joining, end = Time::unscaledNow() + catchUpSeconds] {
    return joining.isDone() || Time::unscaledNow() >= end;
  });
}

Task<APIAnswer> UpdateLessonProgressAPICaller::APICallAsync() {
  const LessonProgress::Session& session = lessonSessionData->loadedSession();
  co_return co_await Save(session.learnerId, &lessonProgress, session.ToJSON());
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
