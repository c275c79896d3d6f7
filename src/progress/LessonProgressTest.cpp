#include "engine/core/Time.h"
#include "engine/test/TestApp.h"
#include "minigame/models/MinigameInfo.h"
#include "progress/LearnerCurriculum.h"
#include "progress/LearnerProgress.h"
#include "progress/LearnerRecord.h"
#include "progress/LessonPosition.h"
#include "progress/LessonProgressCondition.h"
#include "progress/LibrarySessionData.h"
#include "progress/MinigameIDUpdater.h"
#include "progress/MinigameVariables.h"
#include "progress/SessionData.h"

namespace Tandrel {

using namespace LessonProgress;
using namespace MinigameVariables;

class LessonProgressTest : public TestApp {
 protected:
  LessonProgressTest() {
    WallClock::Set(DateTime(2024, 5, 9, 8).ticks(), TimeSpan(std::chrono::hours(2)).ticks());
    LearnerRecord::Subscribe([this] { return learner; });
    app.scenes.persistent().Add<SessionDataValueChangeListener>()->onValueChange += [this] { ++saves; };
  }
  void Choose(int id, JSONNode progress) {
    learner = {id, std::move(progress)};
    Await(sessionDataLoader->LoadAsync());
  }
  static Session& session() { return lessonSessionData->loadedSession(); }
  static void PlayInLesson(const std::string& game, int level, int complexity, MinigameStats stats) {
    LessonPosition::isLessonRunning->value(true);
    LessonPosition::levelIndex->value(level);
    minigameId->value(game);
    complexityIndex->value(complexity);
    learnerProgressReporter->ReportMinigameResult(stats, false);
  }

  const JSONNode stored = JSONNode::Parse(R"({
    "session_version": 2, "curriculum_track": "core", "curriculum_version": 3,
    "last_completed_lesson_activity": "1-4-2",
    "last_completed_lesson_activity_timestamp": "2024-05-01T09:30:00.0000000+02:00",
    "current_lesson_start_timestamp": "2024-05-01T09:10:00.5000000+02:00",
    "minigame_session_directory": {
      "WordSnap": {"introduced_in_level": 0, "literacy_adaptiveness": 0.3, "complexity_sessions": [
        {"best_score": 8, "gaming_adaptiveness": 0.7, "gaming_adaptiveness_up_step": 0.05}]},
      "Rizi": {"introduced_in_level": 1, "literacy_adaptiveness": null, "complexity_sessions": []}},
    "level_session_directory": {"1": {"best_lgd_rating": 0.1, "best_fast_correct_reading_rating": 0.9,
      "best_score": 8, "date_started": "2024-04-20T10:00:00.0000000+02:00"}},
    "lesson_history_log": [
      {"lesson_stamp": "1-4-1", "minigame_id": "Rizi", "timestamp": "2024-05-01T09:20:00.0000000+02:00"},
      {"lesson_stamp": "1-4-2", "minigame_id": "WordSnap", "timestamp": "2024-05-01T09:30:00.0000000+02:00",
       "score": 8, "total_correct_count": 9, "total_close_miss_count": 1, "total_error_count": 2,
       "complexity_index": 0, "feedback_index": 3, "is_positive_review": true}],
    "randomized_lesson_matrix_directory": {"-77": [[0, 2], [0, 1]]}})");
  std::optional<LearnerRecord> learner;
  int saves = 0;
};

TEST_F(LessonProgressTest, WritesWhatItReads) {
  EXPECT_EQ(Session(stored).ToJSON().ToJSONText(1), stored.ToJSONText(1));

  Choose(1, JSONNode::Object());
  const JSONNode fresh = session().ToJSON();
  EXPECT_EQ(fresh.ToJSONText(), JSONNode::Parse(R"({
    "session_version": 2, "curriculum_version": 1, "last_completed_lesson_activity": "-1--1--1",
    "last_completed_lesson_activity_timestamp": "2024-05-09T10:00:00.0000000+02:00",
    "minigame_session_directory": {}, "level_session_directory": {}, "lesson_history_log": [],
    "randomized_lesson_matrix_directory": {}})")
                                    .ToJSONText());
  EXPECT_TRUE(Session(fresh).isStartingPlayer());

  const JSONNode levelsOfOld = JSONNode::Parse(R"({"1": {"best_score": "12"}})");
  EXPECT_EQ(
      Session(JSONNode(stored).Set("lesson_session_directory", levelsOfOld)).currentLevelSession()->bestScore,
      12);
}

