#include "app-frame/scenery/Sea.h"
#include "app-frame/scenery/Ways.h"
#include "backend/account/calls/AccountCalls.h"
#include "backend/devtools/DeveloperModeConfig.h"
#include "engine/core/App.h"
#include "engine/device/Settings.h"

namespace Tandrel {

/// Answers whether a child of the test account's first team is playing now.
static Task<bool> SignInTestLearner() {
  if (Settings::Get("test-email").empty()) co_return false;
  const auto signedIn =
      co_await LMSManager::Auth::LoginAsync({Settings::Get("test-email"), Settings::Get("test-password")});
  if (signedIn.error) co_return false;
  LMSManager::InitializeAuth(*signedIn.value);
  AccountVariables::userId->SetValue(signedIn.value->user);

  const auto user = co_await LMSManager::Users::FetchUserAsync(signedIn.value->user);
  if (user.error || user.value->facilitator.teams.isEmpty()) co_return false;
  LMSManager::LoadUser(*user.value);
  AccountVariables::teamId->SetValue(user.value->facilitator.teams.begin()->first);
  const APIAnswer team = co_await fetchTeamCaller->APICallAsync();
  if (team.error) co_return false;
  teamProcessor->ProcessAPISuccessResponse(team.response);

  for (const auto& [id, learner] : LMSManager::currentTeam()->learners) {
    if (learner.firstName != Settings::Get("test-learner")) continue;
    AccountVariables::learnerId->SetValue(id);
    co_return !(co_await chooseLearnerCaller->APICallAsync()).error;
  }
  co_return false;
}

static Routine OpenTeamPlay(Ref<Label> status) {
  if (!co_await SignInTestLearner())
    co_return status->text("Nobody could be signed in. Start this with ./play-together");
  if (!DeveloperModeConfig::Instance().isDeveloperModeEnabled) DeveloperModeConfig::ToggleDeveloperMode();
  To("TeamPlayZone")();
}

/// Opens team play as the child that the settings "test-email", "test-password" and "test-learner" name.
SCENE(TeamPlayFamily) {
  Scenery::OpenSea(*scene.Add<Canvas>(Layer::Backdrop), 0);
  const auto status = scene.Add<Screen>()->At(Centre).Add<Label>("", Theme::sign);
  status->After(0, [=] { status->StartRoutine(OpenTeamPlay(status)); });
}

}  // namespace Tandrel
