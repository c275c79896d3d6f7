#include "backend/account/AccountOpener.h"

#include <algorithm>

#include "app-frame/scenery/Ways.h"
#include "app-frame/windows/DialogModalWindow.h"
#include "backend/account/LearnerList.h"
#include "backend/account/calls/AccountCalls.h"
#include "backend/account/calls/ProgressSaver.h"
#include "engine/core/App.h"
#include "engine/core/MoveTowards.h"
#include "engine/core/Scene.h"
#include "engine/core/Time.h"
#include "engine/text/RichText.h"

namespace Tandrel {

AccountOpener::AccountOpener()
    : user(Add<AccountCall>(fetchUserCaller)),
      userHandler(user->Attach<FetchUserAPICallSuccessHandler>()),
      _newTeam(Add<AccountCall>(createTeamCaller)),
      _team(Add<AccountCall>(fetchTeamCaller)),
      _learner(Add<AccountCall>(chooseLearnerCaller)) {
  for (const Ref<AccountCall>& call : {user, _newTeam, _team, _learner})
    call->onFailure += {this, [this](const std::string& message) { onFailure(message); }};
  for (Event<>* withTeams : {&userHandler->onFetchUserSuccess, &userHandler->onFetchUserSuccessNoLearners,
                             &userHandler->onFetchUserSuccessNoLearnersCanNotAddLearners})
    *withTeams += {this, &AccountOpener::OnUserWithTeams};
  userHandler->onFetchUserSuccessNoTeamsParent += {this, [this] { OnUserWithoutTeam(true); }};
  for (Event<>* ofOthers : {&userHandler->onFetchUserSuccessNoTeamsTeacherOrTutor,
                            &userHandler->onFetchUserSuccessNoTeamsPendingInvitations})
    *ofOthers += {this, [this] { OnUserWithoutTeam(_wantsTeam); }};
  _newTeam->Then(teamProcessor) += {this, &AccountOpener::Open};
  _team->Then(teamProcessor) += {this, &AccountOpener::OnTeam};
  _learner->Then() += To("ShipDashboard");
}

void AccountOpener::Open() {
  _wantsTeam = false;
  if (!_newTeam->isRunning() && !_team->isRunning() && !_learner->isRunning()) user->Run();
}

void AccountOpener::CreateTeam() {
  Open();
  _wantsTeam = true;
}

void AccountOpener::OnUserWithoutTeam(bool wantsTeam) {
  if (wantsTeam && !LMSManager::currentTeam()) {
    _newTeam->Run();
  } else {
    onNoTeam();
  }
}

void AccountOpener::OnUserWithTeams() {
  const auto& teams = LMSManager::currentUser()->facilitator.teams;
  if (isRemembered)
    return teams.At(AccountVariables::teamId->value()).extraSecurity ? SignOut() : _team->Run();
  const Assembly assembly;
  const auto forwarding = Add<LandingPageForwardingHandler>();
  forwarding->onSingleTeam += {_team, &AccountCall::Run};
  forwarding->onMultipleTeams += To("Teams");
}

void AccountOpener::OnTeam() {
  const auto& learners = LMSManager::currentTeam()->learners;
  if (!isRemembered || learners.isEmpty()) return GoToCurrentTeam();
  if (learners.size() > 1) return To("WhoIsPlaying")();
  AccountVariables::learnerId->SetValueWithNotification(learners.begin()->first);
  _learner->Run();
}

/// The scenes in which nobody plays, reads or writes a message.
static constexpr std::string_view calmScenes[] = {"Account", "Learners",     "NewLearner",   "NewTeam",
                                                  "Teams",   "WhoIsPlaying", "ShipDashboard"};

bool AccountGuard::isLeaving() {
  const LMSManager::SessionData* session = LMSManager::data();
  const Ref<Scene> scene = App::Current().scenes.active();
  if (!session || !scene) return false;
  // There the account has just been fetched anew.
  if (scene->name() == "RememberMe") return session->isTokenRefused;
  return (session->isTokenRefused || session->isTeamRefused) &&
         std::ranges::find(calmScenes, scene->name()) != std::end(calmScenes);
}

constexpr double hour = 3600;

void AccountGuard::OnFrame() {
  if (const double slept = SecondsOfLongSleep(); slept > 0) {
    const LMS::Teams::Team* team = LMSManager::currentTeam();
    // After lunch a class goes on without its teacher typing a password on each tablet.
    if (team && team->extraSecurity && slept > 12 * hour) return SignOut();
    if (team && team->learners.size() > 1 && LMSManager::data()->isComplete()) return To("WhoIsPlaying")();
  }
  if (isLeaving()) LMSManager::data()->isTokenRefused ? SignOut() : GoToAccount();
}

/// No frames come while the app or the device sleeps. Where something isn't saved, be it what a grown-up has
/// begun to write or the progress checker's sheet, a sleep counts only once the scene has been left.
double AccountGuard::SecondsOfLongSleep() {
  static constexpr std::string_view unsavedScenes[] = {"Account", "Feedback", "NewLearner", "ProgressSheet"};
  const double now = BootClock::now(), slept = now - _lastFrame;
  const bool isLong = slept > hour;
  const Ref<Scene> scene = App::Current().scenes.active();
  if (isLong && scene && std::ranges::find(unsavedScenes, scene->name()) != std::end(unsavedScenes)) return 0;
  _lastFrame = now;
  return isLong ? slept : 0;
}

static const AtStart start(AtStart::When::BeforeFirstScene,
                           [] { App::Current().scenes.persistent().Add<AccountGuard>(); });

void UserDataLoadingUI::OnPhysicsStep() {
  const float target = Clamp01((fetchUserCaller->progress + fetchTeamCaller->progress) / 2);
  fillAmount = MoveTowards(fillAmount, target, Time::fixedDelta);
}

void GoToCurrentTeam() {
  To(LMSManager::currentTeam()->learners.isEmpty() && CanAddLearner() ? "NewLearner" : "Learners")();
}

void GoToAccount() { To(LMSManager::isAuthorized() ? "RememberMe" : "SignIn")(); }

void SignOut() {
  LMSManager::LogOut();
  To("SignIn")();
}

/// A tap beside it leaves everything as it is, since a child may have found the way here.
TEMPLATE(signOutWindow, DialogModalWindow& window) {
  window.onTintPressed += {&window, &DialogModalWindow::Hide};
}

/// Some take "Sign out" for the way to close the app, and have forgotten their password by the next day.
static const AssetOf<DialogModalWindowBuilder> signOutQuestion(
    "Sign Out", [](DialogModalWindowBuilder& question) {
      question.customWindowTemplate = signOutWindow;
      question.header = "Sign out?";
      question.confirmButton.label = "Stay signed in";
      question.option1Button = {.label = "Yes, sign out"};
      question.option1Button.actions += SignOut;
    });

void AskToSignOut() {
  const LMS::User* user = LMSManager::currentUser();
  signOutQuestion->body =
      (user ? "To come back, you will need your password and this e-mail address:\n" + Verbatim(user->email)
            : "You will need your password to come back.") +
      (ProgressSaver::hasUnsent() ? "\nUntil then, new progress can't be sent." : "");
  signOutQuestion->Show();
}

}  // namespace Tandrel
