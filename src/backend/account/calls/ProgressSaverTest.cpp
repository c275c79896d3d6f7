#include "backend/account/calls/ProgressSaver.h"

#include "backend/account/calls/LearnerCacheOperator.h"
#include "backend/test/BackEndTest.h"
#include "engine/data/Format.h"
#include "lessons/progress/LibrarySessionData.h"
#include "lessons/progress/SessionData.h"
#include "library/LibraryVariables.h"

namespace TandrelBackend {
namespace {

using namespace std::chrono_literals;

class Progress : public BackEndTest {
 protected:
  Progress() { backEnd.Choose(amira); }

  static void Complete(LessonStamp step) {
    lessonSessionData->ReportLessonStepCompletion({step, DateTime::Now()});
  }
  static LessonStamp Place() { return lessonSessionData->loadedSession().lastCompletedLessonActivity; }

  std::string StoredPlace(int learner) {
    return backEnd.Stored(family, learner)["learning_data"]["last_completed_lesson_activity"].text();
  }

  void CompleteElsewhere(LessonStamp step, TimeSpan fromNow) {
    LessonProgress::Session session = lessonSessionData->loadedSession();
    session.ReportLessonCompletion({step, DateTime::Now() + fromNow});
    backEnd.Ask(family, "PATCH", Format("learners/{0}", amira),
                JSONNode().Set("learning_data", session.ToJSON()));
  }

  void FetchTeam() { teamProcessor->ProcessAPISuccessResponse(backEnd.Run(*fetchTeamCaller).response); }

  const Family family = backEnd.SignInFamily({"Amira", "Ben"});
  const int amira = family.learners[0], ben = family.learners[1];
};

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
  learnerProcessor->ProcessAPISuccessResponse(backEnd.Stored(family, ben));
  Complete({1, 0, 1});  // from a game that hasn't noticed yet
  backEnd.Settle();

  EXPECT_EQ(StoredPlace(amira), "1-0-0");
  EXPECT_EQ(LMSManager::currentLearner()->lessonProgressJSON, JSONNode::Object());
  EXPECT_EQ(JSONNode::Parse(AccountVariables::learnerCache->value()), backEnd.Stored(family, ben));
  EXPECT_EQ(StoredPlace(ben), "");
}

TEST_F(Progress, WaitsOnTheDeviceAndGoesWithTheNextSave) {
  backEnd.Stop();
  Complete({0, 2, 0});
  backEnd.Settle();
  EXPECT_TRUE(ProgressSaver::hasUnsent());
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

TEST_F(Progress, WhatWaitedGivesWayOnlyToSomethingNewer) {
  for (const auto& [elsewhere, expected] :
       {std::pair{-1h, LessonStamp(0, 2, 0)}, {1h, LessonStamp(4, 0, 0)}}) {
    backEnd.Stop();
    Complete({0, 2, 0});
    librarySessionData->ReportBookResult("sam", 2);
    backEnd.Settle();
    backEnd.Start();
    CompleteElsewhere({4, 0, 0}, elsewhere);

    FetchTeam();
    backEnd.Choose(amira);
    EXPECT_EQ(Place(), expected);
    EXPECT_EQ(StoredPlace(amira), expected.ToString());
    EXPECT_FALSE(ProgressSaver::hasUnsent());
  }
}

TEST_F(Progress, TheCacheServesWhileTheTeamTellsTheSameTime) {
  Complete({0, 1, 0});
  FetchTeam();
  backEnd.Stop();
  lessonSessionData->session.reset();
  backEnd.Choose(amira);
  EXPECT_EQ(Place(), LessonStamp(0, 1, 0));

  backEnd.Start();
  CompleteElsewhere({3, 0, 0}, 1h);
  FetchTeam();
  backEnd.Choose(amira);
  EXPECT_EQ(Place(), LessonStamp(3, 0, 0));
}

TEST_F(Progress, ADamagedCacheShutsNobodyOut) {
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
  EXPECT_EQ(time.value(), -7);
  backEnd.Choose(ben);
  EXPECT_EQ(time.value(), time.initialValue);
}

}  // namespace
}  // namespace TandrelBackend
