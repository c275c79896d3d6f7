#include "backend/test/BackEndTest.h"

#include "backend/account/calls/ProgressSaver.h"
#include "engine/data/Format.h"
#include "engine/device/Content.h"
#include "engine/device/Settings.h"
#include "engine/web/Web.h"

namespace TandrelBackend {

static JSONNode Created(const Server::Answer& answer) {
  if (answer.status != 201) throw InvalidOperationError(answer.body.ToJSONText());
  return answer.body;
}

static std::any Succeeded(const APIAnswer& answer) {
  if (answer.error) throw InvalidOperationError(answer.error->ToString());
  return answer.response;
}

TestBackEnd::TestBackEnd() {
  Start();
  Settings::Set("backend-address", server->address());
  ProgressSaver::Start();
}

void TestBackEnd::Start() {
  server.emplace(Server::HTTPServer::Options{.store = {folder.path},
                                             .port = {.number = _port, .patience = 600},
                                             .contentFolder = ContentFile(""),
                                             .passwordIterations = 10});
  _port = server->port();
}

Family TestBackEnd::Register(const std::vector<std::string>& children, const std::string& email,
                             const std::string& facilitatorType) {
  const LMS::RegistrationRequestBody form{"Ann",    "Lee", email,           password,
                                          password, "GB",  facilitatorType, "friend"};
  const LMS::AuthResponse auth(Created(Ask({}, "POST", "auth/registration", form.ToJSON())));
  Family family{email, auth.key, auth.user};
  if (!children.empty()) family.team = Created(Ask(family, "POST", "teams"))["id"].integer();
  DateTime birthday(2019, 3, 4);  // one for each, since the same child isn't added twice
  for (const std::string& name : children) {
    const LMS::CreateLearnerRequestBody child{
        name, "Lee", "Undefined", birthday.ToText("yyyy-MM-dd"), "en-GB-south", family.team};
    birthday = birthday + std::chrono::days(1);
    family.learners.push_back(Created(Ask(family, "POST", "learners", child.ToJSON()))["id"].integer());
  }
  return family;
}

void TestBackEnd::SignIn(const Family& family) {
  LMSManager::InitializeAuth(family.user, family.token);
  AccountVariables::userId->SetValueWithNotification(family.user);
  LMSManager::LoadUser(std::any_cast<LMS::User>(Succeeded(Run(*fetchUserCaller))));
  if (!family.team) return;
  AccountVariables::teamId->SetValue(family.team);
  teamProcessor->ProcessAPISuccessResponse(Succeeded(Run(*fetchTeamCaller)));
}

Family TestBackEnd::SignInFamily(const std::vector<std::string>& children) {
  const Family family = Register(children);
  SignIn(family);
  return family;
}

void TestBackEnd::Choose(int learnerId) {
  AccountVariables::learnerId->SetValue(learnerId);
  Succeeded(Run(*chooseLearnerCaller));
}

void TestBackEnd::Settle() {
  // An answer may pass through a few frames before it leads to the next request.
  for (int quietFrames = 0; quietFrames < 10; ++quietFrames) {
    if (Web::ReceiveAll()) quietFrames = 0;
    App::Current().Frame(0);
  }
}

APIAnswer TestBackEnd::Run(APICallEvent& call) {
  const Task<APIAnswer> task = call.APICallAsync();
  Settle();
  return task.Result();
}

Server::Answer TestBackEnd::Ask(const Family& family, const std::string& method, const std::string& path,
                                const JSONNode& body) {
  const Server::Answer answer = server->accounts.Serve(
      {method, path, "Token " + family.token, body ? body.ToJSONText() : "", server->address()});
  return {answer.status, JSONNode::Parse(answer.ToJSONText())};
}

JSONNode TestBackEnd::Stored(const Family& family, int learnerId) {
  return Ask(family, "GET", Format("learners/{0}", learnerId)).body;
}

}  // namespace TandrelBackend
