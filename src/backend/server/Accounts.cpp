#include "backend/server/Accounts.h"

#include <algorithm>
#include <chrono>

#include "backend/server/Forms.h"
#include "engine/data/DateTime.h"

namespace TandrelBackend::Server {

namespace {

// The children of a team take these in turn, so that each can find itself without reading.
constexpr const char* avatars[] = {"L", "O1", "C",  "D", "SH", "R",  "B",  "E1", "F",  "G",
                                   "H", "J",  "M",  "N", "P",  "S",  "T",  "V",  "A1", "W",
                                   "Y", "Z",  "CH", "Q", "U1", "I1", "E2", "O6", "X",  "TH"};
constexpr const char* colours[] = {"#F59A23", "#2C9CA6", "#E0557B", "#3FA45B",
                                   "#8E5BB5", "#4A7BD0", "#F0673F"};

[[noreturn]] void Refuse(int status, const char* detail) {
  throw Answer{status, JSONNode::Object().Set("detail", detail)};
}

void RefuseErrors(const JSONNode& errors) {
  if (!errors.members().isEmpty()) throw Answer{400, errors};
}

void Allow(const Request& request, const char* method) {
  if (request.method != method) Refuse(405, "Method not allowed.");
}

JSONNode FormOf(const Request& request) {
  JSONNode form = JSONNode::Parse(request.body);
  if (!form.isObject()) Refuse(400, "The body is no JSON object.");
  return form;
}

JSONNode Pick(const JSONNode& record, std::initializer_list<const char*> keys) {
  JSONNode picked = JSONNode::Object();
  for (const char* key : keys) picked.Set(key, record[key]);
  return picked;
}

std::string Trimmed(const JSONNode& text) { return std::string(Trim(text.text())); }
std::string HashOf(const std::string& token) { return ToBase64(SHA256(token)); }

/// The present moment in universal time, and in any case later than the one given.
std::string Timestamp(const std::string& after = {}) {
  const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
  DateTime now = DateTime(1970, 1, 1) + std::chrono::duration_cast<std::chrono::microseconds>(sinceEpoch);
  if (const auto last = DateTime::Parse(Replace(after, "Z", "")))
    now = std::max(now, *last + TimeSpan::FromTicks(1));
  return now.ToText("yyyy-MM-dd'T'HH:mm:ss.fffffff'Z'");
}

/// Missing when the user isn't in the team.
JSONNode PlaceIn(const JSONNode& team, int userId) {
  for (const JSONNode& place : team["facilitators"].elements()) {
    if (place["user"].integer() == userId) return place;
  }
  return {};
}

JSONNode Place(int userId, const char* role, bool canAddLearner) {
  return JSONNode::Object().Set("user", userId).Set("team_role", role).Set("can_add_learner", canAddLearner);
}

JSONNode UserProfile(const JSONNode& user, const std::string& site) {
  return Pick(user, {"id", "email", "first_name", "last_name", "date_created"})
      .Set("avatar", site + "/media/avatar.png")
      .Set("user_role", "FACILITATOR");
}

JSONNode LearnerProfile(const JSONNode& learner) {
  return Pick(learner, {"id", "first_name", "last_name", "gender", "avatar", "colour", "level",
                        "date_of_birth", "dialect", "last_modified", "library_control"});
}

}  // namespace

Accounts::Accounts(const std::string& folder, std::optional<CipherKey> cipherKey, int passwordIterations)
    : _store(folder, std::move(cipherKey)), _passwordIterations(passwordIterations) {}

Answer Accounts::Serve(const Request& request) {
  const std::lock_guard lock(_mutex);
  try {
    return Route(request);
  } catch (const Answer& refusal) {
    return refusal;
  } catch (const FormatError&) {
    return {400, JSONNode::Object().Set("detail", "The body can't be read.")};
  }
}

Answer Accounts::Route(const Request& request) {
  std::vector<std::string> path = Split(request.path, "/");
  if (path.size() > 1 && path.back().empty()) path.pop_back();
  if (path.size() > 2) Refuse(404, "Not found.");
  const std::string &kind = path[0], which = path.size() == 2 ? path[1] : "";

  if (kind == "auth" && (which == "login" || which == "registration")) {
    Allow(request, "POST");
    return which == "login" ? LogIn(FormOf(request)) : Register(FormOf(request));
  }
  if (const std::string list = Replace(which, "-", "_"); kind == "resources" && ReferenceLists()[list]) {
    Allow(request, "GET");
    return {200, Pick(ReferenceLists(), {list.c_str()})};
  }
  const std::optional<int> id = ParseNumber<int>(which);
  if (!(id && kind == "users") && !((id || which.empty()) && (kind == "teams" || kind == "learners")))
    Refuse(404, "Not found.");
  return ServeSignedIn(request, kind, id);
}

Answer Accounts::ServeSignedIn(const Request& request, const std::string& kind, std::optional<int> id) {
  const std::optional<int> userId = UserOf(request);
  if (!userId) Refuse(401, "Invalid token.");
  const JSONNode user = _store.Find(Store::Users, *userId);

  if (!id) {
    Allow(request, "POST");
    if (kind == "teams") return {201, ShowTeam(CreateTeam(user), request.site)};
    return CreateLearner(*userId, FormOf(request));
  }
  if (kind == "learners") {
    const JSONNode learner = _store.Find(Store::Learners, *id);
    if (!learner || !IsInTeam(*userId, learner["team"].integer())) Refuse(404, "Not found.");
    if (request.method == "PATCH") return SaveProgress(learner, FormOf(request));
    Allow(request, "GET");
    return {200, learner};
  }
  Allow(request, "GET");
  if (kind == "users" && id == userId) return {200, ShowUser(user, request.site)};
  if (kind == "teams" && IsInTeam(*userId, *id))
    return {200, ShowTeam(_store.Find(Store::Teams, *id), request.site)};
  Refuse(404, "Not found.");
}

std::optional<int> Accounts::UserOf(const Request& request) {
  constexpr std::string_view scheme = "Token ";
  if (!request.authorization.starts_with(scheme)) return std::nullopt;
  const std::lock_guard lock(_mutex);
  const JSONNode hash = HashOf(request.authorization.substr(scheme.size()));
  for (const auto& [id, user] : _store.all(Store::Users)) {
    if (std::ranges::count(user["tokens"].elements(), hash)) return id;
  }
  return std::nullopt;
}

bool Accounts::IsInTeam(int userId, int teamId) {
  const std::lock_guard lock(_mutex);
  return bool(PlaceIn(_store.Find(Store::Teams, teamId), userId));
}

void Accounts::Amend(Store::Table table, int id, const JSONNode& fields) {
  const std::lock_guard lock(_mutex);
  JSONNode record = _store.Find(table, id);
  if (!record) throw KeyNotFoundError("There is no such record");
  for (const auto& [key, value] : fields.members()) record.Set(key, value);
  _store.Put(table, std::move(record));
}

void Accounts::AddFacilitator(int teamId, int userId, bool canAddLearner) {
  const std::lock_guard lock(_mutex);
  if (IsInTeam(userId, teamId)) return;
  JSONNode places = _store.Find(Store::Teams, teamId)["facilitators"];
  places.Add(Place(userId, "MEMBER", canAddLearner));
  Amend(Store::Teams, teamId, JSONNode::Object().Set("facilitators", places));
}

Answer Accounts::Register(const JSONNode& form) {
  RefuseErrors(CheckRegistration(form, bool(UserByEmail(form["email"]))));
  const std::string salt = ToBase64(RandomBytes(16));
  const JSONNode password =
      JSONNode::Object()
          .Set("salt", salt)
          .Set("iterations", _passwordIterations)
          .Set("hash", ToBase64(HashPassword(form["password1"].text(), salt, _passwordIterations)));
  JSONNode user = Pick(form, {"country", "facilitator_type", "how_did_you_hear_about_us",
                              "specify_how_did_you_hear_about_us"});
  for (const char* key : {"email", "first_name", "last_name"}) user.Set(key, Trimmed(form[key]));
  user.Set("id", _store.NewId())
      .Set("date_created", Timestamp())
      .Set("has_pending_invitations", false)
      .Set("password", password);
  return {201, GiveToken(std::move(user))};
}

Answer Accounts::LogIn(const JSONNode& form) {
  const JSONNode user = UserByEmail(form["email"]);
  const JSONNode& kept = user["password"];
  // Also for nobody's e-mail, which would else be told by the quick answer.
  const std::string hash = HashPassword(form["password"].text(), kept["salt"].text(),
                                        user ? kept["iterations"].integer() : _passwordIterations);
  if (IsSameSecret(ToBase64(hash), kept["hash"].text())) return {200, GiveToken(user)};
  return {400,
          JSONNode::Object().Set("non_field_errors", JSONNode::Array().Add("E-mail or password is wrong."))};
}

/// Earlier tokens stay good: other devices hold them, and a check of the password is a login too.
JSONNode Accounts::GiveToken(JSONNode user) {
  const std::string token = ToLower(ToHex(RandomBytes(20)));
  user.Set("tokens", JSONNode(user["tokens"]).Add(HashOf(token)));
  _store.Put(Store::Users, user);
  return JSONNode::Object().Set("key", token).Set("user", user["id"]);
}

JSONNode Accounts::CreateTeam(const JSONNode& user) {
  const std::string owner = user["first_name"].text(), kind = user["facilitator_type"].text();
  const int id = _store.NewId();
  const JSONNode team =
      JSONNode::Object()
          .Set("id", id)
          .Set("name", kind == "PARENT" ? "Home" : owner + (kind == "TUTOR" ? "'s group" : "'s class"))
          .Set("team_type", kind == "PARENT"  ? "HOME"
                            : kind == "TUTOR" ? "TUTOR"
                                              : "SCHOOL")
          .Set("account_number", id)
          .Set("country", user["country"])
          .Set("extra_security", false)
          .Set("library_control", nullptr)
          .Set("facilitators", JSONNode::Array().Add(Place(user["id"].integer(), "OWNER", true)));
  _store.Put(Store::Teams, team);
  return team;
}

Answer Accounts::CreateLearner(int userId, const JSONNode& form) {
  const int teamId = form["team"].integer();
  const JSONNode place = PlaceIn(_store.Find(Store::Teams, teamId), userId);
  if (!place) Refuse(404, "Not found.");
  if (!place["can_add_learner"].boolean()) Refuse(403, "You may not add children to this team.");
  const std::string now = Timestamp();
  RefuseErrors(CheckLearner(form, now.substr(0, now.find('T'))));

  const size_t turn = Profiles(teamId).elements().size();
  const JSONNode learner =
      Pick(form, {"gender", "date_of_birth", "dialect"})
          .Set("id", _store.NewId())
          .Set("team", teamId)
          .Set("first_name", Trimmed(form["first_name"]))
          .Set("last_name", Trimmed(form["last_name"]))
          .Set("avatar", JSONNode::Object().Set("code", avatars[turn % std::size(avatars)]))
          .Set("colour", colours[turn % std::size(colours)])
          .Set("level", 1)
          .Set("last_modified", now)
          .Set("library_control", nullptr)
          .Set("learning_data", JSONNode::Object())
          .Set("library_data", JSONNode::Object());
  _store.Put(Store::Learners, learner);
  return {201, learner};
}

Answer Accounts::SaveProgress(JSONNode learner, const JSONNode& form) {
  for (const char* key : {"learning_data", "library_data", "level"}) {
    const JSONNode& value = form[key];
    if (value.isMissing()) continue;
    if (learner[key].isObject() ? !value.isObject() : !value.isWhole())
      return {400, JSONNode::Object().Set(key, JSONNode::Array().Add("This is of the wrong kind."))};
    learner.Set(key, value);
  }
  const std::string now = Timestamp(learner["last_modified"].text());
  learner.Set("last_modified", now);
  _store.Put(Store::Learners, std::move(learner));
  const bool isOfLessons = form["learning_data"] || form["level"];
  return {200, JSONNode::Object().Set(isOfLessons ? "timestamp" : "last_session_timestamp", now)};
}

JSONNode Accounts::UserByEmail(const JSONNode& email) const {
  const std::string wanted = ToLower(Trimmed(email));
  for (const auto& [id, user] : _store.all(Store::Users)) {
    if (ToLower(user["email"].text()) == wanted) return user;
  }
  return {};
}

JSONNode Accounts::Profiles(int teamId) const {
  JSONNode profiles = JSONNode::Array();
  for (const auto& [id, learner] : _store.all(Store::Learners)) {
    if (learner["team"].integer() == teamId) profiles.Add(LearnerProfile(learner));
  }
  return profiles;
}

JSONNode Accounts::ShowUser(const JSONNode& user, const std::string& site) const {
  JSONNode teams = JSONNode::Array();
  for (const auto& [id, team] : _store.all(Store::Teams)) {
    const JSONNode place = PlaceIn(team, user["id"].integer());
    if (!place) continue;
    teams.Add(Pick(team, {"id", "name", "team_type", "extra_security"})
                  .Set("account_number", team["account_number"].text())
                  .Set("team_role", place["team_role"])
                  .Set("can_add_learner", place["can_add_learner"])
                  .Set("learners", Profiles(id)));
  }
  return UserProfile(user, site)
      .Set("has_verified_email", false)  // the server sends no mail
      .Set("facilitator",
           Pick(user, {"facilitator_type", "has_pending_invitations", "country"}).Set("teams", teams));
}

JSONNode Accounts::ShowTeam(const JSONNode& team, const std::string& site) const {
  JSONNode places = JSONNode::Array();
  for (JSONNode place : team["facilitators"].elements())
    places.Add(place.Set("user", UserProfile(_store.Find(Store::Users, place["user"].integer()), site)));
  return JSONNode(team).Set("facilitators", places).Set("learners", Profiles(team["id"].integer()));
}

}  // namespace TandrelBackend::Server
