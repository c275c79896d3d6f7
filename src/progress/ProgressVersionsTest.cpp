#include "progress/ProgressVersions.h"

#include "engine/core/Time.h"
#include "engine/test/TestApp.h"
#include "progress/LessonSession.h"
#include "progress/LibrarySession.h"

namespace TandrelBackend {
namespace {

using namespace std::chrono_literals;

using ProgressVersionsTest = TestApp;

struct Day {
  LessonStamp place;
  int games = 0;

  /// The document after a day of games that end at the place.
  JSONNode On(const JSONNode& origin, TimeSpan clock) const {
    LessonProgress::Session session(origin);
    const DateTime now = DateTime::Now() + clock;
    for (int game = 1; game <= games; ++game)
      session.ReportMinigameResult({.lessonStamp = place,
                                    .timestamp = now + TimeSpan::FromSeconds(game),
                                    .minigameId = "Snap",
                                    .stats = {.score = 10 * games}});
    session.ReportLessonCompletion({place, now});
    return session.ToJSON();
  }
};

TEST_F(ProgressVersionsTest, TheFurtherPlaceInTheLessonsHoldsUnlessAGrownUpHasSetTheChildBack) {
  const JSONNode origin = Day{{2, 1, 8}, 5}.On(LessonProgress::Session("core", 1, 2).ToJSON(), -9h);
  const struct {
    Day one, other;
    LessonStamp expected;
  } cases[] = {
      {{{2, 1, 9}, 7}, {{2, 2, 2}, 6}, {2, 2, 2}},
      {{{2, 1, 9}, 1}, {{2, 2, 2}, 0}, {2, 2, 2}},  // stories are no games
      {{{2, 1, 8}, 0}, {{2, 2, 2}, 1}, {2, 2, 2}},
      {{{2, 1, 9}, 1}, {{2, 1, 0}, 0}, {2, 1, 0}},  // "Start it again", while the other was in a game
      {{{2, 1, 8}, 1}, {{2, 0, 0}, 1}, {2, 0, 0}},
      {{{4, 0, 3}, 9}, {{2, 1, 0}, 1}, {4, 0, 3}},  // the child has done whole lessons since
  };
  for (const auto& [one, other, expected] : cases) {
    for (const TimeSpan clock : {TimeSpan(-1h), TimeSpan(1h)}) {
      const JSONNode a = one.On(origin, clock), b = other.On(origin, -clock);
      for (const JSONNode& json :
           {ProgressVersions{a, b, origin}.Join(), ProgressVersions{b, a, origin}.Join()}) {
        const LessonProgress::Session joined(json);
        EXPECT_EQ(joined.lastCompletedLessonActivity, expected);
        EXPECT_EQ(joined.lessonHistoryLog.size(), 5 + one.games + other.games);
        EXPECT_EQ(joined.minigameSessionDirectory.At("Snap").complexitySessions[0].bestScore,
                  10 * std::max({5, one.games, other.games}));
        EXPECT_TRUE(SayTheSame(ProgressVersions(json, a, origin).Join(), json)) << "joined once more";
      }
    }
  }
}

TEST_F(ProgressVersionsTest, ADeviceWhoseSaveGotNoAnswerUndoesNoLaterSetBack) {
  const JSONNode origin = Day{{2, 1, 8}, 5}.On(LessonProgress::Session("core", 1, 2).ToJSON(), -9h);
  const std::pair<Day, Day> cases[] = {{{{2, 4, 2}, 3}, {{2, 3, 0}, 1}}, {{{2, 0, 0}, 1}, {{1, 3, 0}, 1}}};
  for (const auto& [unanswered, since] : cases) {
    const JSONNode own = unanswered.On(origin, -2h), stored = since.On(own, -1h);
    EXPECT_EQ((ProgressVersions{stored, own, origin}.Join()), stored);
  }
}

TEST_F(ProgressVersionsTest, ARecordThatWasRestoredFromACopySetsNobodyBack) {
  const JSONNode copy = Day{{2, 1, 8}, 5}.On(LessonProgress::Session("core", 1, 2).ToJSON(), -9h);
  const struct {
    Day lost, elsewhereSince;
  } cases[] = {
      {{{2, 2, 2}, 2}, {{2, 1, 9}, 1}},
      {{{2, 2, 2}, 2}, {{2, 1, 9}, 4}},
      {{{2, 0, 0}, 2}, {{2, 1, 8}, 0}},  // a grown-up had set the child back
  };
  for (const auto& [day, elsewhereSince] : cases) {
    const JSONNode lost = day.On(copy, -2h), stored = elsewhereSince.On(copy, -1h);
    for (const JSONNode& own : {lost, Day{day.place.IncrementStep(), 1}.On(lost, 0h)}) {
      const LessonProgress::Session joined(ProgressVersions{stored, own, lost}.Join()), before(own);
      EXPECT_EQ(joined.lastCompletedLessonActivity, before.lastCompletedLessonActivity);
      EXPECT_EQ(joined.lessonHistoryLog.size(), before.lessonHistoryLog.size() + elsewhereSince.games);
    }
  }
}

TEST_F(ProgressVersionsTest, WhatWasDamagedInTheBackEndComesBackFromTheDevice) {
  const JSONNode own = Day{{2, 1, 8}, 5}.On(LessonProgress::Session("core", 1, 2).ToJSON(), -9h);
  for (const char* key : {"timestamp", "lesson_stamp"}) {
    JSONNode::Elements games = own["lesson_history_log"].elements();
    games[2].Set(key, "2-1p");
    const JSONNode stored = JSONNode(own).Set("lesson_history_log", games);
    EXPECT_EQ((ProgressVersions{stored, own, own}.Join()), own) << key;
  }
  for (const char* key : {"last_completed_lesson_activity", "last_completed_lesson_activity_timestamp"}) {
    const JSONNode stored = JSONNode(own).Set(key, "2-1p8");
    EXPECT_EQ((ProgressVersions{stored, own, own}.Join()), own) << key;
  }
  const JSONNode since = Day{{2, 1, 9}, 1}.On(own, -1h).Set("last_completed_lesson_activity", "2-1p9");
  EXPECT_EQ(LessonProgress::PlaceIn(ProgressVersions{since, own, own}.Join()), LessonStamp(2, 1, 8));
  const JSONNode levels =
      JSONNode::Parse(R"({"7": {"best_score": 3, "date_started": "2026-06-r0T10:00:00Z"}})");
  const JSONNode newLevel = JSONNode(own).Set("level_session_directory", levels);
  const LessonProgress::Session joined(ProgressVersions{newLevel, own, own}.Join());
  EXPECT_EQ(joined.levelSessionDirectory.Find("7")->bestScore, 3);

  constexpr char matrices[] = "randomized_lesson_matrix_directory";
  const auto with = [&](const char* chosen) { return JSONNode(own).Set(matrices, JSONNode::Parse(chosen)); };
  const JSONNode sound = with(R"({"12": [[0, 1], [1, 0]]})");
  for (const JSONNode& stored : {with(R"({"q2": [[0, 1], [1, 0]]})"), with(R"({"12": [[0.1], [1, 0]]})")})
    EXPECT_EQ((ProgressVersions{stored, sound, sound}.Join()), sound) << stored[matrices].ToJSONText();
}

TEST_F(ProgressVersionsTest, AGameCountsOnceAlsoBetweenTimeZones) {
  const int64_t noon = (DateTime(2026, 6, 20, 12) - DateTime()).ticks();
  WallClock::Set(noon);
  const JSONNode origin = Day{{2, 1, 8}, 5}.On(LessonProgress::Session("core", 1, 2).ToJSON(), -9h);
  const JSONNode stored = Day{{2, 1, 9}, 1}.On(origin, -1h);
  WallClock::Set(noon, TimeSpan(9h).ticks());  // the device writes all times anew for its own zone
  const JSONNode own = Day{{2, 2, 0}, 1}.On(origin, 0h);
  const JSONNode joined = ProgressVersions{stored, own, origin}.Join();
  EXPECT_EQ(joined["lesson_history_log"].elements().size(), 7);
}

TEST_F(ProgressVersionsTest, TheFurtherPlaceInABookHoldsUntilTheBookIsRead) {
  LibraryProgress::Session start(1);
  start.BookPutOnHold("sam", {}, 2);
  const JSONNode origin = start.ToJSON();
  const auto reading = [&](const char* finished, const char* held, int paragraph) {
    LibraryProgress::Session session(origin);
    if (*finished) session.BookFinished(finished, 3);
    if (*held) session.BookPutOnHold(held, {}, paragraph);
    return session.ToJSON();
  };
  const struct {
    JSONNode one, other;
    const char* expected;
  } cases[] = {
      {reading("", "sam", 2), reading("", "sam", 6), "sam 6"},
      {reading("", "sam", 4), reading("", "sam", 6), "sam 6"},
      {reading("", "sam", 4), reading("sam", "", 0), " "},
      {reading("", "sam", 4), reading("sam", "tim", 1), "tim 1"},
      {reading("tim", "", 0), reading("", "sam", 4), "sam 4"},
      {reading("sam", "sam", 1), reading("sam", "", 0), "sam 1"},  // it was begun again
  };
  const JSONNode beforeTheBook = LibraryProgress::Session(1).ToJSON();
  for (const auto& [one, other, expected] : cases) {
    for (const JSONNode& json :
         {ProgressVersions{one, other, origin}.Join(), ProgressVersions{other, one, origin}.Join(),
          ProgressVersions{one, other, beforeTheBook}.Join(),
          ProgressVersions{other, one, beforeTheBook}.Join()}) {
      const JSONNode& held = json["current_book_progress"];
      EXPECT_EQ(held["book_id"].text() + " " + held["paragraph_index"].text(), expected);
      for (const JSONNode& document : {one, other}) {
        for (const auto& [book, record] : document["book_session"].members())
          EXPECT_TRUE(json["book_session"][book]) << book;
      }
    }
  }
}

}  // namespace
}  // namespace TandrelBackend
