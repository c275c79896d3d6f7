#include "backend/lms/LMSConfig.h"
#include "backend/test/BackEndTest.h"
#include "engine/core/Time.h"
#include "engine/device/Settings.h"
#include "engine/test/TestServer.h"

namespace TandrelBackend::LMS {
namespace {

using enum WebRequestError::ErrorType;

class BackEndClient : public TestApp {
 protected:
  template <class Record>
  static Record Read(const std::string& json) {
    return Record(JSONNode::Parse(json));
  }
};

TEST_F(BackEndClient, RecordsForgiveWhatIsMissingOrOdd) {
  const auto learner =
      Read<Learner>(R"({"id": "7", "gender": "m", "avatar": {"code": "SH"}, "library_control": null,
                                         "learning_data": {"last_completed_lesson_activity": "0-4-2"}})");
  EXPECT_EQ(learner.id, 7);
  EXPECT_EQ(learner.gender, Gender::Undefined);
  EXPECT_EQ(learner.avatarCode, PhonemeKey::SH);
  EXPECT_EQ(learner.age(), 0);
  EXPECT_FALSE(learner.libraryControl);
  EXPECT_EQ(learner.lastCompletedLessonActivityBaseOne, "1-5-3");
  EXPECT_EQ(Read<Learner>(R"({"learning_data": {"last_completed_lesson_activity": "-1--1--1"}})")
                .lastCompletedLessonActivity,
            "");

  const auto team =
      Read<Teams::Team>(R"({"library_control": {"level": 3}, "learners": [{"id": 9}, {"id": 2}]})");
  EXPECT_EQ(team.libraryControl->level, 3);
  EXPECT_EQ(team.learners.begin()->first, 9);

  const std::pair<const char*, Color> colours[] = {
      {"#00FF00", 0x00FF00_rgb}, {"#0f08", (0x00FF00_rgb).Alpha(136 / 255.f)},
      {"Navy", 0x000080_rgb},    {"#00FF0", 0xFF00FF_rgb},
      {"#00GG00", 0xFF00FF_rgb}, {"", 0xFF00FF_rgb}};
  for (const auto& [text, colour] : colours)
    EXPECT_EQ(LearnerProfile(JSONNode().Set("colour", text)).color, colour) << text;

  EXPECT_THROW(Read<User>(R"({"avatar": null})"), FormatError);
  EXPECT_THROW(Read<Teams::Team>(R"({"learners": [{"id": 2}, {"id": 2}]})"), DuplicateKeyError);
}

TEST_F(BackEndClient, AChildIsAYearOlderOnItsBirthday) {
  const DateTime leapDay(2020, 2, 29), later(2020, 3, 4);
  const std::tuple<DateTime, DateTime, int> cases[] = {{later, DateTime(2026, 3, 3), 5},
                                                       {later, DateTime(2026, 3, 4), 6},
                                                       {leapDay, DateTime(2026, 2, 28), 5},
                                                       {leapDay, DateTime(2026, 3, 1), 6},
                                                       {DateTime(2019, 3, 4), DateTime(2024, 3, 3), 4}};
  for (const auto& [birthday, today, age] : cases) {
    WallClock::Set(today.ticks());
    EXPECT_EQ(LearnerProfile::CalculateAge(birthday), age) << today.ToText("yyyy-MM-dd");
  }
}

TEST_F(BackEndClient, EndpointsAreFoundFromTheProfilesAddress) {
  ServerProfileManager& profiles = ConfigOf<LMSConfig>()->profileManager;
  profiles.formatter = {"https://[stage].example.org/[stage]/v2", {"stage"}};
  EXPECT_THROW(LMSConfig::baseUrl(), KeyNotFoundError);
  profiles.releaseProfile.variableValues.Add("stage", "live");
  EXPECT_EQ(LMSConfig::RequestURL(&LMSConfig::getTeamEndpoint, -7),
            "https://live.example.org/live/teams/-7/");
  EXPECT_EQ(LMSConfig::BuildUri("/teams/"), "https://live.example.org/teams/");
  EXPECT_EQ(LMSConfig::BuildUri(""), "https://live.example.org/live/v2/");
  profiles.formatter = {"example"};
  EXPECT_THROW(LMSConfig::BuildUri("teams"), FormatError);
}

TEST_F(BackEndClient, EveryFailureComesBackInTheResult) {
  TestServer server;
  Settings::Set("backend-address", server.Address("/"));
  const auto errorOf = [&](int user) { return *Await(LMSManager::Users::FetchUserAsync(user)).error; };
  EXPECT_EQ(errorOf(1).errorResponse, "Login required!");
  EXPECT_TRUE(server.requests().empty());

  LMSManager::InitializeAuth(1, "abc");
  server.Serve("/api/users/1/", {"No.", 401});
  server.Serve("/api/users/2/", {"<html>"});
  server.Serve("/api/users/3/", {.body = "{}        ", .breaksOff = true});
  EXPECT_EQ(errorOf(1).errorResponse, "No.");
  server.Serve("/api/users/4/", {"login", 302});
  server.Serve("/api/users/5/", {"{}"});
  for (const int unreachable : {2, 3, 4})
    EXPECT_EQ(errorOf(unreachable).errorType, NetworkError) << unreachable;
  EXPECT_EQ(errorOf(5).errorType, ExceptionError) << "a user has an avatar";

  Await(LMSManager::Learners::FetchLearnerAsync(7, 3));
  EXPECT_TRUE(server.requests().back().starts_with("GET /api/learners/7/?level=3 "))
      << server.requests().back();

  LMSManager::LogOut();
  EXPECT_EQ(errorOf(1).errorResponse, "Login required!");
  server.Serve("/api/resources/team-types/",
               {R"({"team_types": [[3, "Three"], [" ", "Blank"], ["x", null]]})"});
  const auto list = Await(LMSManager::Resources::FetchTeamTypesAsync()).value->nameValueCollection;
  ASSERT_EQ(list.entries().size(), 1u);
  EXPECT_EQ(list["Three"], "3");
}

}  // namespace
}  // namespace TandrelBackend::LMS
