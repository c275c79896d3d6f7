#include "backend/account/TeamList.h"

#include "app-frame/forms/NameLabel.h"
#include "app-frame/windows/InputFieldModalWindow.h"
#include "app-frame/windows/LoadingModalWindow.h"
#include "backend/account/calls/AccountCalls.h"
#include "backend/account/calls/SignInCalls.h"
#include "engine/data/Text.h"
#include "engine/text/RichText.h"

namespace Tandrel {

using AccountVariables::teamId;

static const AssetOf<VerifyPasswordSignInMethod> byPassword("Password Check");
static const AssetOf<SignInAuthAPICaller> verifyCaller("Verify Password",
                                                       [](auto& it) { it.signInMethod = byPassword; });
static const AssetOf<InputFieldModalWindowBuilder> passwordWindow("Team Password");
static const AssetOf<LoadingModalWindowBuilder> loadingWindow("Team Loading");

static void Describe(Button& line, const LMS::Users::Team& team, int currentTeamId) {
  const bool isHome = team.teamType == "HOME";
  const auto row = line.Fill().Add<Row>(Theme::gap * .75f);
  row->rect().padding = {18, 0};
  row->Add<Image>(isHome ? "house" : "school", 64);
  const auto words = row->Grow().Add<Column>(0.f);
  words->align = Align::Fill;
  words->Height(54).Add<NameLabel>(team.teamName, nameInList, Align::Start);
  words->Add<Label>(isHome                     ? "Family"
                    : team.teamType == "TUTOR" ? "Tutor's group"
                                               : "School",
                    Theme::caption, Align::Start);
  if (team.id == currentTeamId)
    row->Add<Image>("tick", 34, Theme::sea);
  else if (team.extraSecurity)
    row->Add<Image>("lock", 38, Theme::softInk);
  else if (!currentTeamId)
    row->Add<Image>("next", 36, Theme::softInk);
}

TeamListViewer::TeamListViewer(int currentTeamId) {
  content->gap = 8;
  content->spread = Align::Start;
  for (const auto& [id, team] : LMSManager::currentUser()->facilitator.teams) {
    const auto line = Height(112).Add<Button>();
    _marks.emplace_back(id, line->Fill().Add<Panel>(Theme::option.chosen));
    Describe(*line, team, currentTeamId);
    line->onClicked += {this, [this, id] {
                          Mark(id);
                          onTeamIDSelected(id);
                        }};
  }
  Mark(currentTeamId);
}

void TeamListViewer::Mark(int teamId) {
  for (const auto& [id, mark] : _marks)
    mark->surface = id == teamId ? Theme::option.chosen : Theme::option.face;
}

TeamSwitcher::TeamSwitcher()
    : _verify(Add<AccountCall>(verifyCaller)),
      _fetch(Add<AccountCall>(fetchTeamCaller)),
      _password(Add<TextField>("", ContentType::Password)) {
  _password->SetActive(false);
  _password->placeholder("Your password");
  _verify->onAPICallFinish += [] { byPassword->password = ""; };
  _verify->Then() += AccountVariables::ForgetSignIn;
  _verify->Then() += {this, &TeamSwitcher::Fetch};
  _verify->onFailure += {this, [this](const std::string& complaint) {
                           // The e-mail is the account's own, so it can't be wrong.
                           AskForPassword(Replace(complaint, "E-mail or password", "That password"));
                         }};
  _fetch->Then(teamProcessor) += {this, [this] { onSwitched(); }};
  _fetch->onFailure += ShowFailure;
}

void TeamSwitcher::SwitchTo(int teamId) {
  if (_verify->isRunning() || _fetch->isRunning()) return;
  _wanted = teamId;
  if (LMSManager::currentUser()->facilitator.teams.At(teamId).extraSecurity) {
    AskForPassword("");
  } else {
    Fetch();
    ShowWait();
  }
}

void TeamSwitcher::AskForPassword(const std::string& complaint) {
  _password->text("");
  passwordWindow->header = Verbatim(LMSManager::currentUser()->facilitator.teams.At(_wanted).teamName);
  passwordWindow->body = complaint.empty() ? "This team asks for your password." : complaint;
  passwordWindow->confirmButton = {.label = "Open", .actions = {this, &TeamSwitcher::Verify}};
  passwordWindow->Show(_password);
}

void TeamSwitcher::Verify() {
  byPassword->password = _password->text();
  _verify->Run();
  ShowWait();
}

void TeamSwitcher::Fetch() {
  // The caller reads `teamId` as it starts. The variable goes back at once, so that a failed fetch keeps the
  // current team.
  const int before = teamId->value();
  teamId->SetValue(_wanted);
  _fetch->Run();
  teamId->SetValue(before);
}

void TeamSwitcher::ShowWait() {
  StartRoutine(loadingWindow->ShowWhile([this] { return _verify->isRunning() || _fetch->isRunning(); }));
}

}  // namespace Tandrel
