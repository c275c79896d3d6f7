#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <set>
#include <sstream>
#include <thread>

#include "backend/server/Commands.h"
#include "backend/server/store/SQLite.h"
#include "backend/test/BackEndTest.h"
#include "backend/test/RawClient.h"
#include "engine/data/Format.h"
#include "engine/device/Settings.h"
#include "engine/web/Web.h"

namespace TandrelBackend {
namespace {

class BackEndServer : public BackEndTest {
 protected:
  WebResponse Send(const std::string& method, const std::string& path, const std::string& token = "",
                   const std::string& body = "", const std::string& type = "application/json") {
    return Await(Web::Send({method,
                            backEnd.server->address() + path,
                            {{"Authorization", "Token " + token}, {"Content-Type", type}},
                            body}));
  }

  const Family ann = backEnd.Register({"Amira", "Ben"});
};

TEST_F(BackEndServer, AnswersNobodyButTheTeamsOwnGrownUps) {
  const Family bob = backEnd.Register({"Chloe"}, "bob@example.org");
  const std::string amira = Format("/api/learners/{0}/", ann.learners[0]);
  const JSONNode before = backEnd.Stored(ann, ann.learners[0]);
  const std::string child =
      LMS::CreateLearnerRequestBody{"Dylan", "Lee", "M", "2020-01-02", "en-GB", ann.team}
          .ToJSON()
          .ToJSONText();
  const std::string deep = "{\"library_data\":{\"a\":" + std::string(197, '[') + std::string(197, ']') + "}}";
  const std::string crowded =
      R"({"library_data": {"a": [)" + Join(std::vector<std::string>(300'000, "{}"), ",") + "]}}";
  const struct {
    std::string method, path, token, body;
    int status;
  } cases[] = {{"GET", amira, ann.token, "", 200},
               {"GET", amira, "", "", 401},
               {"GET", amira, "guessed", "", 401},
               {"GET", amira, bob.token, "", 404},
               {"PATCH", amira, bob.token, R"({"level": 9})", 404},
               {"GET", Format("/api/teams/{0}/", ann.team), bob.token, "", 404},
               {"GET", Format("/api/users/{0}/", ann.user), bob.token, "", 404},
               {"POST", "/api/learners/", bob.token, child, 404},
               {"PATCH", amira, ann.token, "level=9", 400},
               {"PATCH", amira, ann.token, R"({"learning_data": null})", 400},
               {"PATCH", amira, ann.token, R"({"level": 99999999999})", 400},
               {"PATCH", amira, ann.token, deep, 400},
               {"PATCH", amira, ann.token, std::string(9'000'000, ' '), 413},
               {"PATCH", amira, ann.token, crowded, 413},
               {"DELETE", amira, ann.token, "", 405},
               {"GET", "/api/users/", ann.token, "", 404},
               {"GET", "/media/..%2Faccounts.db", "", "", 404}};
  for (const auto& [method, path, token, body, status] : cases)
    EXPECT_EQ(Send(method, path, token, body).status, status)
        << method << " " << path << " " << body.substr(0, 30);
  EXPECT_EQ(backEnd.Stored(ann, ann.learners[0]), before);

  backEnd.server->accounts.AddFacilitator(ann.team, bob.user, false);
  EXPECT_EQ(Send("GET", amira, bob.token).status, 200);
  EXPECT_EQ(Send("POST", "/api/learners/", bob.token, child).status, 403);
}

TEST_F(BackEndServer, NamesTheFieldThatIsWrong) {
  const JSONNode user = LMS::RegistrationRequestBody{"Bob",      "Lee", "bob@example.org", "12345678",
                                                     "12345678", "GB",  "TUTOR",           "other"}
                            .ToJSON();
  const JSONNode child =
      LMS::CreateLearnerRequestBody{"Dylan", "Lee", "M", "2020-01-02", "en-GB", ann.team}.ToJSON();
  const struct {
    const JSONNode& form;
    const char* field;
    JSONNode value;
  } cases[] = {{user, "first_name", " "},
               {user, "email", "bob@example"},
               {user, "email", " ANN@example.org"},
               {user, "password1", "short"},
               {user, "password2", "12345679"},
               {user, "country", "Atlantis"},
               {user, "specify_how_did_you_hear_about_us", JSONNode::Array()},
               {child, "gender", "Q"},
               {child, "date_of_birth", "2020-02-30"},
               {child, "dialect", ""},
               {child, "date_of_birth", "2999-01-01"}};
  for (const auto& [form, field, value] : cases) {
    const Server::Answer answer = backEnd.Ask(ann, "POST", &form == &user ? "auth/registration" : "learners",
                                              JSONNode(form).Set(field, value));
    EXPECT_EQ(answer.status, 400) << field;
    EXPECT_EQ(answer.body.members().begin()->first, field);
  }
}

TEST_F(BackEndServer, AFormWithAnotherMistakeDoesntTellWhoHasAnAccount) {
  const JSONNode form =
      LMS::RegistrationRequestBody{"Bob", "Lee", ann.email, "short", "short", "GB", "TUTOR", "other"}
          .ToJSON();
  const JSONNode errors = backEnd.Ask({}, "POST", "auth/registration", form).body;
  EXPECT_TRUE(errors["password1"]);
  EXPECT_FALSE(errors["email"]);
}

TEST_F(BackEndServer, AnAccountWhoseAnswerWasLostIsMadeOnceAndOpens) {
  const LMS::RegistrationRequestBody form{
      "Ann", "Lee", ann.email, TestBackEnd::password, TestBackEnd::password, "GB", "PARENT", "friend"};
  const Server::Answer answer = backEnd.Ask({}, "POST", "auth/registration", form.ToJSON());
  EXPECT_EQ(answer.status, 201);
  EXPECT_EQ(answer.body["user"], JSONNode(ann.user));
}

TEST_F(BackEndServer, AChildWhoseAnswerWasLostIsAddedOnce) {
  JSONNode form =
      LMS::CreateLearnerRequestBody{"Dylan", "Lee", "M", "2020-01-02", "en-GB", ann.team}.ToJSON();
  const auto add = [&] { return backEnd.Ask(ann, "POST", "learners", form); };
  const JSONNode dylan = add().body;
  form.Set("first_name", "dylan ");
  EXPECT_EQ(add().body, dylan);
  backEnd.Ask(ann, "PATCH", Format("learners/{0}", dylan["id"].integer()),
              JSONNode().Set("learning_data", JSONNode().Set("a", 1)));
  EXPECT_EQ(add().status, 400) << "it plays on another device";
  form.Set("date_of_birth", "2020-01-03");
  EXPECT_EQ(add().status, 201);
}

TEST_F(BackEndServer, KeepsAllButTheSecretsThemselves) {
  const auto logIn = [&](const char* password) {
    return Await(LMSManager::Auth::LoginAsync({ann.email, password}));
  };
  backEnd.Stop();
  for (const auto& file : std::filesystem::directory_iterator(backEnd.folder.path))
    EXPECT_EQ(file.status().permissions(), std::filesystem::perms(0600)) << file << " is for its owner alone";
  const std::string state = ReadFile(backEnd.folder.path + "/accounts.db");
  EXPECT_NE(state.find(ann.email), state.npos);
  EXPECT_EQ(state.find(backEnd.password), state.npos);
  EXPECT_EQ(state.find(ann.token), state.npos);

  backEnd.Start();
  EXPECT_THROW(Server::HTTPServer({.store = {backEnd.folder.path}}), FileError);
  EXPECT_TRUE(logIn("sea biscuit").error);
  EXPECT_EQ(logIn(backEnd.password).value->user, ann.user);
  backEnd.SignIn(ann);  // by the earlier token
  const auto& learners = LMSManager::currentTeam()->learners;
  EXPECT_NE(learners.At(ann.learners[0]).avatarCode, learners.At(ann.learners[1]).avatarCode);
  std::set<std::string> firstFaces;  // two teams may happen to begin with the same one
  for (const char* email : {"bob@example.org", "eve@example.org", "ida@example.org", "sam@example.org"}) {
    const Family other = backEnd.Register({"Chloe"}, email);
    firstFaces.insert(backEnd.Stored(other, other.learners[0])["avatar"]["code"].text());
  }
  EXPECT_GT(firstFaces.size(), 1u);
  EXPECT_TRUE(
      Await(Web::Send({.address = LMSManager::currentUser()->avatarUri})).body.starts_with("\x89PNG"));
}

TEST_F(BackEndServer, ASaveThatCantBeWrittenIsNoSuccess) {
  Server::SQLite(backEnd.folder.path + "/accounts.db")
      .Run(
          "CREATE TRIGGER failing BEFORE UPDATE ON learners WHEN NEW.record <> OLD.record BEGIN SELECT "
          "RAISE(ABORT, 'a failure on purpose'); END");
  const JSONNode before = backEnd.Stored(ann, ann.learners[0]);
  EXPECT_EQ(Send("PATCH", Format("/api/learners/{0}/", ann.learners[0]), ann.token,
                 R"({"learning_data": {"a": 1}})")
                .status,
            500);
  EXPECT_EQ(backEnd.Stored(ann, ann.learners[0]), before);
}

TEST_F(BackEndServer, LetsIntoTheRoomsOnlyATeamsOwnGrownUps) {
  struct Greeter : Server::SocketService {
    void OnOpened(Connection connection, std::optional<Identity> identity) override {
      send(connection, Format("{0} {1}", identity->user, identity->team));
    }
    void OnMessage(Connection, std::string_view) override {}
    void OnClosed(Connection) override {}
  } greeter;
  const Family bob = backEnd.Register({"Chloe"}, "bob@example.org");
  backEnd.Stop();
  const Server::HTTPServer server(
      {.store = {backEnd.folder.path}, .port = {.patience = 600}, .rooms = &greeter});
  const auto greeting = [&](const Family& family) {
    RawClient client(server.port());
    client.Upgrade(Format("/rooms?team={0}", ann.team), "Token " + family.token);
    return client.Receive();
  };
  EXPECT_EQ(greeting(ann), Format("{0} {1}", ann.user, ann.team));
  EXPECT_FALSE(greeting(bob));
}

TEST_F(BackEndServer, APrivateCertificateCountsOnceTheAppIsToldOfIt) {
  const std::string certificate = folder.path + "/certificate.pem", key = folder.path + "/key.pem";
  const std::string making = Format(
      "openssl req -x509 -newkey ed25519 -nodes -subj /CN=Home -addext subjectAltName=IP:127.0.0.1 "
      "-out '{0}' -keyout '{1}' 2> /dev/null",
      certificate, key);
  ASSERT_EQ(std::system(making.c_str()), 0);
  backEnd.server.emplace(Server::HTTPServer::Options{
      .store = {backEnd.folder.path}, .port = {.certificate = certificate, .key = key, .patience = 600}});
  EXPECT_EQ(Send("GET", "/ping").outcome, WebResponse::Outcome::NoConnection);
  Settings::Set("backend-certificates", certificate);
  EXPECT_EQ(Send("GET", "/ping").body, "ok");
}

TEST_F(BackEndServer, AGuesserWaitsAndTheFamilyDoesNot) {
  const auto logIn = [&](const std::string& sender, const std::string& password,
                         const std::string& email = "ann@example.org") {
    const JSONNode form = JSONNode().Set("email", email).Set("password", password);
    return backEnd.server->accounts.Serve({"POST", "auth/login", "", form.ToJSONText(), "", sender}).status;
  };
  int guesses = 0;
  while (guesses < 100 && logIn("10.0.0.66", "sea shells") == 400) ++guesses;
  EXPECT_LT(guesses, 100);
  for (int tablet = 0; tablet < 30; ++tablet) EXPECT_EQ(logIn("10.0.0.1", backEnd.password), 200);

  int accounts = 0;
  while (accounts < 60 && logIn("10.0.0.1", "12345678", ToText(accounts) + "@example.org") == 400) ++accounts;
  EXPECT_LT(accounts, 60);
  EXPECT_EQ(logIn("10.0.0.1", backEnd.password), 200) << "a class beside the guesser gets in";
}

TEST(Guesses, TheWaitDoublesUpToAMinuteAndIsForgottenAfterAnHour) {
  for (const bool isOfOneAccount : {true, false}) {
    Server::Guesses guesses;
    int tries = 0;
    const auto admits = [&](int second) {
      const std::string other = ToText(++tries), email = isOfOneAccount ? "ann@example.org" : other;
      Server::Guesses::Attempt attempt{"10.0.0.66", tries % 2 ? email : " " + ToUpper(email),
                                       isOfOneAccount ? other : "1234"};
      return guesses.Admit(attempt, Server::Guesses::Clock::time_point(std::chrono::seconds(second)));
    };
    std::string admitted;
    for (int second = 0; second < 200; ++second) {
      while (tries < 1000 && admits(second)) admitted += Format("{0} ", second);
    }
    EXPECT_EQ(admitted, "0 0 0 0 0 1 3 7 15 31 63 123 183 ");
    EXPECT_TRUE(admits(4000) && admits(4000));
  }
}

TEST(Guesses, AClassGetsInThoughSomeMistypeTheEmail) {
  Server::Guesses guesses;
  int second = 0;
  const auto admits = [&](const std::string& email, const std::string& password = "sea biscuits") {
    Server::Guesses::Attempt attempt{"10.0.0.1", email, password};
    const Server::Guesses::Clock::time_point now{std::chrono::seconds(second)};
    if (!guesses.Admit(attempt, now)) return false;
    if (email == "ann" && password == "sea biscuits") guesses.Forgive(attempt, now);
    return true;
  };
  for (int tablet = 0; tablet < 30; ++tablet, second += 2) {
    EXPECT_TRUE(admits("ann")) << tablet;
    admits("an" + ToText(tablet));
  }
  EXPECT_FALSE(admits("bob")) << "one password on many accounts waits, whatever account it is right for";
  for (int guess = 0; guess < 9; ++guess) {
    // On other accounts first, so that this password is told to wait wherever it is wrong.
    for (int other = 0; other < 6; ++other) admits("nobody" + ToText(other), "guess " + ToText(guess));
    admits("ann", "guess " + ToText(guess));
  }
  EXPECT_FALSE(admits("ann")) << "an answer would tell a guesser of this account's password";
}

TEST(Guesses, FamiliesWithOnePasswordMaySignInTwoDevicesAtOnce) {
  Server::Guesses guesses;
  for (int family = 0; family < 20; ++family) {
    Server::Guesses::Attempt phone{"10.0.0.1", ToText(family), "sea biscuits"}, tablet = phone;
    EXPECT_TRUE(guesses.Admit(phone) && guesses.Admit(tablet)) << family;
    for (const auto& device : {phone, tablet}) guesses.Forgive(device);
  }
}

TEST_F(BackEndServer, NoTokenOfTheOldPasswordOutlivesItsWithdrawal) {
  const Server::Store::Options store{.folder = backEnd.folder.path, .isVisit = true};
  Server::Accounts slow(store, 500'000), quick(store, 10);
  slow.SetPassword(ann.user, "sea shells");
  std::string token;
  {
    const std::jthread signingIn([&] {
      const JSONNode form = JSONNode().Set("email", ann.email).Set("password", "sea shells");
      token = slow.Serve({"POST", "auth/login", "", form.ToJSONText()}).body["key"].text();
    });
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    quick.SetPassword(ann.user, "ginger biscuits");
    quick.WithdrawTokens(ann.user);
  }
  EXPECT_FALSE(quick.UserOf({.authorization = "Token " + token}));
}

TEST_F(BackEndServer, CommandsChangeWhatNoCallCanWhileItRuns) {
  const Family bob = backEnd.Register({}, "bob@example.org");
  Server::Accounts visited({.folder = backEnd.folder.path, .isVisit = true}, 10);
  std::ostringstream out;
  const auto run = [&](const std::string& command, const std::string& typed = "") {
    std::istringstream in(typed);
    return RunCommand(visited, Split(Format(command, ann.team, ann.learners[1]), " "), in, out);
  };
  for (const char* command : {"extra-security {0} on", "library-control {0} 3 4", "library-control {1} 5 6",
                              "add-facilitator {0} ann@example.org", "add-facilitator {0} bob@example.org",
                              "withdraw-tokens ann@example.org", "teams bob@example.org"}) {
    EXPECT_TRUE(run(command)) << command;
  }
  EXPECT_TRUE(out.str().starts_with(Format("{0} \"Home\": member, extra security on\n", ann.team)));
  const JSONNode team = backEnd.Ask(bob, "GET", Format("teams/{0}", ann.team)).body;
  EXPECT_TRUE(team["facilitators"][0]["can_add_learner"].boolean()) << "of the owner";
  EXPECT_EQ(team["library_control"]["lesson"].integer(), 4);
  EXPECT_EQ(team["learners"][1]["library_control"]["level"].integer(), 5);
  EXPECT_EQ(backEnd.Ask(ann, "GET", Format("teams/{0}", ann.team)).status, 401);

  EXPECT_THROW(run("remove-facilitator {0} ann@example.org"), InvalidOperationError);
  run("remove-facilitator {0} bob@example.org");
  EXPECT_EQ(backEnd.Ask(bob, "GET", Format("learners/{0}", ann.learners[0])).status, 404);

  EXPECT_THROW(run("set-password ann@example.org", "short\n"), ArgumentError);
  run("set-password ann@example.org", "ginger biscuits\n");
  EXPECT_TRUE(Await(LMSManager::Auth::LoginAsync({ann.email, backEnd.password})).error);
  EXPECT_FALSE(Await(LMSManager::Auth::LoginAsync({ann.email, "ginger biscuits"})).error);

  EXPECT_FALSE(run("extra-security {0} maybe"));
  EXPECT_THROW(run("extra-security {1} on"), KeyNotFoundError);
  EXPECT_THROW(run("withdraw-tokens nobody@example.org"), KeyNotFoundError);
}

TEST_F(BackEndServer, WritesFeedbackDown) {
  EXPECT_EQ(
      Send("POST", "/forms/feedback", "", "says=More+owls%21", "application/x-www-form-urlencoded").status,
      200);
  rlimit usual{};
  getrlimit(RLIMIT_FSIZE, &usual);
  const rlimit full{30, usual.rlim_max};
  const auto whenFull = std::signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &full);
  EXPECT_EQ(Send("POST", "/forms/feedback", "", "says=Fewer+sharks").status, 500);
  setrlimit(RLIMIT_FSIZE, &usual);
  std::signal(SIGXFSZ, whenFull);
  EXPECT_EQ(ReadFile(backEnd.folder.path + "/feedback.jsonl"), "{\"says\":\"More owls!\"}\n");

  std::filesystem::resize_file(backEnd.folder.path + "/feedback.jsonl",
                               Server::HTTPServer::longestFeedbackFile);
  EXPECT_EQ(Send("POST", "/forms/feedback", "", "says=More").status, 507);
}

}  // namespace
}  // namespace TandrelBackend
