#include <filesystem>

#include "backend/account/calls/AccountHandlers.h"
#include "backend/account/calls/ProgressSaver.h"
#include "backend/account/calls/SignInCalls.h"
#include "backend/server/BackEndAddress.h"
#include "backend/server/store/SQLite.h"
#include "backend/test/BackEndTest.h"
#include "backend/test/RawClient.h"
#include "engine/data/Format.h"
#include "engine/device/Settings.h"
#include "engine/test/TestServer.h"
#include "engine/ui/Label.h"
#include "engine/web/Web.h"
#include "progress/LibrarySession.h"
#include "progress/SessionData.h"

namespace TandrelBackend {
namespace {

using namespace AccountVariables;
using Server::Store;

SCENE(NoScreen) {}

class AccountCalls : public BackEndTest {
 protected:
  Ref<FetchUserAPICallSuccessHandler> AddUserHandler(
      Ref<FetchUserAPICallSuccessHandler::IDelayer> delayer = {}) {
    const Assembly assembly;
    const auto handler = app.scenes.persistent().Add<FetchUserAPICallSuccessHandler>();
    handler->delayer = delayer;
    for (const auto& [event, name] : {std::pair{&handler->onFetchUserSuccess, "learners"},
                                      {&handler->onFetchUserSuccessNoTeamsParent, "parent"},
                                      {&handler->onFetchUserSuccessNoTeamsTeacherOrTutor, "teacher"},
                                      {&handler->onFetchUserSuccessNoTeamsPendingInvitations, "invited"},
                                      {&handler->onFetchUserSuccessNoLearners, "add one"},
                                      {&handler->onFetchUserSuccessNoLearnersCanNotAddLearners, "wait"}}) {
      *event += {handler, [this, name] { told += name; }};
    }
    return handler;
  }

  std::string WhereNext(const Family& family) {
    told.clear();
    LMSManager::InitializeAuth(family.user, family.token);
    userId->SetValue(family.user);
    AddUserHandler()->ProcessAPISuccess(backEnd.Run(*fetchUserCaller).response);
    return told;
  }

