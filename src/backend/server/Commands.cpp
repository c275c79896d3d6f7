#include "backend/server/Commands.h"

#include <istream>
#include <ostream>

#include "engine/data/Format.h"

namespace TandrelBackend::Server {

const char commandsHelp[] =
    R"(  teams EMAIL                                  lists a user's teams and children with their numbers
  extra-security TEAM on|off                   whether the team asks for a password before it opens
  library-control TEAM|CHILD LEVEL LESSON      opens the library's books up to that lesson
  library-control TEAM|CHILD off
  add-facilitator TEAM EMAIL [may-add-children]
  remove-facilitator TEAM EMAIL
  set-password EMAIL                           reads the new password from standard input
  withdraw-tokens EMAIL                        signs the user out on every device
)";

static int NumberIn(const std::string& word) {
  const std::optional<int> number = ParseNumber<int>(word);
  if (!number || *number < 0) throw ArgumentError(Format("\"{0}\" is no number", word));
  return *number;
}

/// Names are shown as JSON, since a user's own text could steer the terminal.
static void ListTeams(const JSONNode& user, std::ostream& out) {
  for (const JSONNode& team : user["facilitator"]["teams"].elements()) {
    out << Format("{0} {1}: {2}, extra security {3}\n", team["id"].integer(), team["name"].ToJSONText(),
                  ToLower(team["team_role"].text()), team["extra_security"].boolean() ? "on" : "off");
    for (const JSONNode& child : team["learners"].elements())
      out << Format("  {0} {1} {2}\n", child["id"].integer(), child["first_name"].ToJSONText(),
                    child["last_name"].ToJSONText());
  }
}

/// Teams and learners take their ids from one counter, so the id tells which of the two is meant.
static void SetLibraryControl(Accounts& accounts, int id, const JSONNode& control) {
  for (const Store::Table table : {Store::Teams, Store::Learners}) {
    try {
      return accounts.Amend(table, id, JSONNode().Set("library_control", control));
    } catch (const KeyNotFoundError&) {
    }
  }
  throw KeyNotFoundError("There is no such team or child");
}

bool RunCommand(Accounts& accounts, const std::vector<std::string>& words, std::istream& in,
                std::ostream& out) {
  const auto is = [&](const char* name, size_t arguments) {
    return words.size() == arguments + 1 && words[0] == name;
  };
  const auto user = [&](size_t word) { return accounts.UserByEmail(words[word])["id"].integer(); };

  if (is("teams", 1)) {
    ListTeams(accounts.UserByEmail(words[1]), out);
  } else if (is("extra-security", 2) && (words[2] == "on" || words[2] == "off")) {
    accounts.Amend(Store::Teams, NumberIn(words[1]), JSONNode().Set("extra_security", words[2] == "on"));
  } else if (is("library-control", 2) && words[2] == "off") {
    SetLibraryControl(accounts, NumberIn(words[1]), nullptr);
  } else if (is("library-control", 3)) {
    SetLibraryControl(accounts, NumberIn(words[1]),
                      JSONNode().Set("level", NumberIn(words[2])).Set("lesson", NumberIn(words[3])));
  } else if (is("add-facilitator", 2) || (is("add-facilitator", 3) && words[3] == "may-add-children")) {
    accounts.AddFacilitator(NumberIn(words[1]), user(2), words.size() == 4);
  } else if (is("remove-facilitator", 2)) {
    accounts.RemoveFacilitator(NumberIn(words[1]), user(2));
  } else if (is("set-password", 1)) {
    const int id = user(1);
    std::string password;
    std::getline(in, password);
    accounts.SetPassword(id, password);
  } else if (is("withdraw-tokens", 1)) {
    accounts.WithdrawTokens(user(1));
  } else {
    return false;
  }
  return true;
}

}  // namespace TandrelBackend::Server
