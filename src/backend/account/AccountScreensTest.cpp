#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/AudioSwitch.h"
#include "app-frame/forms/KeyboardLift.h"
#include "app-frame/forms/NameLabel.h"
#include "app-frame/scenery/GrownUpsButton.h"
#include "backend/account/AccountForm.h"
#include "backend/account/DropdownHandlers.h"
#include "backend/account/LearnerList.h"
#include "backend/account/LearnerListSortCondition.h"
#include "backend/account/calls/ProgressSaver.h"
#include "backend/server/store/SQLite.h"
#include "backend/test/ScreensTest.h"
#include "engine/core/BootClock.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"
#include "engine/device/Settings.h"
#include "engine/drawing/View.h"
#include "engine/test/Finger.h"
#include "engine/test/TestServer.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/TextField.h"
#include "progress/SessionData.h"

namespace Tandrel {
namespace {

using Server::Store;

class AccountScreens : public ScreensTest {
 protected:
  /// Ends the app and starts it again on the same device.
  void Launch() {
    const std::string address = Settings::Get("backend-address");
    std::destroy_at(&app);
    std::construct_at(&app);
    DataFolder::Set(folder.path);
    Settings::Set("device-id", "tablet");
    Settings::Set("backend-address", address);
    app.Start("Start");
    Wait(5);
  }

  void HoldForGrownUps() {
    Finger finger;
    finger.Press(*FindAny<GrownUpsButton>());
    Wait(3.4f);
    finger.Release();
  }

  void SignIn(const Family& family) {
    Open("SignIn");
    Type("E-mail", family.email);
    Type("Password", TestBackEnd::password);
    Tap("Sign in");
    Wait(1);
  }

  void FillInChild(const std::string& name) {
    Type("Child's first name", name);
    Type("Last name", "Lee");
    Choose("Day", "3");
    Choose("Month", "March");
    Choose("Year", ToText(DateTime::Now().year() - 2));
  }

