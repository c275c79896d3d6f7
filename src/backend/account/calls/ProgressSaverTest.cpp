/*
 * Makes progress on a test device, lets it travel to a back end that the tests can stop, start and
 * write to, and compares the stored record with the session in memory. Changes go in through the
 * shared `lessonSessionData` and `librarySessionData`; `Settle` or `RunConnected` then gives the
 * calls time, so a check of the stored record that comes before them sees the state before the
 * save. Other devices are played by writing to the same learner's record directly. The running
 * flags for lesson and reading decide whether a session may be replaced.
 */
#include "backend/account/calls/ProgressSaver.h"

#include "backend/account/calls/LearnerCacheOperator.h"
#include "backend/server/store/SQLite.h"
#include "backend/test/BackEndTest.h"
#include "engine/data/Format.h"
#include "engine/test/Finger.h"
#include "engine/web/Web.h"
#include "progress/LessonPosition.h"
#include "progress/LibrarySessionData.h"
#include "progress/LibraryVariables.h"
#include "progress/SessionData.h"

namespace TandrelBackend {
namespace {

using namespace std::chrono_literals;

// Each test starts with a signed-in family of two learners and Amira chosen, so an unqualified
// completion or game is hers until another learner is chosen or processed.
class Progress : public BackEndTest {
 protected:
  // The members declared below are initialized before this body runs, so the family is signed in
  // and `amira` is set by now.
  Progress() { backEnd.Choose(amira); }

  static void Complete(LessonStamp step) {
    lessonSessionData->ReportLessonStepCompletion({step, DateTime::Now()});
  }
  // Reads the session in memory, whereas `StoredPlace` asks the back end. The two differ while a
  // change is under way or a lesson holds on to its session.
  static LessonStamp Place() { return lessonSessionData->loadedSession().lastCompletedLessonActivity; }

  // Gives an empty text for a learner without stored lessons.
  std::string StoredPlace(int learner) {
    return backEnd.Stored(family, learner)["learning_data"]["last_completed_lesson_activity"].text();
  }

  // A negative `fromNow` puts the game in the past: `-1h` gives one that was played an hour ago.
  static LessonProgress::MinigameResult Game(LessonStamp step, TimeSpan fromNow = {}) {
    return {.lessonStamp = step, .timestamp = DateTime::Now() + fromNow, .minigameId = "WordSnap"};
  }

  /// Replaces what the back end holds, as another device or a restored copy does.
  void Store(const JSONNode& lessons) {
    // The request carries `learning_data` alone, so a test that changes library progress elsewhere
    // sends its own PATCH.
    backEnd.Ask(family, "PATCH", Format("learners/{0}", amira), JSONNode().Set("learning_data", lessons));
  }

  /// Saves as another device would, whose clock is off by that much.
  void CompleteElsewhere(LessonStamp step, TimeSpan fromNow, int games = 0) {
    const JSONNode stored = backEnd.Stored(family, amira)["learning_data"];
    // The other device normally knows all that is stored. Without stored lessons the record has no
    // members, and the copy starts from this device's session instead.
    auto session =
        stored.members().isEmpty() ? lessonSessionData->loadedSession() : LessonProgress::Session(stored);
    // The completion sets the place. Each game after it adds an entry to the history log, which is
    // what the size checks in the tests count.
    session.ReportLessonCompletion({step, DateTime::Now() + fromNow});
    while (games--) session.ReportMinigameResult(Game(step, fromNow));
    Store(session.ToJSON());
  }

  /// Long enough for what waits on the device to be sent again.
  void RunConnected() {
    // Thirty rounds of one second outlast the 20 seconds after which an unsent document is tried
    // again.
    for (int second = 0; second < 30; ++second) {
      Run(1);
      backEnd.Settle();
    }
  }

  void FetchTeam() { teamProcessor->ProcessAPISuccessResponse(backEnd.Run(*fetchTeamCaller).response); }

