#pragma once

#include "backend/lms/Records.h"
#include "foundation/web/NameValueCollection.h"
#include "literacy/api/APIOutcomeHandlers.h"

namespace TandrelBackend {

/// Loads the fetched user, selects one of their teams, and tells by one of its events where they go next.
/// Whoever's team asks for extra security is not kept signed in.
class FetchUserAPICallSuccessHandler : public APISuccessHandler {
 public:
  /// Something that must be over before the screen moves on.
  struct IDelayer {
    virtual ~IDelayer() = default;
    Event<> onDelayerCompleted;
  };

  Ref<IDelayer> delayer;  ///< May be left out.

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

/// Tells at its creation whether the user has a team to choose or a password to give.
class LandingPageForwardingHandler : public Component {
 public:
  Event<> onSingleTeam, onMultipleTeams;

 private:
  void OnCreate() override;
};

}  // namespace TandrelBackend
