/*
 * Builds typed records from the back end's JSON answers. Each constructor reads the fields of its
 * own node and hands nested nodes to the constructors of the nested records, while ReadById turns
 * lists into maps by id. User and Learner read their profile from the same node as their own
 * fields. Nothing here catches an error, so one bad element fails the outermost record, but dates
 * and colours that can't be read get a default.
 */
#include "backend/lms/Records.h"

#include <map>

#include "engine/data/HexColor.h"
#include "engine/web/Address.h"
#include "foundation/text/EnumUtility.h"
#include "literacy/curriculum/LessonStamp.h"

namespace TandrelBackend::LMS {

namespace {

int IdOf(const auto& record) { return record.id; }
// A facilitator has no id of its own, so its user's id becomes the key. As this overload is no
// template, it is preferred to the one above.
int IdOf(const Teams::Facilitator& facilitator) { return facilitator.user.id; }

template <class Record>
OrderedMap<int, Record> ReadById(const JSONNode& list) {
  OrderedMap<int, Record> records;
  for (const JSONNode& element : list.elements()) {
    // The key comes from the finished record rather than from the JSON, so IdOf alone decides
    // where an id lies.
    const Record record(element);
    records.Add(IdOf(record), record);
  }
  return records;
}

std::optional<LibraryControl> ReadLibraryControl(const JSONNode& owner) {
  const JSONNode& json = owner["library_control"];
  if (!json) return std::nullopt;
  return LibraryControl{json["curriculum_code"].text(), json["level"].integer(), json["lesson"].integer()};
}

/// Reads an HTML colour, given in hexadecimal or by its name.
std::optional<Color> ParseColor(const std::string& text) {
  static const std::map<std::string, const char*> named{
      {"aqua", "#0FF"},      {"black", "#000"},        {"blue", "#00F"},    {"brown", "#A52A2A"},
      {"cyan", "#0FF"},      {"darkblue", "#00008B"},  {"fuchsia", "#F0F"}, {"gray", "#808080"},
      {"green", "#008000"},  {"lightblue", "#ADD8E6"}, {"grey", "#808080"}, {"lime", "#0F0"},
      {"magenta", "#F0F"},   {"maroon", "#800000"},    {"navy", "#000080"}, {"olive", "#808000"},
      {"orange", "#FFA500"}, {"purple", "#800080"},    {"red", "#F00"},     {"silver", "#C0C0C0"},
      {"teal", "#008080"},   {"white", "#FFF"},        {"yellow", "#FF0"}};
  // Only the lookup ignores case: "Red" is found as "red" and gives "#F00", while a text outside
  // the table goes to ParseHexColor as it came. Names in the table must therefore be in lower
  // case.
  const auto name = named.find(ToLower(text));
  return ParseHexColor(name == named.end() ? text : name->second);
}

}  // namespace

UserProfile::UserProfile(const JSONNode& json)
    : id(json["id"].integer()),
      email(json["email"].text()),
      firstName(json["first_name"].text()),
      lastName(json["last_name"].text()),
      avatarUri(json["avatar"].text()),
      userRole(json["user_role"].text()),
      dateCreated(DateTime::Parse(json["date_created"].text()).value_or(DateTime())) {
  // The throw also fails whatever contains the profile: one such facilitator in a list fails the
  // whole Teams::Team.
  if (!Address::Parse(avatarUri)) throw FormatError("The address of the user's avatar isn't absolute");
}

// An unreadable colour becomes magenta. An unreadable date of birth becomes the present, which
// gives an age of 0. An unreadable time of saving does too, so Compare may tell two readings of
// the same answer apart.
LearnerProfile::LearnerProfile(const JSONNode& json)
    : id(json["id"].integer()),
      firstName(json["first_name"].text()),
      lastName(json["last_name"].text()),
      gender(ParseEnum(json["gender"].text(), Gender::Undefined)),
      avatarCode(ParseEnum(json["avatar"]["code"].text(), PhonemeKey::NONE)),
      color(ParseColor(json["colour"].text()).value_or(0xFF00FF_rgb)),
      level(json["level"].integer()),
      dateOfBirth(DateTime::Parse(json["date_of_birth"].text()).value_or(DateTime::Now())),
      dialect(json["dialect"].text()),
      lastModified(DateTime::Parse(json["last_modified"].text()).value_or(DateTime::Now())),
      libraryControl(ReadLibraryControl(json)) {}

std::string LearnerProfile::genderString() const {
  return gender == Gender::M ? "Male" : gender == Gender::F ? "Female" : "Undefined";
}

std::string LearnerProfile::dateOfBirthString() const { return dateOfBirth.ToText("dddd, d MMMM yyyy"); }

int LearnerProfile::CalculateAge(DateTime dateOfBirth) {
  const auto birthday = [](DateTime date) { return std::pair(date.month(), date.day()); };
  const DateTime now = DateTime::Now();
  // The comparison counts as 1 while this year's birthday is still to come. A child born on 20 May
  // 2015 is 2024 - 2015 - 1 = 8 on 3 March 2024, and 9 from 20 May on.
  return now.year() - dateOfBirth.year() - (birthday(now) < birthday(dateOfBirth));
}

Learner::Learner(const JSONNode& json)
    : LearnerProfile(json),
      lessonProgressJSON(json["learning_data"]),
      libraryProgressJSON(json["library_data"]) {
  // A damaged place fails here, or the child would begin anew and overwrite its progress.
  const std::string stamp = lessonProgressJSON["last_completed_lesson_activity"].text();
  // Without a stamp, or with the initial one, both texts stay empty.
  if (stamp.empty() || stamp == LessonStamp::initial.ToString()) return;
  lastCompletedLessonActivity = stamp;
  lastCompletedLessonActivityBaseOne = LessonStamp::Parse(stamp).ToStringOneBasedIndex();
}

// The account number is text here but an integer in Teams::Team, and the team's type stays as it
// came instead of becoming a TeamType.
Users::Team::Team(const JSONNode& json)
    : id(json["id"].integer()),
      teamName(json["name"].text()),
      teamType(json["team_type"].text()),
      accountNumber(json["account_number"].text()),
      teamRole(json["team_role"].text()),
      learners(ReadById<LearnerProfile>(json["learners"])),
      extraSecurity(json["extra_security"].boolean()),
      canAddLearner(json["can_add_learner"].boolean()) {}

Users::Facilitator::Facilitator(const JSONNode& json)
    : teams(ReadById<Team>(json["teams"])),
      facilitatorType(ParseEnum(json["facilitator_type"].text(), FacilitatorType::Undefined)),
      hasPendingInvitations(json["has_pending_invitations"].boolean()),
      country(json["country"] ? json["country"].text() : "") {}

// The profile's fields lie beside "facilitator" in the same node, whereas Teams::Facilitator finds
// them one level deeper, under "user".
User::User(const JSONNode& json)
    : UserProfile(json),
      facilitator(json["facilitator"]),
      hasVerifiedEmail(json["has_verified_email"].boolean()) {}

Teams::Facilitator::Facilitator(const JSONNode& json)
    : user(json["user"]),
      teamRole(json["team_role"].text()),
      canAddLearner(json["can_add_learner"].boolean()) {}

Teams::Team::Team(const JSONNode& json)
    : id(json["id"].integer()),
      teamName(json["name"].text()),
      accountNumber(json["account_number"].integer()),
      country(json["country"].text()),
      extraSecurity(json["extra_security"].boolean()),
      libraryControl(ReadLibraryControl(json)),
      teamType(ParseEnum(json["team_type"].text(), TeamType::Undefined)),
      learners(ReadById<LearnerProfile>(json["learners"])),
      facilitators(ReadById<Facilitator>(json["facilitators"])) {}

}  // namespace TandrelBackend::LMS