  std::string told;
};

TEST_F(AccountCalls, SigningInRemembersTheTokenOnlyOnRequestAndNeverThePassword) {
  const Family family = backEnd.Register({"Amira"});
  const auto typed = MakeAsset<StringVariable>("Typed");
  const auto method = MakeAsset<EmailSignInMethod>("E-mail");
  method->email = family.email;
  method->password = typed;
  const auto caller = MakeAsset<SignInAuthAPICaller>("Sign in");
  caller->signInMethod = method;
  for (const bool remembers : {false, true}) {
    rememberMe->SetValue(remembers);
    typed->SetValue(backEnd.password);
    authProcessor->ProcessAPISuccessResponse(backEnd.Run(*caller).response);
    EXPECT_TRUE(LMSManager::isAuthorized());
    EXPECT_EQ(userId->value(), family.user);
    EXPECT_EQ(authToken->value(), remembers ? LMSManager::authToken() : "");
    EXPECT_EQ(typed->value(), "");
  }

  const auto check = MakeAsset<VerifyPasswordSignInMethod>("Check");
  check->password = backEnd.password;
  caller->signInMethod = check;
  EXPECT_TRUE(backEnd.Run(*caller).error) << "no user is loaded yet";
  backEnd.SignIn(family);
  EXPECT_FALSE(backEnd.Run(*caller).error);
  check->password = "a child's guess";
  EXPECT_TRUE(backEnd.Run(*caller).error);

  for (const Ref<SignInMethod>& elsewhere : {Ref<SignInMethod>(MakeAsset<FacebookSignInMethod>("Facebook")),
                                             Ref<SignInMethod>(MakeAsset<GoogleSignInMethod>("Google"))}) {
    caller->signInMethod = elsewhere;
    EXPECT_THROW(backEnd.Run(*caller), NotImplementedError);
  }
}

TEST_F(AccountCalls, ANewChildComesBackAsARecord) {
  const Family family = backEnd.SignInFamily({"Amira"});
  const auto creating =
      LMSManager::Learners::CreateLearnerAsync({"Zoe", "Lee", "F", "2019-03-04", "en-GB", family.team});
  TestBackEnd::Settle();
  const std::optional<LMS::Learner> child = creating.Result().value;
  ASSERT_TRUE(child);
  EXPECT_EQ(child->firstName, "Zoe");
  EXPECT_NE(child->id, family.learners[0]);
}

TEST_F(AccountCalls, TheUsersTeamsDecideWhereTheyGoNext) {
  Server::Accounts& accounts = backEnd.server->accounts;
  const Family parent = backEnd.Register({}), teacher = backEnd.Register({}, "bob@example.org", "TEACHER");
  EXPECT_EQ(WhereNext(parent), "parent");
  EXPECT_EQ(WhereNext(teacher), "teacher");
  accounts.Amend(Store::Users, parent.user, JSONNode().Set("has_pending_invitations", true));
  EXPECT_EQ(WhereNext(parent), "invited");

  const int empty = backEnd.Ask(teacher, "POST", "teams").body["id"].integer();
  accounts.AddFacilitator(empty, parent.user, false);
  EXPECT_EQ(WhereNext(parent), "wait");
  EXPECT_EQ(WhereNext(teacher), "add one");
  EXPECT_EQ(teamId->value(), empty);

  const int guarded = backEnd.Register({"Amira"}, "cat@example.org").team;
  accounts.AddFacilitator(guarded, teacher.user, true);
  accounts.Amend(Store::Teams, guarded, JSONNode().Set("extra_security", true));
  rememberMe->SetValue(true);
  authToken->SetValue(teacher.token);
  teamId->SetValue(guarded);
  EXPECT_EQ(WhereNext(teacher), "learners");
  EXPECT_FALSE(rememberMe->value());
  EXPECT_EQ(authToken->value(), "");
}

TEST_F(AccountCalls, TheLandingPageIsPassedOverOnlyForOneUnguardedTeam) {
  const Family family = backEnd.Register({"Amira"});
  for (const bool isGuarded : {false, true}) {
    backEnd.server->accounts.Amend(Store::Teams, family.team, JSONNode().Set("extra_security", isGuarded));
    backEnd.SignIn(family);
    const Assembly assembly;
    const auto page = app.scenes.persistent().Add<LandingPageForwardingHandler>();
    page->onSingleTeam += {page, [this] { told += "on "; }};
    page->onMultipleTeams += {page, [this] { told += "stay "; }};
  }
  EXPECT_EQ(told, "on stay ");
}

TEST_F(AccountCalls, TheUserWaitsForTheDelayer) {
  struct Delayer : Component, FetchUserAPICallSuccessHandler::IDelayer {};
  backEnd.SignInFamily({"Amira"});
  const auto delayer = app.scenes.persistent().Add<Delayer>();
  AddUserHandler(delayer)->ProcessAPISuccess(*LMSManager::currentUser());
  Run(1);
  EXPECT_EQ(told, "");
  delayer->onDelayerCompleted();
  Run(.1f);
  EXPECT_EQ(told, "learners");
}

TEST_F(AccountCalls, TheTeamTellsEachChildsWeekDespiteAnUnreadableOne) {
  const Family family = backEnd.Register({"Amira", "Ben", "Chloe"});
  LibraryProgress::Session reading(1);
  for (const int hours : {48, 7 * 24 - 1, 7 * 24 + 1})
    reading.bookSession[ToText(hours)].lastStartedTimestamp = DateTime::Now() - std::chrono::hours(hours);
  const auto store = [&](int child, const char* key, const JSONNode& document) {
    backEnd.Ask(family, "PATCH", Format("learners/{0}", family.learners[child]),
                JSONNode().Set(key, document));
  };
  store(0, "library_data", reading.ToJSON());
  store(0, "learning_data", JSONNode().Set("last_completed_lesson_activity", "1-2-3"));
  store(1, "library_data", JSONNode().Set("last_session_timestamp", "teatime"));

  backEnd.SignIn(family);
  for (const Ref<APICallEvent> fetch :
       {Ref<APICallEvent>(fetchTeamProgressCaller), Ref<APICallEvent>(fetchTeamCaller)})
    teamProcessor->ProcessAPISuccessResponse(backEnd.Run(*fetch).response);
  std::string list;
  for (const auto& [id, child] : LMSManager::currentTeam()->learners)
    list += Format("{0}|{1} ", child.lastCompletedLessonActivityBaseOne, child.librarySessionCountShort);
  EXPECT_EQ(list, "2-3-4|2 | |0 ");
}

TEST_F(AccountCalls, ARecordThatNeverGetsThroughKeepsNobodyElseOut) {
  const Family family = backEnd.SignInFamily({"Amira", "Ben", "Chloe"});
  backEnd.Choose(family.learners[0]);
  TestServer connection;
  const auto carry = [&](const std::string& path, bool breaksOff = false) {
    connection.Serve("/api/" + path + "/",
                     {.body = backEnd.Ask(family, "GET", path).body.ToJSONText(), .breaksOff = breaksOff});
  };
  carry(Format("teams/{0}", family.team));
  for (const int child : family.learners) carry(Format("learners/{0}", child), child == family.learners[0]);
  Settings::Set("backend-address", connection.Address(""));

  lessonSessionData->ReportLessonStepCompletion({{1, 2, 3}, DateTime::Now()});
  backEnd.Settle();
  const APIAnswer team = backEnd.Run(*fetchTeamProgressCaller);
  ASSERT_FALSE(team.error);
  teamProcessor->ProcessAPISuccessResponse(team.response);
  EXPECT_EQ(LMSManager::currentTeam()->learners.At(family.learners[2]).librarySessionCountShort, "0");
  backEnd.Choose(family.learners[1]);
  EXPECT_EQ(LMSManager::currentLearner()->id, family.learners[1]);
  EXPECT_TRUE(ProgressSaver::hasUnsent());
}

/// Whole runs of the app on one device.
class SecondDay : public TestApp {
 protected:
  void Launch(const std::string& backEndSetting) {
    std::destroy_at(&app);
    std::construct_at(&app);
    DataFolder::Set(folder.path);
    Settings::Set("device-id", "tablet");
    Settings::Set("backend-address", backEndSetting);
    Settings::Set("time-limit-factor", "30");
    BackEndAddress::ownPasswordIterations = 10;
    app.Start("NoScreen");
  }

