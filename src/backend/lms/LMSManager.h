#pragma once

#include "backend/lms/Messages.h"
#include "backend/lms/Records.h"
#include "engine/core/Task.h"
#include "foundation/web/WebRequestError.h"

namespace TandrelBackend::LMS {

/// The client of the back end (the learner-management system, LMS): the session of whoever is signed in, and
/// the calls. A call never changes the session; its caller loads the answer.
struct LMSManager {
  struct SessionData {
    std::string authorizationToken;
    int currentUserId = -1, currentTeamId = -1, currentLearnerId = -1;
    std::optional<User> currentUser;
    std::optional<LMS::Teams::Team> currentTeam;
    std::optional<Learner> currentLearner;
    /// What the back end has refused: the token, or a team or learner that these records show.
    bool isTokenRefused = false, isTeamRefused = false;

    bool isComplete() const { return currentUser && currentTeam && currentLearner; }
  };

  /// The session; null until somebody has signed in.
  static const SessionData* data();
  static std::string authToken() { return data() ? data()->authorizationToken : ""; }
  static bool isAuthorized() { return !authToken().empty(); }

  // Each is null when there is no session, or the session hasn't loaded that record.
  static const User* currentUser();
  static const LMS::Teams::Team* currentTeam();
  static const Learner* currentLearner();

  /// Begins a session in which nothing is loaded.
  static void InitializeAuth(int userId, std::string authToken);
  static void InitializeAuth(const AuthResponse& response) { InitializeAuth(response.user, response.key); }
  static void LogOut();

  // Without a session these fail with a NullReferenceError.
  static void LoadUser(User user);
  static void LoadTeam(LMS::Teams::Team team);
  static void LoadLearner(Learner learner);
  /// Puts a progress document that the back end has saved into the current learner's record. It does nothing
  /// when another learner has been chosen meanwhile.
  static void UpdateLearnerLastModified(int learnerId, const ProgressKind& kind, const JSONNode& answer,
                                        JSONNode document);

  struct Auth {
    static Task<WebResult<AuthResponse>> LoginAsync(LoginRequestBody requestBody);
    static Task<WebResult<AuthResponse>> RegisterAsync(RegistrationRequestBody requestBody);
  };

  struct Users {
    static Task<WebResult<User>> FetchUserAsync(int userId);
  };

  struct Teams {
    static Task<WebResult<LMS::Teams::Team>> FetchTeamAsync(int teamId);
    static Task<WebResult<LMS::Teams::Team>> CreateTeamAsync();
  };

  struct Learners {
    static Task<WebResult<Learner>> FetchLearnerAsync(int learnerId, std::optional<int> level = {});
    static Task<WebResult<JSONNode>> FetchLearnerJSONAsync(int learnerId);
    static Task<WebResult<Learner>> CreateLearnerAsync(CreateLearnerRequestBody requestBody);
    static Task<WebResult<JSONNode>> CreateLearnerJSONAsync(CreateLearnerRequestBody requestBody);

    // These two are refused when the record's "last_modified" is no longer the one that they name, if any.

    /// The level counts from 1.
    static Task<WebResult<JSONNode>> UpdateLessonProgress(int learnerId, JSONNode document, int level,
                                                          std::string lastModified = {});
    static Task<WebResult<JSONNode>> UpdateLearnerLibraryProgress(int learnerId, JSONNode document,
                                                                  std::string lastModified = {});
  };

  /// The lists that the forms choose from. These calls need no session.
  struct Resources {
    static Task<WebResult<ResourcesResponse>> FetchCountriesAsync();
    static Task<WebResult<ResourcesResponse>> FetchDialectsAsync();
    static Task<WebResult<ResourcesResponse>> FetchReferrersAsync();
    static Task<WebResult<ResourcesResponse>> FetchFacilitatorTypesAsync();
    static Task<WebResult<ResourcesResponse>> FetchTeamTypesAsync();
  };
};

}  // namespace TandrelBackend::LMS

namespace TandrelBackend {
using LMS::LMSManager;
}
