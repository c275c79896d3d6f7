#pragma once

#include "backend/lms/Records.h"
#include "foundation/web/NameValueCollection.h"
#include "literacy/api/APIOutcomeHandlers.h"

namespace TandrelBackend {

/// Loads the fetched user, selects one of their teams, and raises the one event that fits their teams and
/// learners. A user whose team asks for extra security is not kept signed in.
class FetchUserAPICallSuccessHandler : public APISuccessHandler {
 public:
  /// Something that must be over before the screen moves on.
  struct IDelayer {
    virtual ~IDelayer() = default;
    Event<> onDelayerCompleted;
  };

  Ref<IDelayer> delayer;  ///< Optional; without one the handler doesn't wait.

  Event<> onFetchUserSuccess;
  Event<> onFetchUserSuccessNoTeamsParent, onFetchUserSuccessNoTeamsTeacherOrTutor,
      onFetchUserSuccessNoTeamsPendingInvitations;
  Event<> onFetchUserSuccessNoLearners, onFetchUserSuccessNoLearnersCanNotAddLearners;

  void ProcessAPISuccess(const std::any& response) override;

 private:
  void OnEnabled() override;
  Routine ProcessAfterDelay(LMS::User user);
  Event<>& SelectTeam(const LMS::Users::Facilitator& facilitator);

  bool _isDelayerCompleted = false;
};

/// Hands on one of the lists that forms choose from.
class ResourceAPICallSuccessHandler : public APISuccessHandler {
 public:
  Event<NameValueCollection> onAPICallSuccess;

  void ProcessAPISuccess(const std::any& response) override;
};

/// Raises `onSingleTeam` at its creation when the user has one team that needs no password, else
/// `onMultipleTeams`.
class LandingPageForwardingHandler : public Component {
 public:
  Event<> onSingleTeam, onMultipleTeams;

 private:
  void OnCreate() override;
};

}  // namespace TandrelBackend
