#include "backend/server/Forms.h"

#include <algorithm>

#include "engine/data/DateTime.h"

namespace TandrelBackend::Server {

const JSONNode& ReferenceLists() {
  static const JSONNode lists = JSONNode::Parse(R"({
    "countries": [["GB", "United Kingdom"], ["AU", "Australia"], ["CA", "Canada"], ["IN", "India"],
                  ["IE", "Ireland"], ["KE", "Kenya"], ["NZ", "New Zealand"], ["NG", "Nigeria"],
                  ["SG", "Singapore"], ["ZA", "South Africa"], ["US", "United States"], ["ZZ", "Somewhere else"]],
    "dialects": [["en-GB-south", "Southern England"], ["en-GB", "Elsewhere"]],
    "referrers": [["school", "From our school"], ["friend", "From a friend"], ["search", "On the web"],
                  ["store", "In the app store"], ["other", "Some other way"]],
    "facilitator_types": [["PARENT", "Parent or carer"], ["TEACHER", "Teacher"], ["TUTOR", "Tutor"]],
    "team_types": [["HOME", "Home"], ["SCHOOL", "School"], ["TUTOR", "Tutor"]]
  })");
  return lists;
}

namespace {

constexpr size_t longestText = 150, shortestPassword = 8;

/// Collects the first thing that is wrong with each field.
class Check {
 public:
  explicit Check(const JSONNode& form) : _form(form) {}

  JSONNode errors = JSONNode::Object();

  void That(bool isWell, const char* field, const char* message) {
    if (!isWell && !errors[field]) errors.Set(field, JSONNode::Array().Add(message));
  }

  std::string MayBeEmpty(const char* field) {
    That(!_form[field] || _form[field].isText(), field, "This is of the wrong kind.");
    const std::string text = _form[field].isText() ? _form[field].text() : "";
    That(CodePoints(text).size() <= longestText, field, "This is too long.");
    return text;
  }

  std::string Filled(const char* field) {
    const std::string text = MayBeEmpty(field);
    That(!IsBlank(text), field, "Please fill this in.");
    return text;
  }

  void OneOf(const char* field, const char* list) {
    const auto isChosen = [&](const JSONNode& pair) { return pair[0] == _form[field]; };
    That(std::ranges::any_of(ReferenceLists()[list].elements(), isChosen), field, "Please choose one.");
  }

 private:
  const JSONNode& _form;
};

bool IsEmail(std::string_view text) {
  const std::vector<std::string> halves = Split(text, "@");
  if (halves.size() != 2 || halves[0].empty() || text.find_first_of(" \t\r\n<>,") != text.npos) return false;
  const std::vector<std::string> domain = Split(halves[1], ".");
  return domain.size() >= 2 && std::ranges::none_of(domain, &std::string::empty);
}

}  // namespace

JSONNode CheckRegistration(const JSONNode& form, bool isEmailTaken) {
  Check check(form);
  check.Filled("first_name");
  check.Filled("last_name");
  check.That(IsEmail(Trim(check.Filled("email"))), "email", "It should look like name@example.org.");
  check.That(!isEmailTaken, "email", "It has an account already: please sign in.");
  const std::string password = check.Filled("password1");
  check.That(CodePoints(password).size() >= shortestPassword, "password1", "Use at least 8 characters.");
  check.That(check.Filled("password2") == password, "password2", "They differ: type both again.");
  check.OneOf("country", "countries");
  check.OneOf("facilitator_type", "facilitator_types");
  check.OneOf("how_did_you_hear_about_us", "referrers");
  check.MayBeEmpty("specify_how_did_you_hear_about_us");
  return check.errors;
}

JSONNode CheckLearner(const JSONNode& form, const std::string& today) {
  Check check(form);
  check.Filled("first_name");
  check.Filled("last_name");
  const std::string gender = check.MayBeEmpty("gender");
  check.That(gender.empty() || gender == "Undefined" || gender == "M" || gender == "F", "gender",
             "Please choose one.");
  const std::string birthday = check.Filled("date_of_birth");
  check.That(birthday.size() == today.size() && DateTime::Parse(birthday), "date_of_birth",
             "This isn't a date.");
  check.That(birthday <= today, "date_of_birth", "This day is still to come.");
  check.OneOf("dialect", "dialects");
  return check.errors;
}

}  // namespace TandrelBackend::Server