  static std::string ErrorAt(const std::string& name) {
    return Finger::Find(name)->GetAbove<Field>()->GetAllBelow<Label>().back()->text();
  }
};

TEST_F(AccountScreens, ANewFamilyLosesNothingFromTheFirstLaunchToTheSecondDay) {
  Launch();
  Tap("Get started");
  Launch();
  EXPECT_EQ(Split(ReadFile(folder.path + "/analytics-cloud.jsonl"), "App.FirstLaunch.Started").size(), 2);
  Tap("Get started");
  Type("Your first name", "Ann");
  Type("Your last name", "Lee");
  Choose("I am a", "Parent or carer");
  Type("E-mail", "ann@example.org");
  Choose("Country", "Ireland");
  Choose("How did you hear about us?", "From a friend");
  Tap("I have an account");
  EXPECT_FALSE(Shows("Welcome back")) << "nobody has one yet";
  Tap("I am new here");
  Type("Password", TestBackEnd::password);
  Type("Password again", TestBackEnd::password);
  Keyboard::Current().Press(Key::Tab);
  Keyboard::Current().Release(Key::Tab);
  Keyboard::Current().Type("Ireland");
  Tap("Make account");
  ASSERT_EQ(scene(), "NewLearner") << "the country is no part of the password";
  Open("ShipDashboard");
  EXPECT_EQ(scene(), "NewLearner") << "nobody is there to choose from";

  FillInChild("Grace");
  Choose("Girl or boy", "Girl");
  Choose("English as spoken in", "Southern England");
  backEnd.Stop();
  Tap("Come aboard");
  EXPECT_TRUE(Shows("No connection"));
  backEnd.Start();
  Tap("Come aboard");
  Tap("Who is playing?");
  Tap("Grace");
  Wait(1.5f);
  ASSERT_EQ(scene(), "ShipDashboard");
  const Family family{.token = LMSManager::authToken()};
  const int grace = LMSManager::currentLearner()->id;
  EXPECT_EQ(backEnd.Stored(family, grace)["gender"].text(), "F");

  backEnd.Stop();
  lessonSessionData->ReportLessonStepCompletion({{0, 1, 2}, DateTime::Now()});
  HoldForGrownUps();
  Tap("Grown-ups");
  EXPECT_EQ(scene(), "WhoIsPlaying") << "a tap leads no child to the grown-ups' screens";
  HoldForGrownUps();
  EXPECT_TRUE(Shows("kept on this device"));

  Launch();
  EXPECT_TRUE(Shows("No connection"));
  Tap("Try again");
  EXPECT_TRUE(Shows("All progress is kept"));
  backEnd.Start();
  Wait(11);  // it tries again by itself
  ASSERT_EQ(scene(), "ShipDashboard");
  EXPECT_EQ(lessonSessionData->loadedSession().lastCompletedLessonActivity, LessonStamp(0, 1, 2));
  EXPECT_EQ(backEnd.Stored(family, grace)["learning_data"]["last_completed_lesson_activity"].text(), "0-1-2");

  Open("Learners");
  Tap("Add a child");
  FillInChild("Ben");
  Tap("Back");
  Tap("Add a child");
  Tap("Come aboard");
  EXPECT_TRUE(Shows("1-2"));
  Open("ShipDashboard");
  EXPECT_EQ(scene(), "WhoIsPlaying") << "Ben hasn't been chosen";
  Open("Learners");
  Tap("Add a child");
  FillInChild("ben ");
  Tap("Come aboard");
  EXPECT_TRUE(Shows("Is this another?"));
  Launch();
  Open("ShipDashboard");
  ASSERT_EQ(scene(), "WhoIsPlaying") << "nobody has been chosen yet";
  Tap("Ben");
  EXPECT_EQ(lessonSessionData->loadedSession().lastCompletedLessonActivity, LessonStamp::initial);

  Open("Learners");
  Tap("Settings");
  Tap("Sign out");
  Tap("Stay signed in");
  EXPECT_EQ(scene(), "Account");
  Tap("Sign out");
  Tap("Yes, sign out");
  Launch();
  EXPECT_EQ(scene(), "SignIn");
  EXPECT_TRUE(Shows("Welcome back"));
  Type("E-mail", "ann@example.org");
  for (const char* password : {"a guess", TestBackEnd::password}) {
    Type("Password", password);
    Tap("Sign in");
  }
  Wait(1);
  EXPECT_EQ(scene(), "Learners");
}

TEST_F(AccountScreens, WhoWaitsForTheNetworkStaysSignedIn) {
  Launch();
  SignIn(backEnd.Register({"Amira", "Ben"}));
  backEnd.Stop();
  Launch();
  EXPECT_TRUE(Shows("No connection"));
  Finger finger;
  finger.Press(*FindAny<GrownUpsButton>());
  Wait(4);
  finger.Release();
  EXPECT_TRUE(Shows("Sign out?"));
  Finger::Tap(Vec2{-8, -3});
  Wait(1);
  EXPECT_FALSE(Shows("Sign out?"));
  HoldForGrownUps();
  backEnd.Start();
  Wait(12);
  EXPECT_EQ(scene(), "WhoIsPlaying");
  EXPECT_FALSE(Shows("Sign out?")) << "now a child would answer";
}

TEST_F(AccountScreens, WhoHasSignedInLeavesNoHalfMadeAccountToTheNext) {
  const Family family = backEnd.Register({"Amira"});
  Open("Register");
  Type("Your first name", "Ann");
  Type("E-mail", family.email);
  Tap("I have an account");
  EXPECT_TRUE(Shows(family.email));
  Type("Password", TestBackEnd::password);
  Tap("Sign in");
  Wait(1);
  ASSERT_EQ(scene(), "Learners");
  Open("Register");
  EXPECT_FALSE(Shows("Ann"));
  EXPECT_FALSE(Shows(family.email));
}

TEST_F(AccountScreens, AChildThatWasTypedIsKeptForItsOwnFamilyAlone) {
  const Family lees = backEnd.Register({"Amira"}), others = backEnd.Register({"Zoe"}, "bob@example.org");
  SignIn(lees);
  Tap("Add a child");
  FillInChild("Ben");
  for (const auto& [family, isShown] : {std::pair(lees, true), {others, false}}) {
    SignIn(family);
    Tap("Add a child");
    EXPECT_EQ(Shows("Ben"), isShown) << family.email;
    EXPECT_EQ(Shows("March"), isShown) << family.email;
  }
}

TEST_F(AccountScreens, ATokenThatIsRefusedLeadsToTheSignInFromAnywhere) {
  const Family family = backEnd.Register({"Amira", "Ben"});
  for (const std::string from : {"RememberMe", "Learners", "WhoIsPlaying", "ShipDashboard"}) {
    Launch();
    SignIn(family);
    backEnd.Choose(family.learners[0]);
    backEnd.server->accounts.WithdrawTokens(family.user);
    Open("PictureSnap");
    lessonSessionData->ReportLessonStepCompletion({{0, 1, 2}, DateTime::Now()});
    Wait(1);
    EXPECT_EQ(scene(), "PictureSnap") << "a game goes on";
    Open(from);
    Wait(1);
    EXPECT_EQ(scene(), "SignIn") << from;
    EXPECT_FALSE(Shows("token"));
  }
  EXPECT_TRUE(ProgressSaver::hasUnsent());
  SignIn(family);
  EXPECT_FALSE(ProgressSaver::hasUnsent());
}

TEST_F(AccountScreens, OnlyTheBackEndItselfSendsAChildFromTheShip) {
  const Family family = backEnd.Register({"Amira", "Ben"});
  const std::string child = Format("/api/learners/{0}/", family.learners[0]);
  Launch();
  SignIn(family);
  backEnd.Choose(family.learners[0]);
  Open("ShipDashboard");
  TestServer stranger;
  Settings::Set("backend-address", stranger.Address(""));
  for (const int status : {401, 404}) {
    stranger.Serve(child, {"<html>Please sign in to this Wi-Fi</html>", status});
    lessonSessionData->ReportLessonStepCompletion({{0, 1, 2}, DateTime::Now()});
    Wait(1);
    EXPECT_EQ(scene(), "ShipDashboard") << status;
  }

  // a back end that lists a team and then knows nothing of it
  const std::string user = Format("users/{0}", family.user), notFound = R"({"detail": "Not found."})";
  stranger.Serve("/api/" + user + "/", {backEnd.Ask(family, "GET", user).body.ToJSONText()});
  stranger.Serve(Format("/api/teams/{0}/", family.team), {notFound, 404});
  stranger.Serve(child, {notFound, 404});
  lessonSessionData->ReportLessonStepCompletion({{0, 1, 3}, DateTime::Now()});
  Wait(4);
  EXPECT_TRUE(Shows("Not found."));
}

TEST_F(AccountScreens, ATeamThatIsNoLongerTheUsersLeadsToTheAccount) {
  const Family school = backEnd.Register({"Zoe", "Mia"}, "maja@example.org", "TEACHER");
  const Family helper = backEnd.Register({"Amira", "Ben"}, "sam@example.org", "TEACHER");
  backEnd.server->accounts.Amend(Store::Teams, school.team, JSONNode().Set("name", "Dolphins"));
  backEnd.server->accounts.AddFacilitator(school.team, helper.user, true);
  Launch();
  SignIn(helper);
  Tap("Dolphins");
  EXPECT_TRUE(Shows("Zoe"));
  backEnd.server->accounts.RemoveFacilitator(school.team, helper.user);
  Tap("Who is playing?");
  Wait(2);
  EXPECT_FALSE(Shows("Zoe"));
  EXPECT_TRUE(Shows("Amira"));
}

TEST_F(AccountScreens, ATeamThatWasLockedMeanwhileLeavesNoChildAtTheListOfTeams) {
  const Family family = backEnd.SignInFamily({"Amira"});
  backEnd.server->accounts.Amend(Store::Teams, family.team, JSONNode().Set("extra_security", true));
  Open("RememberMe");
  Wait(1);
  EXPECT_EQ(scene(), "SignIn");
}

TEST_F(AccountScreens, ALockedTeamIsClosedAfterANightButNotAfterLunch) {
  const Family family = backEnd.Register({"Amira", "Ben"});
  Launch();
  SignIn(family);
  backEnd.server->accounts.Amend(Store::Teams, family.team, JSONNode().Set("extra_security", true));
  SignIn(family);
  Tap("Home");
  Keyboard::Current().Type(TestBackEnd::password);
  Tap("Open");
  for (const auto& [hours, next] : {std::pair(3, "Learners"), {18, "SignIn"}}) {
    Tap("Settings");
    BootClock::Set(BootClock::now() + hours * 3600);
    Wait();
    Tap("Back");
    EXPECT_EQ(scene(), next) << hours;
  }
}

TEST_F(AccountScreens, WhatIsWrongStandsBesideItsField) {
  const Family family = backEnd.Register({});
  backEnd.Stop();
  Open("Register");
  EXPECT_TRUE(Shows("No connection"));
  backEnd.Start();
  Wait(4);
  EXPECT_FALSE(Shows("No connection")) << "the lists are fetched again";
  Type("Your first name", "Ann");
  Type("Your last name", "أميرة");
  Tap("Make account");
  EXPECT_EQ(ErrorAt("Your first name"), "");
  EXPECT_EQ(ErrorAt("Your last name"), unwritableName);
  EXPECT_EQ(ErrorAt("E-mail"), "Please fill this in.");
  EXPECT_EQ(ErrorAt("Country"), "Please choose one.");

  Type("E-mail", "zoe");
  Type("Password", "zoe");
  Type("Password again", "zoe@");
  Tap("Make account");
  EXPECT_EQ(ErrorAt("E-mail"), "Not a whole address yet.");
  EXPECT_EQ(ErrorAt("Password"), "At least 8 characters.");
  EXPECT_EQ(ErrorAt("Password again"), "Not the same yet.");
  for (const Ref<TextField>& field : FindAll<TextField>()) field->text("");
  for (const char* field : {"Your first name", "Your last name", "E-mail", "Password", "Password again"}) {
    Type(field, family.email);
    EXPECT_EQ(ErrorAt(field), "");
  }
  Choose("I am a", "Tutor");
  Choose("Country", "Ireland");
  EXPECT_FALSE(Shows("Where was that?"));
  Choose("How did you hear about us?", "Some other way");
  EXPECT_TRUE(Shows("Where was that?"));
  Tap("Make account");
  EXPECT_EQ(ErrorAt("E-mail"), "It has an account already: please sign in.");
}

TEST_F(AccountScreens, EveryFieldStaysAboveAKeyboardOnTheScreen) {
  backEnd.SignInFamily({"Amira"});
  Keyboard::Current().isOnScreen = true;
  const float height = View::Current().size().y;
  for (const char* form : {"SignIn", "Register", "NewLearner", "Feedback"}) {
    Open(form);
    Finger thumb(1);  // holds the tablet
    thumb.Press({.2f - View::Current().size().x / 2, -1});
    for (const Ref<TextField>& field : FindAll<TextField>()) {
      field->SetActive(true);
      app.Frame();
      const Vec2 finger = Finger::On(*field);
      Finger::Tap(finger);
      Run(.3f);
      Finger::Tap(finger);
      Run(.6f);
      EXPECT_TRUE(field->isFocused()) << "the second tap has met something else";
      const Rect place = WorldBounds(field->object());
      EXPECT_GT(place.min.y + .01f, height * (KeyboardLift::keyboardShare - .5f)) << form << field->name();
      EXPECT_LT(place.max.y, height / 2) << form << field->name();
    }
    thumb.Release();
  }
}

TEST_F(AccountScreens, ALockedTeamOpensOnlyToThePassword) {
  const Family family = backEnd.Register({"Amira"});
  const int locked = backEnd.Ask(family, "POST", "teams").body["id"].integer();
  backEnd.Ask(family, "POST", "learners",
              LMS::CreateLearnerRequestBody{"Zoe", "Lee", "F", "2019-03-04", "en-GB", locked}.ToJSON());
  backEnd.server->accounts.Amend(Store::Teams, locked,
                                 JSONNode().Set("name", "Dolphins").Set("extra_security", true));
  SignIn(family);
  ASSERT_EQ(scene(), "Teams");
  Tap("Dolphins");
  Tap("Cancel");
  EXPECT_FALSE(LMSManager::currentTeam());
  Tap("Home");
  EXPECT_FALSE(Shows("Switch to this team"));

  Tap("Dolphins");
  EXPECT_FALSE(Shows("Zoe"));
  Tap("Switch to this team");
  Keyboard::Current().Type("a guess");
  Tap("Open");
  EXPECT_TRUE(Shows("That password is wrong."));
  EXPECT_EQ(AccountVariables::teamId->value(), family.team);
  Wait();
  Keyboard::Current().Type(TestBackEnd::password);
  Tap("Open");
  EXPECT_TRUE(Shows("Zoe"));
  EXPECT_EQ(AccountVariables::authToken->value(), "") << "such a team keeps nobody signed in";

  backEnd.Stop();
  Tap("Home");
  Tap("Switch to this team");
  EXPECT_TRUE(Shows("No connection"));
  EXPECT_EQ(AccountVariables::teamId->value(), locked) << "a new child would else join the other team";
}

TEST_F(AccountScreens, ATeacherStartsAClassOrJoinsOne) {
  const Family teacher = backEnd.Register({}, "maja@example.org", "TEACHER");
  SignIn(teacher);
  Tap("I have joined one");
  Wait(1);
  EXPECT_TRUE(Shows("aren't in a team yet"));
  Tap("Start a team");
  ASSERT_EQ(scene(), "NewLearner");
  Open("NewTeam");  // as if the answer had been lost
  Tap("Start a team");
  EXPECT_EQ(scene(), "NewLearner");
  EXPECT_EQ(backEnd.Ask(teacher, "POST", "teams").body["name"].text(), "Ann's class 2");

  const Family helper = backEnd.Register({}, "sam@example.org", "TEACHER");
  backEnd.server->accounts.AddFacilitator(LMSManager::currentTeam()->id, helper.user, false);
  SignIn(helper);
  EXPECT_TRUE(Shows("owner can add them"));
  EXPECT_FALSE(Shows("Add a child"));
}

TEST_F(AccountScreens, AChildOnALaterPageOfASortedListIsTheOneWhoPlays) {
  const Family family = backEnd.SignInFamily({"Gus", "Anna", "Finn", "ava", "Ann", "eve", "Dan"});
  Open("Learners");
  Choose("As they came aboard", LearnerListSortCondition::all[0].label);
  std::string order;
  for (const LMS::LearnerProfile& learner : learnerList->items) order += learner.firstName + " ";
  EXPECT_EQ(order, "Ann Anna ava Dan eve Finn Gus ");
  EXPECT_FALSE(Shows("Gus"));
  Tap("last");
  EXPECT_TRUE(Shows("Gus"));
  Tap("first");
  EXPECT_FALSE(Shows("Gus"));
  Tap("2");
  Tap("<b>Gus</b> Lee");
  EXPECT_EQ(scene(), "ShipDashboard");
  EXPECT_EQ(LMSManager::currentLearner()->id, family.learners[0]);

  Open("WhoIsPlaying");  // here two arrows lead round, for who can't read numbers
  for (const char* arrow : {"Earlier", "Further", "Further"}) {
    const bool wasThere = Shows("Dan");
    Tap(arrow);
    EXPECT_NE(Shows("Dan"), wasThere) << arrow;
  }
  app.TellPause(true);
  backEnd.Ask(family, "POST", "learners",
              LMS::CreateLearnerRequestBody{"Ida", "Lee", "F", "2019-03-04", "en-GB", family.team}.ToJSON());
  app.TellPause(false);
  Wait(1);
  EXPECT_TRUE(Shows("Ida"));
  Tap("Dan");  // who hasn't moved from under the finger
  Wait(1.5f);
  EXPECT_EQ(LMSManager::currentLearner()->id, family.learners[6]);
}

TEST_F(AccountScreens, AChildAddedOnAnotherDeviceComesAboardHereToo) {
  const Family family = backEnd.SignInFamily({"Amira", "Ben"});
  const auto add = [&](const char* name) {
    const LMS::CreateLearnerRequestBody child{name, "Lee", "F", "2019-03-04", "en-GB", family.team};
    backEnd.Ask(family, "POST", "learners", child.ToJSON());
  };
  add("Zoe");
  Open("Learners");
  Wait(1);
  EXPECT_TRUE(Shows("Zoe"));
  add("Mia");
  Open("WhoIsPlaying");
  Wait(1);
  EXPECT_TRUE(Shows("Mia"));
  app.TellPause(true);
  add("Ida");
  app.TellPause(false);
  Wait(2);
  Tap("Ida");
  Wait(1.5f);
  EXPECT_EQ(scene(), "ShipDashboard");
  EXPECT_EQ(LMSManager::currentLearner()->firstName, "Ida");
}

TEST_F(AccountScreens, AWrongDateIsNamedWhereItHidesAChildsYearOfBirth) {
  backEnd.SignInFamily({"Amira"});
  WallClock::Set(DateTime(2000, 1, 1).ticks());
  Open("NewLearner");
  EXPECT_TRUE(Shows("wrong date"));
  Type("Child's first name", "Ben");
  WallClock::Set(DateTime(2026, 1, 1).ticks());
  Wait();
  EXPECT_FALSE(Shows("wrong date"));
  EXPECT_TRUE(Shows("Ben"));
  Choose("Year", "2021");
}

TEST_F(AccountScreens, EachOrderOfTheListRanksTheChildren) {
  const auto child = [](const char* first, const char* last, int years, int level) {
    LMS::LearnerProfile profile;
    profile.firstName = first;
    profile.lastName = last;
    profile.dateOfBirth = DateTime(DateTime::Now().year() - years, 1, 1);
    profile.level = level;
    return profile;
  };
  const std::vector children = {child("Bo", "Lee", 5, 3), child("Al", "Poe", 7, 1), child("Cy", "Kay", 6, 2)};
  std::string orders;
  for (const LearnerListSortCondition& condition : LearnerListSortCondition::all) {
    auto sorted = children;
    condition.Sort(sorted);
    for (const LMS::LearnerProfile& learner : sorted) orders += learner.firstName[0];
    orders += " ";
  }
  EXPECT_EQ(orders, "ABC CBA CBA ABC BCA ACB ACB BCA ");
}

TEST_F(AccountScreens, AGrownUpReadsThatTheServerHasNoRoomForProgress) {
  const Family family = backEnd.SignInFamily({"Amira"});
  backEnd.Choose(family.learners[0]);
  Server::SQLite(backEnd.folder.path + "/accounts.db")
      .Run(
          "CREATE TRIGGER full BEFORE UPDATE ON learners WHEN NEW.record <> OLD.record"
          " BEGIN SELECT RAISE(ABORT, 'the disk is full'); END");
  lessonSessionData->ReportLessonStepCompletion({{0, 1, 2}, DateTime::Now()});
  Open("Learners");
  EXPECT_TRUE(Shows("The server can't save."));
}

TEST_F(AccountScreens, AChildWhoseRecordFailsToComeIsTriedAgain) {
  backEnd.SignInFamily({"Amira", "Ben"});
  Open("WhoIsPlaying");
  backEnd.Stop();
  Tap("Ben");
  EXPECT_TRUE(Shows("didn't work"));
  backEnd.Start();
  Tap("Try again");
  Wait(1);
  EXPECT_EQ(scene(), "ShipDashboard");
  EXPECT_EQ(LMSManager::currentLearner()->firstName, "Ben");
}

TEST_F(AccountScreens, WhoTakesTheTabletUpAgainIsNotTakenForTheChildWhoHadTapped) {
  backEnd.SignInFamily({"Amira", "Ben"});
  backEnd.Stop();
  for (const bool hasFailedBefore : {true, false}) {
    Open("WhoIsPlaying");
    Finger::Tap(*Finger::Find("Amira"));
    if (hasFailedBefore) Wait();
    EXPECT_EQ(Shows("Try again"), hasFailedBefore);
    app.TellPause(true);
    app.TellPause(false);
    Wait();
    EXPECT_FALSE(Shows("Try again"));
  }
  Tap("Ben");
  backEnd.Start();
  Tap("Try again");
  Wait(1);
  EXPECT_EQ(LMSManager::currentLearner()->firstName, "Ben");
}

TEST_F(AccountScreens, WhoHasTappedAPictureIsNotAskedForItAgain) {
  const Family family = backEnd.SignInFamily({"Amira", "Ben"});
  const std::string address = Settings::Get("backend-address");
  std::vector<std::string> said;
  AudioChannel::onVOXStartPlay() += [&](const Ref<VOXAudioEvent>& voice) { said.push_back(voice->name()); };
  // The question is due again after 12 seconds, and two seconds after a tap.
  for (const auto& [name, child, secondsToTap] : {std::tuple("Amira", 0, 1.f), {"Ben", 1, 12.2f}}) {
    const std::string record = Format("learners/{0}", family.learners[child]);
    TestServer slow;
    slow.Serve("/api/" + record + "/",
               {.body = backEnd.Ask(family, "GET", record).body.ToJSONText(), .heldUntil = 2});
    Open("WhoIsPlaying");
    Settings::Set("backend-address", slow.Address(""));
    Run(secondsToTap - .6f);
    Finger::Tap(*Finger::Find(name));
    said.clear();
    Run(16);
    Settings::Set("backend-address", address);
    for (int tries = 0; slow.requests().empty() && tries < 1000; ++tries) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      app.Frame(0);
    }
    ASSERT_FALSE(slow.requests().empty());
    Web::Send({.address = slow.Address("/")});  // has the record come
    TestBackEnd::Settle();
    Run(1.15f);
    EXPECT_EQ(Join(said, " "), "who.welcome.1") << name;
    Run(.2f);
    EXPECT_EQ(scene(), "ShipDashboard");
  }
}

TEST_F(AccountScreens, TheSettingsHaveASwitchForEachSoundAndHelpWhenNothingIsHeard) {
  backEnd.SignInFamily({"Amira"});
  Open("Account");
  const std::pair<const char*, Ref<AudioSwitch>> switches[] = {
      {"Voices", VOXSwitch}, {"Sound effects", SFXSwitch}, {"Music", BGMSwitch}};
  for (const auto& [name, sound] : switches) {
    Tap(name);
    EXPECT_FALSE(sound->value()) << name;
    Tap(name);
    EXPECT_TRUE(sound->value()) << name;
  }
  Tap("Copy");
  EXPECT_TRUE(Shows("Copied"));
  Tap("I can't hear anything");
  EXPECT_TRUE(Shows("very quiet"));
}

TEST_F(AccountScreens, ATestersButtonFillsInTheSignIn) {
  const Family family = backEnd.Register({"Amira", "Ben"});
  Settings::Set("test-email", family.email);
  Settings::Set("test-password", TestBackEnd::password);
  Open("SignIn");
  Tap("Test account");
  Tap("Sign in");
  Wait(1);
  EXPECT_EQ(scene(), "Learners");
}

TEST_F(AccountScreens, AHurriedTeacherAddsAChildOnceAndSeesIt) {
  backEnd.SignInFamily(std::vector<std::string>(11, "Ben"));
  Open("NewLearner");
  FillInChild("Zoe");
  const Vec2 button = Finger::On(*Finger::Find("Come aboard"));
  Finger::Tap(button);
  EXPECT_FALSE(Finger::Find("Back")->Get<Button>()->interactable());
  Finger::Tap(*FindAny<TextField>());
  EXPECT_FALSE(Keyboard::Current().focused()) << "what is typed now wouldn't be saved";
  TestBackEnd::Settle();
  Run(.2f);
  Finger::Tap(button);
  Wait();
  EXPECT_EQ(scene(), "Learners") << "the second tap has chosen a child";
  EXPECT_EQ(learnerList->items.size(), 12u);
  EXPECT_TRUE(Shows("Zoe"));
}

TEST_F(AccountScreens, LikeNamesAreToldApartAndLongOnesKeepToTheirPlate) {
  const Family family = backEnd.Register({"Ben", "ben", "Ben", "Amira", std::string(150, 'W')});
  backEnd.server->accounts.Amend(Store::Learners, family.learners[1], JSONNode().Set("last_name", "Lund"));
  backEnd.server->accounts.Amend(Store::Learners, family.learners[2], JSONNode().Set("last_name", "Osei"));
  backEnd.SignIn(family);
  Open("WhoIsPlaying");
  std::vector<std::string> names;
  for (const Ref<NameLabel>& name : FindAll<NameLabel>()) {
    names.push_back(name->text());
    EXPECT_GE(name->characters().back().rect.min.y, name->object().bounds.min.y) << name->text();
  }
  EXPECT_TRUE(Join(names, ",").starts_with("Ben Lee,ben Lund,Ben O,Amira,WWW")) << Join(names, ",");
  EXPECT_TRUE(names.back().ends_with("W…"));
}

TEST_F(AccountScreens, AListThatComesAgainKeepsTheChoiceUnlessItHasChanged) {
  const auto dropdown = app.scenes.persistent().Add<Dropdown>("Country");
  const auto handler = dropdown->Attach<DropdownResourceResultHandler>();
  const auto offer = [&](const char* pairs) {
    handler->PopulateOptions(LMS::ResourcesResponse(JSONNode::Parse(pairs)).nameValueCollection);
  };
  offer(R"([["FR", "France"], ["DE", "Germany"]])");
  dropdown->value(2);
  offer(R"([["DE", "Germany"], ["FR", "France"]])");
  EXPECT_EQ(handler->code(), "DE");
  offer(R"([["DEU", "Germany"], ["FR", "France"]])");
  EXPECT_EQ(handler->code(), "");
}

TEST_F(AccountScreens, OnlyWebPagesWithAnAddressHaveALink) {
  backEnd.SignInFamily({"Amira"});
  Settings::Set("account-deletion-page", "https://accounts.example.org/delete");
  Settings::Set("password-reset-page", "reset.html");
  Open("Account");
  EXPECT_TRUE(Shows("Delete account"));
  EXPECT_FALSE(Shows("Change password"));
}

}  // namespace
}  // namespace Tandrel