  // Must stay above `amira` and `ben`: members are initialized in the order of their declaration,
  // and both ids are read from it.
  const Family family = backEnd.SignInFamily({"Amira", "Ben"});
  const int amira = family.learners[0], ben = family.learners[1];
};

// Four completions follow each other without a pause for the answers, and the stored place has to
// be that of the last, 2-1-3. Switching to Ben and back then shows that neither session leaks into
// the other.
TEST_F(Progress, IsKeptForEachChildAndTheLastChangeHolds) {
  for (int step = 0; step < 4; ++step) Complete({2, 1, step});
  librarySessionData->ReportBookResult("sam", 2);
  backEnd.Settle();
  EXPECT_EQ(StoredPlace(amira), "2-1-3");
  EXPECT_EQ(backEnd.Stored(family, amira)["level"].integer(), 3);
  EXPECT_FALSE(ProgressSaver::hasUnsent());

  backEnd.Choose(ben);
  EXPECT_EQ(Place(), LessonStamp::initial);
  EXPECT_TRUE(librarySessionData->loadedSession().isNewSession());
  backEnd.Choose(amira);
  EXPECT_EQ(Place(), LessonStamp(2, 1, 3));
  EXPECT_EQ(librarySessionData->loadedSession().GetFinishedBooks(), std::vector<std::string>{"sam"});
}

TEST_F(Progress, ALateAnswerLeavesTheNextChildAlone) {
  Complete({1, 0, 0});
  // Makes Ben the current learner while the session in memory is still Amira's. The completion
  // after it therefore belongs to neither record: hers stays at 1-0-0 and his stays empty.
  learnerProcessor->ProcessAPISuccessResponse(backEnd.Stored(family, ben));
  Complete({1, 0, 1});  // from a game that hasn't noticed yet
  backEnd.Settle();

  EXPECT_EQ(StoredPlace(amira), "1-0-0");
  EXPECT_EQ(LMSManager::currentLearner()->lessonProgressJSON, JSONNode::Object());
  EXPECT_EQ(JSONNode::Parse(AccountVariables::learnerCache->value()), backEnd.Stored(family, ben));
  EXPECT_EQ(StoredPlace(ben), "");
}

// Amira's document is stored on the device when the save fails, and Ben's first save after the
// server's return takes it along.
TEST_F(Progress, WaitsOnTheDeviceAndGoesWithTheNextSave) {
  backEnd.Stop();
  Complete({0, 2, 0});
  backEnd.Settle();
  EXPECT_TRUE(ProgressSaver::hasUnsent());
  // Loads the session anew while the back end is down, so the place can only come from what the
  // device has kept.
  Await(sessionDataLoader->LoadAsync());
  EXPECT_EQ(Place(), LessonStamp(0, 2, 0));

  backEnd.Start();
  learnerProcessor->ProcessAPISuccessResponse(backEnd.Stored(family, ben));
  Await(sessionDataLoader->LoadAsync());
  Complete({0, 0, 0});
  backEnd.Settle();
  EXPECT_EQ(StoredPlace(amira), "0-2-0");
  EXPECT_EQ(StoredPlace(ben), "0-0-0");
  EXPECT_FALSE(ProgressSaver::hasUnsent());
}

// A refusal by the server isn't a network error, so it mustn't end the round of sending: Amira's
// document keeps failing, and Ben's, which waits as well, still has to arrive.
TEST_F(Progress, GoesWithinAMinuteOfTheServersReturnThoughASiblingsIsRefused) {
  // The trigger aborts each update of Amira's row and leaves Ben's alone.
  Server::SQLite(backEnd.folder.path + "/accounts.db")
      .Run(Format("CREATE TRIGGER refusing BEFORE UPDATE ON learners WHEN NEW.id = {0} BEGIN SELECT "
                  "RAISE(ABORT, 'a failure on purpose'); END",
                  amira)
               .c_str());
  Complete({0, 0, 0});
  backEnd.Settle();
  backEnd.Choose(ben);
  backEnd.Stop();
  Complete({0, 2, 0});
  backEnd.Settle();
  // Longer than the 20 seconds between attempts, so one falls into the time without a server.
  Run(25);  // it is tried again in vain
  backEnd.Settle();
  backEnd.Start();
  RunConnected();
  EXPECT_EQ(StoredPlace(ben), "0-2-0");
}

TEST_F(Progress, WhatIsDoneWhileASaveIsUnderWayIsSavedToo) {
  Complete({0, 0, 0});
  // Steps frame by frame instead of settling, to stop between the server's storing and the
  // device's receiving. The next completion then falls into a save that hasn't ended.
  while (StoredPlace(amira).empty()) {  // the server has it, and its answer is on the way
    app.Frame(0);
    Web::ReceiveAll();
  }
  Complete({0, 0, 1});
  backEnd.Settle();
  EXPECT_EQ(StoredPlace(amira), "0-0-1");
}

// While a lesson and a book are open, the session in memory lags behind what was done elsewhere.
// Its saves must add their games without moving the stored place back, and the session is replaced
// only after both have ended.
TEST_F(Progress, ATabletThatWasPutDownInsideALessonOrBookTakesNothingBack) {
  Complete({2, 1, 8});
  librarySessionData->ReportBookOnHold("sam", PresentationType::NormalFlow1Book, 0);
  backEnd.Settle();
  LessonPosition::isLessonRunning->value(true);
  Tandrel::LibraryVariables::isReadingRunning->value(true);

  CompleteElsewhere({2, 2, 2}, {}, 1);
  LibraryProgress::Session reading(backEnd.Stored(family, amira)["library_data"]);
  reading.BookPutOnHold("sam", PresentationType::NormalFlow1Book, 6);
  reading.BookFinished("tim", 4);
  // Repeated after `tim` is finished, so that the last report from elsewhere is `sam` at paragraph
  // 6. This device keeps reporting paragraph 0 and must end up with 6.
  reading.BookPutOnHold("sam", PresentationType::NormalFlow1Book, 6);
  backEnd.Ask(family, "PATCH", Format("learners/{0}", amira),
              JSONNode().Set("library_data", reading.ToJSON()));

  // Games 2-1-9 to 2-1-11 all lie before 2-2-2, so the stored place has to stay in every round.
  for (int step = 9; step < 12; ++step) {
    lessonSessionData->ReportMinigameResult(Game({2, 1, step}));
    librarySessionData->ReportBookOnHold("sam", PresentationType::NormalFlow1Book, 0);
    backEnd.Settle();
    EXPECT_EQ(StoredPlace(amira), "2-2-2");
  }
  LessonPosition::isLessonRunning->value(false);
  Tandrel::LibraryVariables::isReadingRunning->value(false);
  backEnd.Settle();
  EXPECT_EQ(Place(), LessonStamp(2, 2, 2));
  // One game from the other device and three from the loop; completions add no entry.
  EXPECT_EQ(lessonSessionData->session->lessonHistoryLog.size(), 4);
  EXPECT_EQ(librarySessionData->session->currentBookProgress->paragraphIndex, 6);
  EXPECT_EQ(librarySessionData->session->GetFinishedBooks(), std::vector<std::string>{"tim"});

  // Unlike the games above, a completion of an earlier step does move the place back, here from
  // 2-2-2 to 2-1-0.
  Complete({2, 1, 0});  // a grown-up has chosen to repeat the lesson
  backEnd.Settle();
  EXPECT_EQ(StoredPlace(amira), "2-1-0");
}

// Both sides have gone on separately. The place 4-0-0 wins by being farthest, though its time is
// the oldest of the three, and the history holds one game from each side. The finished book, which
// had waited too, is stored as well.
TEST_F(Progress, WhatWaitedIsJoinedWithWhatWasDoneElsewhere) {
  Complete({0, 0, 0});
  backEnd.Settle();
  backEnd.Stop();
  lessonSessionData->ReportMinigameResult(Game({0, 2, 0}, -1h));
  librarySessionData->ReportBookResult("sam", 2);
  backEnd.Settle();
  backEnd.Start();
  CompleteElsewhere({4, 0, 0}, -2h, 1);

  FetchTeam();
  backEnd.Choose(amira);
  backEnd.Settle();
  EXPECT_EQ(Place(), LessonStamp(4, 0, 0));
  EXPECT_EQ(lessonSessionData->session->lessonHistoryLog.size(), 2);
  EXPECT_EQ(backEnd.Stored(family, amira)["learning_data"], lessonSessionData->session->ToJSON());
  EXPECT_FALSE(backEnd.Stored(family, amira)["library_data"]["book_session"]["sam"].isMissing());
  EXPECT_FALSE(ProgressSaver::hasUnsent());
}

TEST_F(Progress, WhatALateSaveOfAnotherDeviceHasOverwrittenIsSentAgain) {
  Complete({2, 1, 8});
  backEnd.Settle();
  // Taken before game 2-1-9, so the session built from it below overwrites the record without that
  // game.
  const JSONNode old = backEnd.Stored(family, amira)["learning_data"];
  lessonSessionData->ReportMinigameResult(Game({2, 1, 9}));
  backEnd.Settle();
  LessonProgress::Session late(old);
  late.ReportMinigameResult(Game({2, 2, 0}));
  Store(late.ToJSON());

  // Fetching shows the device that game 2-1-9 is gone from the record; `SendUnsent` then brings it
  // back. Both games are in the log afterwards, and the farther place, 2-2-0, holds.
  ProgressSaver::CatchUp();
  backEnd.Settle();
  ProgressSaver::SendUnsent();
  backEnd.Settle();
  EXPECT_EQ(backEnd.Stored(family, amira)["learning_data"]["lesson_history_log"].elements().size(), 2);
  EXPECT_EQ(StoredPlace(amira), "2-2-0");
}

// A save first fetches and joins the record, then sends the result. The other device stores its
// game between these two steps, and neither of the two games may be lost.
TEST_F(Progress, TwoDevicesThatSaveAtTheSameMomentKeepEachOthersGames) {
  Complete({2, 1, 8});
  backEnd.Settle();
  lessonSessionData->ReportMinigameResult(Game({2, 1, 9}));
  Web::ReceiveAll();
  app.Frame(0);  // the record has been fetched and joined, and the save is about to leave
  CompleteElsewhere({2, 2, 0}, {}, 1);
  RunConnected();
  EXPECT_EQ(backEnd.Stored(family, amira)["learning_data"]["lesson_history_log"].elements().size(), 2);
  EXPECT_EQ(StoredPlace(amira), "2-2-0");
}

// First a restored record lacks the game while a finished book still waits on the device; signing
// in again has to bring back both. Then the record is restored once more with nothing waiting and
// the sibling chosen.
TEST_F(Progress, ARestartedDeviceMakesARestoredRecordWhole) {
  const JSONNode copy = backEnd.Stored(family, amira);
  lessonSessionData->ReportMinigameResult(Game({2, 1, 8}));
  backEnd.Settle();
  backEnd.Stop();
  librarySessionData->ReportBookResult("sam", 2);
  backEnd.Settle();
  backEnd.Start();
  Store(copy["learning_data"]);

  backEnd.SignIn(family);
  RunConnected();
  EXPECT_EQ(StoredPlace(amira), "2-1-8");
  EXPECT_TRUE(backEnd.Stored(family, amira)["library_data"]["book_session"]["sam"]);

  Store(copy["learning_data"]);
  // Gives the record its old modification time too, as a restored copy would have.
  backEnd.server->accounts.Amend(Server::Store::Learners, amira,
                                 JSONNode().Set("last_modified", copy["last_modified"]));
  backEnd.SignIn(family);
  backEnd.Choose(ben);  // nothing waits, and Ben's record takes the place of the cached one
  RunConnected();
  EXPECT_EQ(StoredPlace(amira), "2-1-8");
}

TEST_F(Progress, AnOpenDeviceMendsAPlaceThatWasDamagedInTheBackEnd) {
  lessonSessionData->ReportMinigameResult(Game({2, 1, 8}));
  backEnd.Settle();
  // The pattern includes the end of the key, so 2-1-8 is changed only where it is the value of a
  // key that ends in `activity`.
  Server::SQLite(backEnd.folder.path + "/accounts.db")
      .Run("UPDATE progress SET record = replace(record, 'activity\":\"2-1-8', 'activity\":\"2-1p8')");
  ASSERT_EQ(StoredPlace(amira), "2-1p8");
  // The damage is done once. The second round checks that the mended place stays as it is.
  for (int times = 0; times < 2; ++times) {
    ProgressSaver::CatchUp();
    RunConnected();
    EXPECT_EQ(StoredPlace(amira), "2-1-8");
    EXPECT_EQ(Place(), LessonStamp(2, 1, 8));
  }
}

TEST_F(Progress, AChildWhoseRecordWasDamagedIsBackOnceTheBackEndHasMendedIt) {
  lessonSessionData->ReportMinigameResult(Game({2, 1, 8}));
  backEnd.Settle();
  backEnd.Choose(ben);
  // Replaces the first digit of the year with a letter. The time can't be parsed then, and
  // choosing the learner throws until the back end has been started again.
  Server::SQLite(backEnd.folder.path + "/accounts.db")
      .Run(
          "UPDATE progress SET record = replace(record, 'activity_timestamp\":\"2', "
          "'activity_timestamp\":\"r')");
  FetchTeam();
  EXPECT_THROW(backEnd.Choose(amira), FormatError);
  backEnd.Stop();
  backEnd.Start();
  FetchTeam();
  backEnd.Choose(amira);
  EXPECT_EQ(Place(), LessonStamp(2, 1, 8));
}

// The device is about to send 2-1-8 again because the record lost it, when a completion of 2-1-0
// arrives from elsewhere. The newer decision must win, both with and without another game played
// here meanwhile.
TEST_F(Progress, AGrownUpsSetBackHoldsThoughADeviceIsMakingARestoredRecordWhole) {
  const JSONNode copy = backEnd.Stored(family, amira)["learning_data"];
  for (const bool isInGame : {false, true}) {
    lessonSessionData->ReportMinigameResult(Game({2, 1, 8}));
    backEnd.Settle();
    // Read before the record is put back, so the set-back comes from a device that knew of 2-1-8.
    LessonProgress::Session elsewhere(backEnd.Stored(family, amira)["learning_data"]);
    Store(copy);
    ProgressSaver::CatchUp();
    backEnd.Settle();  // what the record has lost waits to be sent

    elsewhere.ReportLessonCompletion({{2, 1, 0}, DateTime::Now()});
    Store(elsewhere.ToJSON());
    if (isInGame) lessonSessionData->ReportMinigameResult(Game({2, 1, 9}));
    RunConnected();
    EXPECT_EQ(StoredPlace(amira), "2-1-0") << isInGame;
  }
}

// The open lesson keeps its session, but the device has seen each set-back before the network
// goes. Three games played offline go on from the session's own place and mustn't undo it. Three
// set-backs with three games each make the nine entries.
TEST_F(Progress, AGrownUpsSetBackThatADeviceHasSeenInALessonHoldsWithoutANetworkToo) {
  Complete({2, 1, 8});
  backEnd.Settle();
  LessonPosition::isLessonRunning->value(true);
  for (const LessonStamp back : {LessonStamp{2, 1, 0}, LessonStamp{2, 0, 0}, LessonStamp{1, 3, 0}}) {
    CompleteElsewhere(back, {});
    ProgressSaver::CatchUp();
    backEnd.Settle();
    backEnd.Stop();
    for (int game = 0; game < 3; ++game) {
      lessonSessionData->ReportMinigameResult(Game(Place().IncrementStep()));
      backEnd.Settle();
    }
    backEnd.Start();
    RunConnected();
    EXPECT_EQ(StoredPlace(amira), back.ToString());
  }
  LessonPosition::isLessonRunning->value(false);
  backEnd.Settle();
  EXPECT_EQ(Place(), LessonStamp(1, 3, 0));
  EXPECT_EQ(lessonSessionData->session->lessonHistoryLog.size(), 9);
}

TEST_F(Progress, ADeviceThatWasLeftOpenGoesOnFromWhereTheChildHasGot) {
  BoolVariable& isLessonRunning = *LessonPosition::isLessonRunning;
  // Two games and a place far ahead, both an hour old. The four newer games here must not win by
  // their time or number; with the later game 4-0-1 the log has 2 + 4 + 1 = 7 entries.
  CompleteElsewhere({4, 0, 0}, -1h, 2);
  isLessonRunning.value(true);
  for (int step = 0; step < 4; ++step) {  // more games than there, but in a session that was behind
    lessonSessionData->ReportMinigameResult(Game({0, 0, step}));
    backEnd.Settle();
    EXPECT_EQ(StoredPlace(amira), "4-0-0");
  }
  isLessonRunning.value(false);
  backEnd.Settle();
  EXPECT_EQ(Place(), LessonStamp(4, 0, 0));
  lessonSessionData->ReportMinigameResult(Game({4, 0, 1}));
  backEnd.Settle();
  EXPECT_EQ(StoredPlace(amira), "4-0-1");
  EXPECT_EQ(backEnd.Stored(family, amira)["learning_data"]["lesson_history_log"].elements().size(), 7);
}

// The other device's clock is 9000 hours ahead, then two minutes ahead, then an hour behind. Each
// completion is one step farther, and this device has nothing of its own to defend, so it follows
// every time, even when the newest step bears the oldest time.
TEST_F(Progress, ADeviceThatHasDoneNothingTakesOverWhateverTheClocksSay) {
  LessonStamp there{0, 0, 0};
  for (const TimeSpan clockThere : {TimeSpan(9000h), TimeSpan(2min), TimeSpan(-1h)}) {
    there = there.IncrementStep();
    CompleteElsewhere(there, clockThere);
    ProgressSaver::CatchUp();
    backEnd.Settle();
    EXPECT_EQ(Place(), there);
  }
}

TEST_F(Progress, ALateAnswerThatBringsNothingNewCostsNoLesson) {
  // Plays steps 0 and 1 of a lesson and expects the second to be stored. If a late answer replaced
  // the session with an older one, the place would fall short of that.
  const auto playLesson = [&](int lesson) {
    LessonPosition::isLessonRunning->value(true);
    for (int step = 0; step < 2; ++step) {
      lessonSessionData->ReportMinigameResult(Game({0, lesson, step}));
      backEnd.Settle();
    }
    LessonPosition::isLessonRunning->value(false);
    backEnd.Settle();
    EXPECT_EQ(StoredPlace(amira), LessonStamp(0, lesson, 1).ToString());
  };
  Complete({0, 0, 0});
  ProgressSaver::CatchUp();  // it waits behind a save, which takes the lesson's first game along
  playLesson(1);

  CompleteElsewhere({0, 1, 9}, -1h, 1);
  ProgressSaver::CatchUp();
  ProgressSaver::CatchUp();  // this one is answered when the child has gone on from the first one's record
  // Stops as soon as the first answer is taken, so that the second is still due when lesson 2
  // begins.
  while (Place() != LessonStamp(0, 1, 9)) {
    Web::ReceiveAll();
    app.Frame(0);
  }
  playLesson(2);
}

TEST_F(Progress, TheLessonsStartWhereAnotherDeviceHasLeftOff) {
  Play("Lessons");
  backEnd.Settle();
  Run(1);
  CompleteElsewhere({1, 2, 0}, -1h, 1);
  // The first press finds that the child is farther on elsewhere and starts no lesson; the second
  // starts it at the new place. The middle number of 1-2-0 is the lesson index checked below.
  for (int press = 0; press < 2; ++press) {
    EXPECT_FALSE(LessonPosition::isLessonRunning->value());
    Finger::Tap(*Finger::Find("Start"));
    for (int step = 0; step < 10; ++step) {
      Run(.1f);
      backEnd.Settle();
    }
  }
  EXPECT_TRUE(LessonPosition::isLessonRunning->value());
  EXPECT_EQ(LessonPosition::lessonIndex->value(), 2);
}

TEST_F(Progress, TheShipOpensTheLibraryOnceAnotherDeviceHasFinishedTheFirstLevel) {
  Play("ShipDashboard");
  backEnd.Settle();
  CompleteElsewhere({1, 0, 0}, -1h);
  const auto open = [&](const char* button) {
    Finger::Tap(*Finger::Find(button));
    Run(1);
    return app.scenes.active()->name();
  };
  // The session here doesn't know of the finished level yet, so the library stays shut and a
  // message has to be closed. Returning from the pause makes the app ask for news.
  EXPECT_EQ(open("Library"), "ShipDashboard");
  open("OK");
  app.TellPause(false);  // the tablet is taken up again
  backEnd.Settle();
  EXPECT_EQ(open("Library"), "Library");
}

TEST_F(Progress, AnotherAccountGetsNeitherTheChildNorWhatWaitsForIt) {
  const Family bob = backEnd.Register({"Chloe"}, "bob@example.org");
  AccountVariables::learnerId->SetValue(ben);
  // Left unfinished on purpose: the change of account overtakes it, and its result must be an
  // error instead of a learner of the former account.
  const Task<APIAnswer> choice = chooseLearnerCaller->APICallAsync();
  Complete({0, 2, 0});
  backEnd.SignIn(bob);
  EXPECT_THROW(choice.Result(), InvalidOperationError);
  EXPECT_FALSE(LMSManager::currentLearner());
  EXPECT_FALSE(ProgressSaver::hasUnsent());

  backEnd.SignIn(family);
  EXPECT_EQ(StoredPlace(amira), "0-2-0");
}

TEST_F(Progress, TheCacheServesWhileTheTeamTellsTheSameTime) {
  Complete({0, 1, 0});
  FetchTeam();
  backEnd.Stop();
  // Without a session in memory and without a server, the place can only come from the cache.
  lessonSessionData->session.reset();
  backEnd.Choose(amira);
  EXPECT_EQ(Place(), LessonStamp(0, 1, 0));

  backEnd.Start();
  CompleteElsewhere({3, 0, 0}, 1h);
  // Brings the record's new time, which no longer matches the cache, so choosing Amira has to
  // fetch her record.
  FetchTeam();
  backEnd.Choose(amira);
  EXPECT_EQ(Place(), LessonStamp(3, 0, 0));
}

TEST_F(Progress, ADamagedCacheShutsNobodyOut) {
  // The texts fail at different depths: a string and an array in place of an object, an object
  // that breaks off, and a whole one whose lesson place can't be read.
  for (const char* text : {"\"\"", "{\"id\": 7, ", "[1]",
                           R"({"id":7,"learning_data":{"last_completed_lesson_activity":"a-b-c"}})"}) {
    AccountVariables::learnerCache->SetValue(text);
    backEnd.Choose(ben);
    EXPECT_EQ(LearnerCacheOperator::cachedLearnerId(), ben) << text;
  }
}

TEST_F(Progress, ReadingTimeBeginsAnewForAnotherChildOnly) {
  FloatVariable& time = *Tandrel::LibraryVariables::remainingReadingTime;
  time.SetValue(-7);
  Complete({0, 0, 0});
  backEnd.Choose(amira);
  // Amira was the current learner already, so choosing her again must leave the time as it is.
  EXPECT_EQ(time.value(), -7);
  backEnd.Choose(ben);
  EXPECT_EQ(time.value(), time.initialValue);
}

}  // namespace
}  // namespace TandrelBackend