TEST_F(LessonProgressTest, ARecordThatCannotBeUsedLeavesNoSessionAndIsNeverSavedOver) {
  const std::pair<const char*, const char*> faults[] = {
      {"last_completed_lesson_activity_timestamp", "null"},
      {"current_lesson_start_timestamp", R"("soon")"},
      {"lesson_history_log", R"([{"lesson_stamp": "1-4", "timestamp": "2024-05-01"}])"},
      {"randomized_lesson_matrix_directory", R"({"x": []})"},
      {"curriculum_track", R"("../secrets")"}};
  for (const auto& [key, value] : faults) {
    Choose(1, stored);
    EXPECT_THROW(Choose(2, JSONNode(stored).Set(key, JSONNode::Parse(value))), Error) << key;
    EXPECT_FALSE(lessonSessionData->session) << key;

    lessonSessionData->CreateDummySessionIfNull();
    PlayInLesson("Rizi", 0, 0, {});
    EXPECT_EQ(saves, 0) << key;
  }
}

TEST_F(LessonProgressTest, ASessionIsSavedOnlyForItsOwnLearner) {
  Choose(1, stored);
  EXPECT_EQ(learnerCurriculum->GetCurriculumIdentifier(), "core-3");
  lessonSessionData->ReportLessonStart();
  lessonSessionData->SaveRandomLessonMatrix(-77, {{1}});  // has one already
  EXPECT_EQ(saves, 1);

  learner->id = 2;  // chosen, but not loaded yet
  lessonSessionData->ReportLessonStart();
  Await(demoSessionDataLoader->LoadAsync());
  lessonSessionData->ReportLessonStart();
  learner.reset();
  lessonSessionData->ReportLessonStart();
  EXPECT_EQ(saves, 1);
}

TEST_F(LessonProgressTest, KeepsTheBestOfEachGameAndLevel) {
  Choose(1, {});
  int levelsStarted = 0;
  onLevelStart->onRaise += [&] { ++levelsStarted; };

  PlayInLesson("Rizi", 2, 1, {.score = 5, .fastCorrectReadingRating = .5f});
  PlayInLesson("Rizi", 2, 0, {.score = 3, .fastCorrectReadingRating = 1.4f});
  didSkip->value(true);
  for (const int score : {7, 9, 11}) PlayInLesson("Rizi", 3, 5, {.score = score});

  const auto& game = session().minigameSessionDirectory.At("Rizi");
  std::vector<int> scores;
  for (const ComplexitySession& record : game.complexitySessions) scores.push_back(record.bestScore);
  EXPECT_EQ(scores, (std::vector{5, 7, 9}));
  EXPECT_EQ(game.introducedInLevel, 2);
  EXPECT_EQ(session().levelSessionDirectory.At("2").bestScore, 5);
  EXPECT_EQ(session().levelSessionDirectory.At("2").bestFastCorrectReadingRating, 1);
  EXPECT_EQ(session().lastCompletedLessonActivity.level, 3);
  EXPECT_TRUE(session().lessonHistoryLog.front().complete);
  EXPECT_FALSE(session().lessonHistoryLog.back().complete);
  EXPECT_EQ(levelsStarted, 2);
  EXPECT_EQ(saves, 5);

  PlayInLesson("WordSnap", 3, 0, {});
  EXPECT_FALSE(session().minigameSessionDirectory.Has("WordSnap")) << "a game that was only skipped";
}

