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

/// A learner's progress document on this device, with all that was done here and seen of other devices.
struct Copy {
  JSONNode own;
  JSONNode origin;  ///< The back end's document from which it has come.
};

/// Both are missing when the device doesn't know the learner.
Copy CopyOf(Slot slot) {
  if (const JSONNode& unsent = outbox()[slot]) return {unsent["document"], unsent["origin"]};
  const JSONNode stored = LearnerCacheOperator::CachedRecordOf(slot.learnerId)[slot.kind->documentKey];
  return {stored, stored};
}

std::optional<LearnerRecord> CurrentRecord() {
  const LMS::Learner* learner = LMSManager::currentLearner();
  if (!learner) return std::nullopt;
  return LearnerRecord{learner->id, CopyOf({learner->id, &lessonProgress}).own,
                       CopyOf({learner->id, &libraryProgress}).own};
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

/// The running sessions that lack something of the device's copy, each as it was when it was last joined with
/// that copy.
struct OutdatedSessions {
  std::map<std::string, JSONNode> documents;
};

/// Loads the session anew from the device's copy. It waits until no lesson or reading runs, since that would
/// write its own place into the new session.
template <class Data>
Routine ReplaceSession(Ref<Data> data, Ref<ILoadable> loader, Ref<BoolVariable> isInUse, Slot slot) {
  while (isInUse->value()) co_await NextFrame();
  RunState<OutdatedSessions>().documents.erase(slot.key());
  if (!LearnerRecord::IsCurrent(slot.learnerId) || !data->session) co_return;
  co_await loader->LoadAsync();
  data->onTakenOver();
}

/// Joins the back end's document with this device's copy. What the back end lacks is sent again: it may have
/// lost that and gone back to an earlier copy. Returns whether the session has become outdated.
bool Join(Slot slot, const JSONNode& stored) {
  const Copy copy = CopyOf(slot);
  const ProgressVersions versions{stored, copy.own, copy.origin};
  const JSONNode joined = versions.Join();
  if (SayTheSame(joined, stored)) {
    outbox().Remove(slot);
  } else {
    outbox().Put(slot, joined, versions.NextOrigin());
  }
  return LearnerRecord::IsCurrent(slot.learnerId) && !SayTheSame(joined, copy.own) &&
         RunState<OutdatedSessions>().documents.try_emplace(slot.key(), copy.own).second;
}

/// Joins both documents, also when only one is to be sent: the cached record, which then counts as up to
/// date, holds both.
void JoinBoth(const JSONNode& record) {
  const Slot lessons{record["id"].integer(), &lessonProgress}, library{lessons.learnerId, &libraryProgress};
  const bool areLessonsOutdated = Join(lessons, record[lessonProgress.documentKey]),
             isLibraryOutdated = Join(library, record[libraryProgress.documentKey]);
  LearnerCacheOperator::Refresh(record);
  Component& component = *RunState<Listening>().component;
  if (areLessonsOutdated)
    component.StartRoutine(ReplaceSession<SessionData>(lessonSessionData, sessionDataLoader,
                                                       LessonPosition::isLessonRunning, lessons));
  if (isLibraryOutdated)
    component.StartRoutine(ReplaceSession<LibrarySessionData>(librarySessionData, librarySessionDataLoader,
                                                              isReadingRunning, library));
}

Exchange SendNow(Slot slot) {
  if (!outbox()[slot]) co_return {JSONNode::Object()};
  const WebResult<JSONNode> record = co_await ProgressSaver::FetchRecord(slot.learnerId);
  if (!record.value) co_return record;
  const JSONNode entry = outbox()[slot];
  if (!entry) co_return {JSONNode::Object()};

  // The back end refuses the save when the record has been modified since it was fetched.
  const std::string lastModified = (*record.value)["last_modified"].text();
  const JSONNode& document = entry["document"];
  const WebResult<JSONNode> result =
      co_await (slot.isOfLessons() ? LMSManager::Learners::UpdateLessonProgress(
                                         slot.learnerId, document, entry["level"].integer(), lastModified)
                                   : LMSManager::Learners::UpdateLearnerLibraryProgress(
                                         slot.learnerId, document, lastModified));
  if (!result.value) co_return result;
  if (const JSONNode latest = outbox()[slot]; latest == entry) {
    outbox().Remove(slot);
  } else if (latest) {  // else a fetch has found the document saved, and has taken it out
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

/// Sends the session's change. An outdated session is joined with the device's copy as if it were that of one
/// more device.
Task<APIAnswer> Save(std::optional<int> learnerId, const ProgressKind* kind, JSONNode session) {
  if (!LearnerRecord::IsCurrent(learnerId))
    throw InvalidOperationError("The progress isn't the current learner's");
  const Slot slot{*learnerId, kind};
  const Copy copy = CopyOf(slot);
  auto& outdated = RunState<OutdatedSessions>().documents;
  const auto before = outdated.find(slot.key());
  if (before == outdated.end()) {
    outbox().Put(slot, std::move(session), copy.origin);
  } else {
    outbox().Put(slot, ProgressVersions{copy.own, session, before->second}.Join(), copy.origin);
    before->second = std::move(session);
  }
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
  for (const ProgressKind* kind : {&lessonProgress, &libraryProgress}) {
    if (const JSONNode& unsent = outbox()[{record["id"].integer(), kind}])
      record.Set(kind->documentKey, unsent["document"]);
  }
  return record;
}

Task<WebResult<JSONNode>> ProgressSaver::FetchRecord(int learnerId) {
  const std::string cache = AccountVariables::learnerCache->value();
  WebResult<JSONNode> record = co_await LMSManager::Learners::FetchLearnerJSONAsync(learnerId);
  if (!record.value) co_return record;
  // A save or another fetch may have overtaken the record on its way here.
  const JSONNode cached = LearnerCacheOperator::CachedRecordOf(learnerId);
  if (AccountVariables::learnerCache->value() != cache &&
      cached["last_modified"].text() > (*record.value)["last_modified"].text()) {
    record.value = cached;
  } else {
    JoinBoth(*record.value);
  }
  co_return record;
}

Wait ProgressSaver::CatchUp() {
  const LMS::Learner* learner = LMSManager::currentLearner();
  if (!learner) return NextFrame();
  const Exchange joining = InTurn(learner->id, [id = learner->id] { return ProgressSaver::FetchRecord(id); });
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
