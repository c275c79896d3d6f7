#include <filesystem>

#include "backend/test/BackEndTest.h"
#include "engine/data/Format.h"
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
               {"PATCH", amira, ann.token, deep, 400},
               {"PATCH", amira, ann.token, std::string(9'000'000, ' '), 413},
               {"DELETE", amira, ann.token, "", 405},
               {"GET", "/api/users/", ann.token, "", 404},
               {"GET", "/media/..%2Fstate.json", "", "", 404}};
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

TEST_F(BackEndServer, KeepsAllButTheSecretsThemselves) {
  const auto logIn = [&](const char* password) {
    return Await(LMSManager::Auth::LoginAsync({ann.email, password}));
  };
  backEnd.Stop();
  const std::string state = ReadFile(backEnd.folder.path + "/state.json");
  EXPECT_EQ(state.find(backEnd.password), state.npos);
  EXPECT_EQ(state.find(ann.token), state.npos);

  backEnd.Start();
  EXPECT_THROW(Server::HTTPServer({.folder = backEnd.folder.path}), FileError);
  EXPECT_TRUE(logIn("sea biscuit").error);
  EXPECT_EQ(logIn(backEnd.password).value->user, ann.user);
  backEnd.SignIn(ann);  // by the earlier token
  const auto& learners = LMSManager::currentTeam()->learners;
  EXPECT_NE(learners.At(ann.learners[0]).avatarCode, learners.At(ann.learners[1]).avatarCode);
  EXPECT_TRUE(
      Await(Web::Send({.address = LMSManager::currentUser()->avatarUri})).body.starts_with("\x89PNG"));
}

TEST_F(BackEndServer, ASaveThatCantBeWrittenIsNoSuccess) {
  std::filesystem::create_directory(backEnd.folder.path + "/state.json.new");
  EXPECT_EQ(Send("PATCH", Format("/api/learners/{0}/", ann.learners[0]), ann.token, R"({"level": 9})").status,
            500);
  EXPECT_EQ(backEnd.Stored(ann, ann.learners[0])["level"].integer(), 1);
}

TEST_F(BackEndServer, TakesNoBodyOfUnknownSize) {
  const std::string login = backEnd.server->address() + "/api/auth/login/";
  EXPECT_EQ(Await(Web::Send({"POST", login, {{"Transfer-Encoding", "chunked"}}, "{}"})).status, 411);
  EXPECT_EQ(Await(Web::Send({"POST", login, {{"Content-Encoding", "gzip"}}, "{}"})).status, 411);
}

TEST_F(BackEndServer, ADamagedStateLosesNoAccount) {
  using Server::Store;
  const auto key = CipherKey::FromPassword("tablet", "", 1),
             otherKey = CipherKey::FromPassword("phone", "", 1);
  Store(folder.path, key).Put(Store::Users, JSONNode().Set("id", 7));
  EXPECT_TRUE(Store(folder.path, key).Find(Store::Users, 7));
  WriteFile(folder.path + "/state.sav", "torn");
  EXPECT_TRUE(Store(folder.path, key).Find(Store::Users, 7));

  Store(folder.path, key).Put(Store::Users, JSONNode().Set("id", 8));
  const std::string sound = ReadFile(folder.path + "/state.sav");
  Store(folder.path, otherKey).Put(Store::Users, JSONNode().Set("id", 9));
  EXPECT_FALSE(Store(folder.path, key).Find(Store::Users, 9));
  EXPECT_EQ(ReadFile(folder.path + "/state.sav.damaged2"), sound);

  WriteFile(folder.path + "/state.json", "{ edited by hand");
  EXPECT_THROW(Store(folder.path, std::nullopt), FormatError);
}

TEST_F(BackEndServer, WritesFeedbackDown) {
  EXPECT_EQ(Send("POST", "/forms/feedback", "", "says=More+owls", "application/x-www-form-urlencoded").status,
            200);
  EXPECT_EQ(ReadFile(backEnd.folder.path + "/feedback.jsonl"), "{\"says\":\"More owls\"}\n");
}

}  // namespace
}  // namespace TandrelBackend