  static std::any Call(APICallEvent& call) {
    const APIAnswer answer = TestBackEnd::Run(call);
    if (answer.error) throw InvalidOperationError(answer.error->ToString());
    return answer.response;
  }

  static void PlayAsRemembered() {
    LMSManager::InitializeAuth(userId->value(), authToken->value());
    teamProcessor->ProcessAPISuccessResponse(Call(*fetchTeamCaller));
    learnerId->SetValue(LMSManager::currentTeam()->learners.begin()->first);
    Call(*chooseLearnerCaller);
  }

  static void BeginAsANewFamily() {
    const auto account = MakeAsset<RegisterAuthAPICaller>("Account");
    account->firstName = account->lastName = "Ann";
    account->email = "ann@example.org";
    account->password1 = account->password2 = TestBackEnd::password;
    account->country = "GB";
    account->facilitatorType = "PARENT";
    account->howDidYouHearAboutUs = "friend";
    rememberMe->SetValueWithNotification(true);
    authProcessor->ProcessAPISuccessResponse(Call(*account));
    teamProcessor->ProcessAPISuccessResponse(Call(*createTeamCaller));
    const auto child = MakeAsset<CreateLearnerAPICaller>("Child");
    child->firstName = child->lastName = "Amira";
    child->dateOfBirth = "2019-03-04";
    child->dialect = "en-GB";
    Call(*child);
    PlayAsRemembered();
  }

  static void CompleteAStep() {
    lessonSessionData->ReportLessonStepCompletion({{1, 2, 3}, DateTime::Now()});
    TestBackEnd::Settle();
  }

  void ExpectNothingLostOrLaidOpen() {
    PlayAsRemembered();
    EXPECT_EQ(lessonSessionData->loadedSession().lastCompletedLessonActivity, LessonStamp(1, 2, 3));
    EXPECT_FALSE(ProgressSaver::hasUnsent());
    std::string all = Join(log, "\n");
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder.path))
      all += file.is_regular_file() ? ReadFile(file.path()) : "";
    for (const std::string& secret : {authToken->value(), {TestBackEnd::password}, {"Amira"}, {"1-2-3"}})
      EXPECT_EQ(all.find(secret), all.npos) << secret;
  }
};

TEST_F(SecondDay, WithTheAppsOwnServer) {
  Launch("");
  BeginAsANewFamily();
  CompleteAStep();
  EXPECT_TRUE(
      Await(Web::Send(
                {"POST", backEndAddress->value() + "/forms/feedback", {}, "MailBody=Hi&LearnerName=Amira"}))
          .isSuccess());
  EXPECT_TRUE(FileExists(folder.path + "/user.sav")) << "it keeps the device from taking a new id";
  Launch("");
  ExpectNothingLostOrLaidOpen();
}

TEST_F(SecondDay, AFullDiskIsNamedAboveTheListOfChildren) {
  Launch("");
  BeginAsANewFamily();
  LMSManager::LoadUser(std::any_cast<LMS::User>(Call(*fetchUserCaller)));
  const auto showsFailure = [&] {
    Play("Learners");
    TestBackEnd::Settle();
    return std::ranges::any_of(FindAll<Label>(), [](const Ref<Label>& label) {
      return label->text() == Server::HTTPServer::cantSave;
    });
  };
  EXPECT_FALSE(showsFailure());
  Server::SQLite(folder.path + "/server/sealed.db")
      .Run(
          "CREATE TRIGGER full BEFORE UPDATE ON learners WHEN NEW.record <> OLD.record"
          " BEGIN SELECT RAISE(ABORT, 'the disk is full'); END");
  CompleteAStep();
  EXPECT_TRUE(showsFailure());
}

TEST_F(SecondDay, AfterQuittingInTheMiddleOfASave) {
  Launch("");
  BeginAsANewFamily();
  lessonSessionData->ReportLessonStepCompletion({{1, 2, 3}, DateTime::Now()});
  RawClient halfSent(BackEndAddress::OwnServer().port());
  halfSent.Write("POST /api/teams/ HTTP/1.1\r\nContent-Length: 9\r\n\r\n{");
  app.Frame();
  Launch("");
  EXPECT_EQ(halfSent.ReadAll(), "");
  ExpectNothingLostOrLaidOpen();
}

TEST_F(SecondDay, WithAServerThatWasAway) {
  TestBackEnd backEnd;
  const std::string address = backEnd.server->address();
  Launch(address);
  BeginAsANewFamily();
  backEnd.Stop();
  CompleteAStep();

  Launch("");
  EXPECT_EQ(authToken->value(), "") << "another back end never gets this one's token";
  backEnd.Start();
  Launch(address);
  EXPECT_TRUE(ProgressSaver::hasUnsent());
  ExpectNothingLostOrLaidOpen();
}

}  // namespace
}  // namespace TandrelBackend