TEST_F(LessonProgressTest, AGameFromAZoneChangesItsOwnRecordAlone) {
  Choose(1, stored);
  minigameId->value("WordSnap");
  learnerProgressLoader->LoadMinigameSession();
  learnerProgressLoader->LoadComplexitySession();
  EXPECT_TRUE(hasPlayedToEnd->value());
  EXPECT_TRUE(hasUnlockedTricky->value()) << "a level has passed, though no lesson has been entered yet";
  learnerProgressReporter->ReportMinigameResult({.score = 20}, true);

  const std::string expected =
      Replace(stored.ToJSONText(), R"("best_score":8,"gaming)", R"("best_score":20,"gaming)");
  EXPECT_EQ(session().ToJSON().ToJSONText(), expected);
  EXPECT_EQ(saves, 1);
}

TEST_F(LessonProgressTest, HarderGamesNeedAScoreAndLevelsPassed) {
  const struct {
    std::vector<int> scores;
    int levelsPassed;
    bool tricky, crazy;
  } cases[] = {{{}, 9, false, false},   {{8}, 0, false, false},    {{4}, 1, false, false},
               {{5}, 1, true, false},   {{0, 8}, 1, true, false},  {{8, 4}, 2, true, false},
               {{0, 5}, 2, true, true}, {{0, 0, 0}, 0, true, true}};
  for (const auto& [scores, levelsPassed, tricky, crazy] : cases) {
    std::vector<ComplexitySession> records;
    for (const int score : scores) records.emplace_back().bestScore = score;
    learnerProgressLoader->EvaluateComplexityUnlock(records, 3, 3 + levelsPassed);
    EXPECT_EQ(std::pair(hasUnlockedTricky->value(), hasUnlockedCrazy->value()), std::pair(tricky, crazy))
        << testing::PrintToString(scores) << " after " << levelsPassed;
  }
}

TEST_F(LessonProgressTest, TheMedianCountsReadingGamesAlone) {
  Session session("", 1, 2);
  const auto median = [&](const char* game, float adaptiveness) {
    session.minigameSessionDirectory[game].literacyAdaptiveness = adaptiveness;
    return session.medianLiteracyAdaptiveness();
  };
  EXPECT_EQ(median("LetterPaintball", 1), 0);
  EXPECT_EQ(median("Rizi", 1), 0);
  median("WordSnap", .2f);
  median("WordPicker", .9f);
  EXPECT_FLOAT_EQ(median("Pinball", .4f), .4f);
  EXPECT_FLOAT_EQ(median("WordPaintball", .6f), .5f);
}

TEST_F(LessonProgressTest, RenamedGamesKeepTheirRecords) {
  minigameIdUpdater->renamingTable =
      R"({"minigame_id_update_directory": {"Same": "Same", "WordSnap": "Snap", "Rizi": "Snap"}})";
  Choose(1, stored);
  EXPECT_TRUE(session().minigameSessionDirectory.Has("WordSnap")) << "it has the new ids already";

  Choose(1, JSONNode(stored).Set("session_version", 1));
  EXPECT_EQ(session().minigameSessionDirectory.size(), 1);
  EXPECT_EQ(session().minigameSessionDirectory.At("Snap").literacyAdaptiveness, .3f);
  EXPECT_EQ(session().lessonHistoryLog[1].minigameId, "Snap");
  EXPECT_EQ(session().sessionVersion, 2);
  EXPECT_EQ(saves, 0);
}

TEST_F(LessonProgressTest, TellsWhetherALessonHasBeenReached) {
  const auto reached = [](int level, int lesson) {
    const auto condition = MakeAsset<ShipDashboard::LessonProgressCondition>("Reached");
    condition->level = level;
    condition->lesson = lesson;
    return condition->value();
  };
  EXPECT_FALSE(reached(0, 0));
  Choose(1, {});
  EXPECT_FALSE(reached(0, 0));
  Choose(1, stored);
  EXPECT_TRUE(reached(0, 9) && reached(1, 4));
  EXPECT_FALSE(reached(1, 5) || reached(2, 0));
}

