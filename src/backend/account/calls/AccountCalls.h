#pragma once

#include "backend/account/calls/AccountVariables.h"
#include "backend/lms/LMSManager.h"
#include "foundation/variables/GenericReference.h"
#include "literacy/api/APICallHandler.h"

// The calls that the account screens and the library run, and the processors that keep their answers. The
// AccountVariables name the user, team and learner that a call is about.
namespace TandrelBackend {

/// Answers a User, for a FetchUserAPICallSuccessHandler.
class FetchUserAPICaller : public APICallEvent {
 public:
  float progress = 0;  ///< 1 once there has been an answer.

  Task<APIAnswer> APICallAsync() override;
};

/// Answers a Teams::Team.
class FetchTeamAPICaller : public APICallEvent {
 public:
  float progress = 0;  ///< 1 once there has been an answer.

  Task<APIAnswer> APICallAsync() override;
};

/// Answers a Teams::Team in which each learner's profile also tells the last lesson and the week's books.
/// Progress that is still on the device counts too. It takes a request for each learner.
class FetchTeamProgressAPICaller : public APICallEvent {
 public:
  Task<APIAnswer> APICallAsync() override;
};

/// Answers a Teams::Team.
class CreateTeamAPICaller : public APICallEvent {
 public:
  Task<APIAnswer> APICallAsync() override { co_return co_await LMSManager::Teams::CreateTeamAsync(); }
};

/// Answers the learner's record as a JSONNode, from the cache while that is current.
class FetchLearnerAPICaller : public APICallEvent {
 public:
  Task<APIAnswer> APICallAsync() override;
};

/// Does all that a child needs before playing: fetches the learner, makes it the current one, and loads its
/// progress and dialect. It needs no processor.
class ChooseLearnerAPICaller : public APICallEvent {
 public:
  Task<APIAnswer> APICallAsync() override;
};

/// Answers the new learner's record as a JSONNode. The current team lists the child only after its next
/// fetch.
class CreateLearnerAPICaller : public APICallEvent {
 public:
  StringReference firstName, lastName, gender, dateOfBirth, dialect;

  Task<APIAnswer> APICallAsync() override;
};

/// Answers a ResourcesResponse, for a ResourceAPICallSuccessHandler.
template <auto Fetch>
class FetchResourceAPICaller : public APICallEvent {
 public:
  Task<APIAnswer> APICallAsync() override { co_return co_await Fetch(); }
};

using FetchCountriesAPICaller = FetchResourceAPICaller<&LMSManager::Resources::FetchCountriesAsync>;
using FetchDialectsAPICaller = FetchResourceAPICaller<&LMSManager::Resources::FetchDialectsAsync>;
using FetchReferrersAPICaller = FetchResourceAPICaller<&LMSManager::Resources::FetchReferrersAsync>;
using FetchFacilitatorTypesAPICaller =
    FetchResourceAPICaller<&LMSManager::Resources::FetchFacilitatorTypesAsync>;
using FetchTeamTypesAPICaller = FetchResourceAPICaller<&LMSManager::Resources::FetchTeamTypesAsync>;

/// Makes a fetched or created team the current one.
class TeamAPISuccessResponseProcessor : public APISuccessResponseProcessor {
 public:
  void ProcessAPISuccessResponse(const std::any& response) override;
};

/// Makes a fetched or created learner the current one, and caches it.
class LearnerAPISuccessResponseProcessor : public APISuccessResponseProcessor {
 public:
  void ProcessAPISuccessResponse(const std::any& response) override;
};

inline const AssetOf<FetchUserAPICaller> fetchUserCaller("Fetch User");
inline const AssetOf<FetchTeamAPICaller> fetchTeamCaller("Fetch Team");
inline const AssetOf<FetchTeamProgressAPICaller> fetchTeamProgressCaller("Fetch Team Progress");
inline const AssetOf<CreateTeamAPICaller> createTeamCaller("Create Team");
inline const AssetOf<FetchLearnerAPICaller> fetchLearnerCaller("Fetch Learner");
inline const AssetOf<ChooseLearnerAPICaller> chooseLearnerCaller("Choose Learner");
inline const AssetOf<FetchCountriesAPICaller> fetchCountriesCaller("Fetch Countries");
inline const AssetOf<FetchDialectsAPICaller> fetchDialectsCaller("Fetch Dialects");
inline const AssetOf<FetchReferrersAPICaller> fetchReferrersCaller("Fetch Referrers");
inline const AssetOf<FetchFacilitatorTypesAPICaller> fetchFacilitatorTypesCaller("Fetch Facilitator Types");
inline const AssetOf<FetchTeamTypesAPICaller> fetchTeamTypesCaller("Fetch Team Types");
inline const AssetOf<TeamAPISuccessResponseProcessor> teamProcessor("Team Processor");
inline const AssetOf<LearnerAPISuccessResponseProcessor> learnerProcessor("Learner Processor");

}  // namespace TandrelBackend
