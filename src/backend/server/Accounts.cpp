#include "backend/server/Accounts.h"

#include <algorithm>
#include <chrono>

#include "backend/server/Forms.h"
#include "backend/server/store/Transaction.h"
#include "engine/data/DateTime.h"
#include "engine/data/JSONText.h"

namespace TandrelBackend::Server {

namespace {

// The children of a team get these avatars and colours in turn, so that each child finds its own card without
// reading. Each team begins elsewhere: else a child would find "its" face in another team too, and play as
// somebody else.
constexpr const char* avatars[] = {"L", "O1", "C",  "D", "SH", "R",  "B",  "E1", "F",  "G",
                                   "H", "J",  "M",  "N", "P",  "S",  "T",  "V",  "A1", "W",
                                   "Y", "Z",  "CH", "Q", "U1", "I1", "E2", "O6", "X",  "TH"};
constexpr const char* colours[] = {"#F59A23", "#2C9CA6", "#E0557B", "#3FA45B",
                                   "#8E5BB5", "#4A7BD0", "#F0673F"};

/// One that no child of the team has yet, until there are more children than avatars.
const char* NextAvatar(const std::vector<JSONNode>& crew, int teamId) {
  size_t next = crew.size() + 8 * size_t(teamId);
  const auto avatar = [&] { return avatars[next % std::size(avatars)]; };
  const auto has = [&](const JSONNode& child) { return child["avatar"]["code"] == avatar(); };
  while (crew.size() < std::size(avatars) && std::ranges::any_of(crew, has)) ++next;
  return avatar();
}

[[noreturn]] void Refuse(int status, const char* detail) {
  throw Answer{status, JSONNode::Object().Set("detail", detail)};
}

void RefuseErrors(const JSONNode& errors) {
  if (!errors.members().isEmpty()) throw Answer{400, errors};
}

void Allow(const Request& request, const char* method) {
  if (request.method != method) Refuse(405, "Method not allowed.");
}

// The app nests a record inside its own files, and its JSON reader has a limit on depth.
constexpr size_t mostLevels = 100;

/// Parsed, a body of nothing but "{}" takes hundreds of times its length in memory, also on the devices that
/// load it. The longest history that the port accepts stays well below these counts.
bool HasTooManyValues(const std::string& body) {
  const auto count = [&](char mark) { return std::ranges::count(body, mark); };
  return count('{') + count('[') > 200'000 || count(',') > 1'000'000;
}

/// The members of the body as JSON text, since a child's history may be megabytes.
OrderedMap<std::string, std::string> MembersOf(const std::string& body) {
  if (HasTooManyValues(body)) Refuse(413, "The body is too long.");
  try {
    return MembersAsText(body, mostLevels);
  } catch (const FormatError&) {
    Refuse(400, "The body can't be read.");
  }
}

JSONNode FormOf(const Request& request) {
  constexpr size_t longest = 16 << 10;
  if (request.body.size() > longest) Refuse(413, "The body is too long.");
  JSONNode form = JSONNode::Object();
  for (const auto& [field, text] : MembersOf(request.body)) form.Set(field, JSONNode::Parse(text));
  return form;
}

bool IsLevel(const JSONNode& value) { return value.isWhole() && ParseNumber<int>(value.text()); }

constexpr char wrongPassword[] = "E-mail or password is wrong. Forgotten? Ask whoever set up the app.";

Answer Refusal(int status, const char* message) {
  return {status, JSONNode::Object().Set("non_field_errors", JSONNode::Array().Add(message))};
}

JSONNode Existing(JSONNode record, const char* what) {
  if (!record) throw KeyNotFoundError(std::string("There is no such ") + what);
  return record;
}

JSONNode Pick(const JSONNode& record, std::initializer_list<const char*> keys) {
  JSONNode picked = JSONNode::Object();
  for (const char* key : keys) picked.Set(key, record[key]);
  return picked;
}

std::string Trimmed(const JSONNode& text) { return std::string(Trim(text.text())); }
std::string HashOf(const std::string& token) { return ToBase64(SHA256(token)); }

/// The present moment in universal time, but always later than `after`: the learner cache tells saves apart
/// by it.
std::string Timestamp(const std::string& after = {}) {
  const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
  DateTime now = DateTime(1970, 1, 1) + std::chrono::duration_cast<std::chrono::microseconds>(sinceEpoch);
  if (const auto last = DateTime::Parse(Replace(after, "Z", "")))
    now = std::max(now, *last + TimeSpan::FromTicks(1));
  return now.ToText("yyyy-MM-dd'T'HH:mm:ss.fffffff'Z'");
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

std::string NamesAndBirthday(const JSONNode& child) {
  return ToLower(JSONNode::Array()
                     .Add(Trimmed(child["first_name"]))
                     .Add(Trimmed(child["last_name"]))
                     .Add(child["date_of_birth"])
                     .ToJSONText());
}

/// The answer to whoever adds a child that is among these already.
std::optional<Answer> AnswerForNamesake(Transaction& records, const std::vector<JSONNode>& crew,
                                        const JSONNode& form) {
  const auto known = std::ranges::find(crew, NamesAndBirthday(form), &NamesAndBirthday);
  if (known == crew.end()) return std::nullopt;
  const auto progress = records.ProgressOf((*known)["id"].integer());
  // Who has played would be aboard twice, with divided progress. Who hasn't was added by an earlier try,
  // whose answer has been lost on its way.
  if (std::ranges::any_of(progress, [](const auto& document) { return document.second != "{}"; }))
    return Refusal(400, Accounts::namesake);
  return Answer{201, *known, progress};
}

/// Later records have higher ids.
int LastId(const std::vector<JSONNode>& records) {
  return records.empty() ? 0 : records.back()["id"].integer();
}

JSONNode Profiles(Transaction& records, int teamId) {
  JSONNode profiles = JSONNode::Array();
  for (const JSONNode& learner : records.LearnersOf(teamId)) profiles.Add(LearnerProfile(learner));
  return profiles;
}

JSONNode ShowUser(Transaction& records, const JSONNode& user, const std::string& site) {
  JSONNode teams = JSONNode::Array();
  for (const JSONNode& team : records.TeamsOf(user["id"].integer())) {
    const JSONNode place = records.PlaceOf(user["id"].integer(), team["id"].integer());
    teams.Add(Pick(team, {"id", "name", "team_type", "extra_security"})
                  .Set("account_number", team["account_number"].text())
                  .Set("team_role", place["team_role"])
                  .Set("can_add_learner", place["can_add_learner"])
                  .Set("learners", Profiles(records, team["id"].integer())));
  }
  return UserProfile(user, site)
      .Set("has_verified_email", false)  // the server sends no mail
      .Set("facilitator",
           Pick(user, {"facilitator_type", "has_pending_invitations", "country"}).Set("teams", teams));
}

JSONNode ShowTeam(Transaction& records, int id, const std::string& site) {
  JSONNode places = JSONNode::Array();
  for (JSONNode place : records.PlacesIn(id))
    places.Add(place.Set("user", UserProfile(records.Find(Store::Users, place["user"].integer()), site)));
  return records.Find(Store::Teams, id).Set("facilitators", places).Set("learners", Profiles(records, id));
}

/// Earlier tokens stay good: other devices hold them, and a check of the password is a login too.
JSONNode CommitWithToken(Transaction& records, int userId) {
  const std::string token = ToLower(ToHex(RandomBytes(20)));
  records.AddToken(userId, HashOf(token));
  records.Commit();
  return JSONNode::Object().Set("key", token).Set("user", userId);
}

}  // namespace

std::string Answer::ToJSONText() const {
  std::string text = body.ToJSONText();
  for (const auto& [name, document] : documents) text = WithMember(std::move(text), name, document);
  return text;
}

Accounts::Accounts(Store::Options store, int passwordIterations)
    : _store(std::move(store)), _passwordIterations(passwordIterations) {}

Answer Accounts::Serve(const Request& request) {
  try {
    return Route(request);
  } catch (const Answer& refusal) {
    return refusal;
  }
}

Answer Accounts::Route(const Request& request) {
  std::vector<std::string> path = Split(request.path, "/");
  if (path.size() > 1 && path.back().empty()) path.pop_back();
  if (path.size() > 2) Refuse(404, "Not found.");
  const std::string &kind = path[0], which = path.size() == 2 ? path[1] : "";

  if (kind == "auth" && (which == "login" || which == "registration")) {
    Allow(request, "POST");
    const JSONNode form = FormOf(request);
    return which == "login" ? LogIn(form, request.sender) : Register(form, request.sender);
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
  if (!id) {
    Allow(request, "POST");
    return kind == "teams" ? CreateTeam(*userId, request.site) : CreateLearner(*userId, FormOf(request));
  }

  std::optional<Transaction> records(std::in_place, _store, Transaction::Reading);
  if (kind == "learners") {
    const JSONNode learner = records->Find(Store::Learners, *id);
    if (!learner || !records->PlaceOf(*userId, learner["team"].integer())) Refuse(404, "Not found.");
    if (request.method == "GET") return {200, learner, records->ProgressOf(*id)};
    Allow(request, "PATCH");
    records.reset();
    return SaveProgress(*id, request);
  }
  Allow(request, "GET");
  if (kind == "users" && id == userId)
    return {200, ShowUser(*records, records->Find(Store::Users, *id), request.site)};
  if (kind == "teams" && records->PlaceOf(*userId, *id)) return {200, ShowTeam(*records, *id, request.site)};
  Refuse(404, "Not found.");
}

std::optional<int> Accounts::UserOf(const Request& request) {
  constexpr std::string_view scheme = "Token ";
  if (!request.authorization.starts_with(scheme)) return std::nullopt;
  return Transaction(_store, Transaction::Reading)
      .UserOfToken(HashOf(request.authorization.substr(scheme.size())));
}

bool Accounts::IsInTeam(int userId, int teamId) {
  return bool(Transaction(_store, Transaction::Reading).PlaceOf(userId, teamId));
}

JSONNode Accounts::UserByEmail(const std::string& email) {
  Transaction records(_store, Transaction::Reading);
  return ShowUser(records, Existing(records.UserByEmail(email), "user"), "");
}

void Accounts::Amend(Store::Table table, int id, const JSONNode& fields) {
  constexpr const char* names[] = {"user", "team", "learner"};
  Transaction records(_store, Transaction::Changing);
  JSONNode record = Existing(records.Take(table, id), names[table]);
  for (const auto& [key, value] : fields.members()) record.Set(key, value);
  records.Replace(table, record);
  records.Commit();
}

void Accounts::AddFacilitator(int teamId, int userId, bool canAddLearner) {
  Transaction records(_store, Transaction::Changing);
  Existing(records.Take(Store::Teams, teamId), "team");
  Existing(records.Find(Store::Users, userId), "user");
  const bool isOwner = records.PlaceOf(userId, teamId)["team_role"].text() == "OWNER";
  records.PutPlace(teamId, Place(userId, "MEMBER", canAddLearner || isOwner));
  records.Commit();
}

void Accounts::RemoveFacilitator(int teamId, int userId) {
  Transaction records(_store, Transaction::Changing);
  const JSONNode place = Existing(records.PlaceOf(userId, teamId), "facilitator in that team");
  if (place["team_role"].text() == "OWNER") throw InvalidOperationError("A team's owner can't be removed");
  records.RemovePlace(teamId, userId);
  records.Commit();
}

void Accounts::SetPassword(int userId, const std::string& password) {
  if (const JSONNode fault = CheckRegistration(JSONNode().Set("password1", password), false)["password1"])
    throw ArgumentError("That won't do as a password. " + fault[0].text(), "password");
  Amend(Store::Users, userId, JSONNode().Set("password", Hashed(password)));
}

void Accounts::WithdrawTokens(int userId) {
  Transaction records(_store, Transaction::Changing);
  Existing(records.Find(Store::Users, userId), "user");
  records.RemoveTokens(userId);
  records.Commit();
}

/// Hashing takes long, so no transaction may be open meanwhile.
JSONNode Accounts::Hashed(const std::string& password) const {
  const std::string salt = ToBase64(RandomBytes(16));
  return JSONNode::Object()
      .Set("salt", salt)
      .Set("iterations", _passwordIterations)
      .Set("hash", ToBase64(HashPassword(password, salt, _passwordIterations)));
}

Answer Accounts::Register(const JSONNode& form, const std::string& sender) {
  RefuseErrors(CheckRegistration(form, false));
  JSONNode user = Pick(form, {"country", "facilitator_type", "how_did_you_hear_about_us",
                              "specify_how_did_you_hear_about_us"});
  for (const char* key : {"email", "first_name", "last_name"}) user.Set(key, Trimmed(form[key]));
  user.Set("date_created", Timestamp())
      .Set("has_pending_invitations", false)
      .Set("password", Hashed(form["password1"].text()));

  {
    Transaction records(_store, Transaction::Changing);
    const int id = records.NewId();
    if (records.AddUser(user.Set("id", id))) return {201, CommitWithToken(records, id)};
  }
  // An earlier try may have made the account, and its answer been lost on its way.
  const Answer login = LogIn(JSONNode(form).Set("password", form["password1"]), sender);
  if (login.status != 200) return {400, CheckRegistration(form, true)};
  return {201, login.body};
}

Answer Accounts::LogIn(const JSONNode& form, const std::string& sender) {
  Guesses::Attempt attempt{sender, form["email"].text(), form["password"].text()};
  if (!_guesses.Admit(attempt)) return Refusal(429, "Too many tries. Please wait a minute.");
  const JSONNode user = Transaction(_store, Transaction::Reading).UserByEmail(attempt.email);
  const JSONNode& kept = user["password"];
  // An unknown e-mail is hashed too, or the quick answer would tell that it has no account.
  const std::string hash = HashPassword(attempt.password, kept["salt"].text(),
                                        kept ? kept["iterations"].integer() : _passwordIterations);
  if (!IsSameSecret(ToBase64(hash), kept["hash"].text())) return Refusal(400, wrongPassword);
  _guesses.Forgive(attempt);
  Transaction records(_store, Transaction::Changing);
  // While the password was hashed, it may have been changed and the account's tokens withdrawn.
  if (records.Take(Store::Users, user["id"].integer())["password"] != kept)
    return Refusal(400, wrongPassword);
  return {200, CommitWithToken(records, user["id"].integer())};
}

Answer Accounts::CreateTeam(int userId, const std::string& site) {
  const std::vector<JSONNode> earlier = Transaction(_store, Transaction::Reading).TeamsOf(userId);
  Transaction records(_store, Transaction::Changing);
  const int id = records.NewId();  // from here on, others who add a team wait
  const JSONNode user = records.Find(Store::Users, userId);
  const std::string owner = user["first_name"].text(), kind = user["facilitator_type"].text();
  std::string name = kind == "PARENT" ? "Home" : owner + (kind == "TUTOR" ? "'s group" : "'s class");
  const auto isAlike = [&](const JSONNode& team) { return team["name"].text().starts_with(name); };
  const auto others = std::ranges::count_if(earlier, isAlike) +
                      std::ranges::count_if(records.TeamsOf(userId, LastId(earlier)), isAlike);
  if (others > 0) name += " " + ToText(others + 1);
  records.AddTeam(JSONNode::Object()
                      .Set("id", id)
                      .Set("name", name)
                      .Set("team_type", kind == "PARENT"  ? "HOME"
                                        : kind == "TUTOR" ? "TUTOR"
                                                          : "SCHOOL")
                      .Set("account_number", id)
                      .Set("country", user["country"])
                      .Set("extra_security", false)
                      .Set("library_control", nullptr));
  records.PutPlace(id, Place(userId, "OWNER", true));
  const JSONNode team = ShowTeam(records, id, site);
  records.Commit();
  return {201, team};
}

Answer Accounts::CreateLearner(int userId, const JSONNode& form) {
  const int teamId = form["team"].integer();
  const std::string now = Timestamp();
  std::vector<JSONNode> crew;
  {  // A large team takes long to read and compare, and a change would keep all others from saving meanwhile.
    Transaction records(_store, Transaction::Reading);
    const JSONNode place = records.PlaceOf(userId, teamId);
    if (!place) Refuse(404, "Not found.");
    if (!place["can_add_learner"].boolean()) Refuse(403, "You may not add children to this team.");
    RefuseErrors(CheckLearner(form, now.substr(0, now.find('T'))));
    crew = records.LearnersOf(teamId);
    if (const auto answer = AnswerForNamesake(records, crew, form)) return *answer;
  }

  Transaction records(_store, Transaction::Changing);
  const int id = records.NewId();  // from here on, others who add a learner wait
  const auto newcomers = records.LearnersOf(teamId, LastId(crew));
  if (const auto answer = AnswerForNamesake(records, newcomers, form)) return *answer;
  crew.insert(crew.end(), newcomers.begin(), newcomers.end());
  const JSONNode learner =
      Pick(form, {"gender", "date_of_birth", "dialect"})
          .Set("id", id)
          .Set("team", teamId)
          .Set("first_name", Trimmed(form["first_name"]))
          .Set("last_name", Trimmed(form["last_name"]))
          .Set("avatar", JSONNode::Object().Set("code", NextAvatar(crew, teamId)))
          .Set("colour", colours[(crew.size() + 6 * size_t(teamId)) % std::size(colours)])
          .Set("level", 1)
          .Set("last_modified", now)
          .Set("library_control", nullptr)
          .Set("learning_data", JSONNode::Object())
          .Set("library_data", JSONNode::Object());
  records.AddLearner(learner);
  records.Commit();
  return {201, learner};
}

Answer Accounts::SaveProgress(int learnerId, const Request& request) {
  const OrderedMap<std::string, std::string> form = MembersOf(request.body);
  const std::string *learning = form.Find("learning_data"), *library = form.Find("library_data"),
                    *levelText = form.Find("level");
  const JSONNode level = levelText ? JSONNode::Parse(*levelText) : JSONNode();
  const auto refuse = [](const char* key) -> Answer {
    return {400, JSONNode::Object().Set(key, JSONNode::Array().Add("This is of the wrong kind."))};
  };
  if (learning && !learning->starts_with('{')) return refuse("learning_data");
  if (library && !library->starts_with('{')) return refuse("library_data");
  if (levelText && !IsLevel(level)) return refuse("level");

  Transaction records(_store, Transaction::Changing);
  JSONNode learner = records.Take(Store::Learners, learnerId);
  const std::string before = learner["last_modified"].text();
  if (!request.ifMatch.empty() && request.ifMatch != before) Refuse(412, "The record has changed meanwhile.");
  for (const char* kind : Transaction::progressKinds) {
    if (const std::string* progress = form.Find(kind)) records.PutProgress(learnerId, kind, *progress);
  }
  if (level) learner.Set("level", level);
  const std::string now = Timestamp(before);
  records.Replace(Store::Learners, learner.Set("last_modified", now));
  records.Commit();
  return {200, JSONNode::Object().Set(learning || level ? "timestamp" : "last_session_timestamp", now)};
}

}  // namespace TandrelBackend::Server