class LibraryProgressTest : public LessonProgressTest {
 protected:
  LibraryProgressTest() {
    app.scenes.persistent().Add<LibrarySessionDataValueChangeListener>()->onValueChange +=
        [this] { ++saves; };
  }
  void Choose(int id, JSONNode progress) {
    learner = {.id = id, .libraryProgressJSON = std::move(progress)};
    Await(librarySessionDataLoader->LoadAsync());
  }
  static LibraryProgress::Session& session() { return librarySessionData->loadedSession(); }

  const JSONNode stored = JSONNode::Parse(R"({
    "session_version": 1, "last_session_timestamp": "2024-05-08T10:00:00.0000000+02:00",
    "book_session": {
      "gone": {"last_feedback_value": 5, "last_started_timestamp": "2024-01-01T10:00:00.0000000+02:00", "read_count": 1},
      "hats": {"last_feedback_value": 1, "last_started_timestamp": "2024-05-04T10:00:00.0000000+02:00", "read_count": 1},
      "pets": {"last_feedback_value": 3, "last_started_timestamp": "2024-05-05T10:00:00.0000000+02:00", "read_count": 2}},
    "current_book_progress": {"book_id": "owls", "presentation": "HybridBook", "paragraph_index": 4}})");
};

TEST_F(LibraryProgressTest, WritesWhatItReads) {
  EXPECT_EQ(LibraryProgress::Session(stored).ToJSON().ToJSONText(1), stored.ToJSONText(1));
  const JSONNode undated =
      LibraryProgress::Session(JSONNode(stored).Set("last_session_timestamp", " ")).ToJSON();
  EXPECT_EQ(LibraryProgress::Session(undated).lastSessionTimestamp, DateTime());

  const std::string history = R"({"history_version":1,"book_history":[{"book_id":"pets","session_count":2,)"
                              R"("feedback_value":3,"did_quit":true,"reading_time_seconds":61.5,)"
                              R"("timestamp":"2024-05-05T10:00:00.0000000+02:00",)"
                              R"("median_page_reading_time_seconds":{"Unheard":1,"HybridPhrasePage":2.5}}]})";
  EXPECT_EQ(LibraryProgress::History(JSONNode::Parse(history)).ToJSON().ToJSONText(),
            Replace(history, R"("Unheard":1,)", ""));
}

TEST_F(LibraryProgressTest, OffersAgainWhatWasLikedAndReadLongAgo) {
  Choose(1, stored);
  using Scores = std::vector<std::pair<std::string, float>>;
  EXPECT_EQ(session().GetRepeatReadingBookScores({"hats", "new", "pets"}),
            (Scores{{"pets", 6}, {"hats", 5}}));
  EXPECT_THROW(session().GetNextAvailableRepeatReadingBookId({"new"}), InvalidOperationError);
}

TEST_F(LibraryProgressTest, RecordsTheBooksOfItsOwnLearner) {
  Choose(1, {});
  const auto reporter = MakeAsset<BookProgressReporter>("Reporter");
  reporter->bookSelection = "pets";
  reporter->ReportBookOnHold();
  EXPECT_TRUE(session().hasCurrentBookProgress());
  EXPECT_THROW(reporter->ReportBookResult(), ArgumentError) << "it has no rating";
  EXPECT_TRUE(session().isNewSession());

  for (const int rating : {2, 5}) {
    reporter->feedbackIndex = rating;
    reporter->ReportBookResult();
  }
  reporter->shouldOverrideSelection = true;
  reporter->ReportBookResult();
  reporter->ReportBookOnHold();
  EXPECT_EQ(session().bookSession.At("pets").lastFeedbackValue, 5);
  EXPECT_EQ(session().bookSession.At("pets").readCount, 2);
  EXPECT_FALSE(session().hasCurrentBookProgress());

  learner->id = 2;
  librarySessionData->ReportBookExpired();
  EXPECT_EQ(saves, 3);
  EXPECT_THROW(Choose(2, JSONNode(stored).Set("last_session_timestamp", "soon")), FormatError);
  EXPECT_FALSE(librarySessionData->session);
}

}  // namespace Tandrel
