#include "backend/lms/LMSManager.h"

#include "backend/lms/LMSConfig.h"
#include "engine/core/App.h"
#include "foundation/web/APIRequest.h"

namespace TandrelBackend::LMS {

namespace {

std::optional<LMSManager::SessionData>& Session() {
  return RunState<std::optional<LMSManager::SessionData>>();
}

LMSManager::SessionData& SessionTo(const std::string& attempt) {
  if (!Session())
    throw NullReferenceError("Attempted to " + attempt + " data on an uninitialized user session.");
  return *Session();
}

template <class Record>
const Record* Loaded(std::optional<Record> LMSManager::SessionData::* record) {
  return Session() && *Session().*record ? &*(*Session().*record) : nullptr;
}

struct Body : IJSONSerializable {
  JSONNode json;

  explicit Body(JSONNode json) : json(std::move(json)) {}
  JSONNode ToJSON() const override { return json; }
};

/// A call that is still to be sent. Its address is built on sending, so that a malformed one fails the task.
struct Request {
  WebRequestBuilder builder;
  LMSConfig::Endpoint endpoint;
  int id = 0;
  JSONNode body;
};

Request Get(LMSConfig::Endpoint endpoint, int id = 0) { return {GetWebRequestBuilder(), endpoint, id}; }

Request Post(LMSConfig::Endpoint endpoint, JSONNode body = {}) {
  return {PostWebRequestBuilder(), endpoint, 0, std::move(body)};
}

template <class T>
T Read(const JSONNode& answer) {
  return T(answer);
}

template <class T>
Task<WebResult<T>> Send(Request request, T (*read)(const JSONNode&) = &Read<T>) {
  request.builder.SetRequestURL(LMSConfig::RequestURL(request.endpoint, request.id));
  request.builder.LimitTime();
  if (request.body) request.builder.SetRequestBody(Body(std::move(request.body)));
  const WebResult<JSONNode> answer = co_await Call<JSONNode>(
      APIRequest(std::move(request.builder)), [](const std::string& body) { return JSONNode::Parse(body); });
  // What is no JSON comes from whoever stands between, such as a Wi-Fi's login page.
  if (answer.error && answer.error->errorType == WebRequestError::ErrorType::ExceptionError)
    co_return {.error = WebRequestError::NetworkError(answer.error->errorResponse)};
  if (answer.error) co_return {.error = answer.error};
  try {
    co_return {.value = read(*answer.value)};
  } catch (const std::exception& error) {
    co_return {.error = WebRequestError::ExceptionError(error)};
  }
}

/// Whether the back end has said so itself, and not whoever stands between, such as a Wi-Fi's login page.
bool IsRefusal(const WebRequestError& error, int status) {
  if (error.status != status) return false;
  try {
    return bool(JSONNode::Parse(error.errorResponse)["detail"]);
  } catch (const Error&) {
    return false;
  }
}

/// Notes in the session what the back end refuses.
template <class T>
Task<WebResult<T>> SendWithToken(Request request) {
  const std::string token = LMSManager::authToken();
  const bool isOfUser = LMSManager::currentUser();  // before, it may be about another account's learner
  request.builder.AddHeader("Authorization", "Token " + token);
  const WebResult<T> result = co_await Send<T>(std::move(request));
  if (result.error && LMSManager::isAuthorized() && LMSManager::authToken() == token) {
    Session()->isTokenRefused |= IsRefusal(*result.error, 401);
    Session()->isTeamRefused |= isOfUser && IsRefusal(*result.error, 404);
  }
  co_return result;
}

template <class T>
Task<WebResult<T>> SendSignedIn(Request request) {
  if (!LMSManager::isAuthorized())
    co_return {.error = WebRequestError::ExceptionError(Error("Login required!"))};
  co_return co_await SendWithToken<T>(std::move(request));
}

Task<WebResult<JSONNode>> SaveProgress(int learnerId, const ProgressKind& kind, JSONNode document,
                                       const std::string& lastModified, JSONNode level = {}) {
  JSONNode body = JSONNode::Object();
  if (document) body.Set(kind.documentKey, std::move(document));
  body.Set("level", std::move(level));
  Request request{PatchWebRequestBuilder(), &LMSConfig::getLearnerEndpoint, learnerId, body};
  if (!lastModified.empty()) request.builder.AddHeader("If-Match", '"' + lastModified + '"');
  return SendWithToken<JSONNode>(std::move(request));
}

template <const char* key>
Task<WebResult<ResourcesResponse>> FetchList(LMSConfig::Endpoint endpoint) {
  return Send<ResourcesResponse>(Get(endpoint),
                                 [](const JSONNode& answer) { return ResourcesResponse(answer[key]); });
}

constexpr char countries[] = "countries", dialects[] = "dialects", referrers[] = "referrers",
               facilitatorTypes[] = "facilitator_types", teamTypes[] = "team_types";

}  // namespace

const LMSManager::SessionData* LMSManager::data() { return Session() ? &*Session() : nullptr; }
const User* LMSManager::currentUser() { return Loaded(&SessionData::currentUser); }
const Teams::Team* LMSManager::currentTeam() { return Loaded(&SessionData::currentTeam); }
const Learner* LMSManager::currentLearner() { return Loaded(&SessionData::currentLearner); }

void LMSManager::InitializeAuth(int userId, std::string authToken) {
  Session() = SessionData{.authorizationToken = std::move(authToken), .currentUserId = userId};
}

void LMSManager::LogOut() {
  if (Session()) Session() = SessionData();
}

void LMSManager::LoadUser(User user) { SessionTo("set user").currentUser = std::move(user); }

void LMSManager::LoadTeam(LMS::Teams::Team team) {
  SessionData& session = SessionTo("set team");
  session.currentTeamId = team.id;
  session.currentTeam = std::move(team);
}

void LMSManager::LoadLearner(Learner learner) {
  SessionData& session = SessionTo("set learner");
  session.currentLearnerId = learner.id;
  session.currentLearner = std::move(learner);
}

void LMSManager::UpdateLearnerLastModified(int learnerId, const ProgressKind& kind, const JSONNode& answer,
                                           JSONNode document) {
  std::optional<Learner>& learner = SessionTo("update learner").currentLearner;
  if (!learner || learner->id != learnerId) return;
  learner->lastModified = kind.TimestampOf(answer);
  (&kind == &lessonProgress ? learner->lessonProgressJSON : learner->libraryProgressJSON) =
      std::move(document);
}

Task<WebResult<AuthResponse>> LMSManager::Auth::LoginAsync(LoginRequestBody requestBody) {
  return Send<AuthResponse>(Post(&LMSConfig::loginEndpoint, requestBody.ToJSON()));
}

Task<WebResult<AuthResponse>> LMSManager::Auth::RegisterAsync(RegistrationRequestBody requestBody) {
  return Send<AuthResponse>(Post(&LMSConfig::registrationEndpoint, requestBody.ToJSON()));
}

Task<WebResult<User>> LMSManager::Users::FetchUserAsync(int userId) {
  return SendSignedIn<User>(Get(&LMSConfig::getUserEndpoint, userId));
}

Task<WebResult<Teams::Team>> LMSManager::Teams::FetchTeamAsync(int teamId) {
  return SendSignedIn<LMS::Teams::Team>(Get(&LMSConfig::getTeamEndpoint, teamId));
}

Task<WebResult<Teams::Team>> LMSManager::Teams::CreateTeamAsync() {
  return SendSignedIn<LMS::Teams::Team>(Post(&LMSConfig::teamEndpoint));
}

Task<WebResult<Learner>> LMSManager::Learners::FetchLearnerAsync(int learnerId, std::optional<int> level) {
  Request request = Get(&LMSConfig::getLearnerEndpoint, learnerId);
  if (level) request.builder.AddQueryParameter("level", ToText(*level));
  return SendSignedIn<Learner>(std::move(request));
}

Task<WebResult<JSONNode>> LMSManager::Learners::FetchLearnerJSONAsync(int learnerId) {
  return SendSignedIn<JSONNode>(Get(&LMSConfig::getLearnerEndpoint, learnerId));
}

Task<WebResult<Learner>> LMSManager::Learners::CreateLearnerAsync(CreateLearnerRequestBody requestBody) {
  return SendSignedIn<Learner>(Post(&LMSConfig::learnerEndpoint, requestBody.ToJSON()));
}

Task<WebResult<JSONNode>> LMSManager::Learners::CreateLearnerJSONAsync(CreateLearnerRequestBody requestBody) {
  return SendSignedIn<JSONNode>(Post(&LMSConfig::learnerEndpoint, requestBody.ToJSON()));
}

Task<WebResult<JSONNode>> LMSManager::Learners::UpdateLessonProgress(int learnerId, JSONNode document,
                                                                     int level, std::string lastModified) {
  return SaveProgress(learnerId, lessonProgress, std::move(document), lastModified, level);
}

Task<WebResult<JSONNode>> LMSManager::Learners::UpdateLearnerLibraryProgress(int learnerId, JSONNode document,
                                                                             std::string lastModified) {
  return SaveProgress(learnerId, libraryProgress, std::move(document), lastModified);
}

Task<WebResult<ResourcesResponse>> LMSManager::Resources::FetchCountriesAsync() {
  return FetchList<countries>(&LMSConfig::countriesEndpoint);
}

Task<WebResult<ResourcesResponse>> LMSManager::Resources::FetchDialectsAsync() {
  return FetchList<dialects>(&LMSConfig::dialectsEndpoint);
}

Task<WebResult<ResourcesResponse>> LMSManager::Resources::FetchReferrersAsync() {
  return FetchList<referrers>(&LMSConfig::referrersEndpoint);
}

Task<WebResult<ResourcesResponse>> LMSManager::Resources::FetchFacilitatorTypesAsync() {
  return FetchList<facilitatorTypes>(&LMSConfig::facilitatorTypesEndpoint);
}

Task<WebResult<ResourcesResponse>> LMSManager::Resources::FetchTeamTypesAsync() {
  return FetchList<teamTypes>(&LMSConfig::teamTypesEndpoint);
}

}  // namespace TandrelBackend::LMS
