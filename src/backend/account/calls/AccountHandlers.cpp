#include "backend/account/calls/AccountHandlers.h"

#include "backend/account/calls/AccountVariables.h"
#include "backend/lms/LMSManager.h"

namespace TandrelBackend {

using namespace AccountVariables;

void FetchUserAPICallSuccessHandler::OnEnabled() {
  if (delayer) Listen(delayer->onDelayerCompleted, [this] { _isDelayerCompleted = true; });
}

void FetchUserAPICallSuccessHandler::ProcessAPISuccess(const std::any& response) {
  if (const auto* user = std::any_cast<LMS::User>(&response)) StartRoutine(ProcessAfterDelay(*user));
}

Routine FetchUserAPICallSuccessHandler::ProcessAfterDelay(LMS::User user) {
  while (delayer && !_isDelayerCompleted) co_await NextFrame();
  LMSManager::LoadUser(user);
  SelectTeam(user.facilitator)();
}

Event<>& FetchUserAPICallSuccessHandler::SelectTeam(const LMS::Users::Facilitator& facilitator) {
  if (facilitator.teams.isEmpty()) {
    if (facilitator.hasPendingInvitations) return onFetchUserSuccessNoTeamsPendingInvitations;
    return facilitator.facilitatorType == LMS::FacilitatorType::PARENT
               ? onFetchUserSuccessNoTeamsParent
               : onFetchUserSuccessNoTeamsTeacherOrTutor;
  }
  if (!facilitator.teams.Has(teamId->value()))
    teamId->SetValueWithNotification(facilitator.teams.begin()->first);
  const LMS::Users::Team& team = facilitator.teams.At(teamId->value());
  if (team.extraSecurity) ForgetSignIn();
  if (!team.learners.isEmpty()) return onFetchUserSuccess;
  return team.canAddLearner ? onFetchUserSuccessNoLearners : onFetchUserSuccessNoLearnersCanNotAddLearners;
}

void ResourceAPICallSuccessHandler::ProcessAPISuccess(const std::any& response) {
  if (const auto* list = std::any_cast<LMS::ResourcesResponse>(&response))
    onAPICallSuccess(list->nameValueCollection);
}

void LandingPageForwardingHandler::OnCreate() {
  const LMS::User* user = LMSManager::currentUser();
  const bool isSingle =
      user && user->facilitator.teams.size() == 1 && !user->facilitator.teams.begin()->second.extraSecurity;
  if (isSingle) {
    onSingleTeam();
  } else {
    onMultipleTeams();
  }
}

}  // namespace TandrelBackend
