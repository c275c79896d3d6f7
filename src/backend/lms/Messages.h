#pragma once

#include "engine/data/DateTime.h"
#include "foundation/json/JSONUtility.h"
#include "foundation/web/NameValueCollection.h"

// What is sent to the back end, and its short answers.
namespace TandrelBackend::LMS {

struct LoginRequestBody {
  std::string email, password;

  JSONNode ToJSON() const;
};

struct RegistrationRequestBody {
  std::string firstName, lastName, email, password1, password2;
  std::string country, facilitatorType, howDidYouHearAboutUs;  ///< Codes from the back end's lists.
  std::string specifyHowDidYouHearAboutUs;

  JSONNode ToJSON() const;
};

struct CreateLearnerRequestBody {
  std::string firstName, lastName;
  std::string gender;       ///< A Gender's name.
  std::string dateOfBirth;  ///< "2019-03-04"
  std::string dialect;
  int teamId = 0;

  JSONNode ToJSON() const;
};

struct CreateTeamRequestBody {
  std::string country, timezone;

  JSONNode ToJSON() const { return JSONNode::Object().Set("country", country).Set("timezone", timezone); }
};

struct AuthResponse {
  std::string key;  ///< The token.
  int user = 0;

  explicit AuthResponse(const JSONNode& json) : key(json["key"].text()), user(json["user"].integer()) {}
};

/// One of the lists that forms choose from.
struct ResourcesResponse {
  NameValueCollection nameValueCollection;  ///< The codes to send, by the labels to show.

  explicit ResourcesResponse(const JSONNode& pairs);
};

/// A learner's progress is two documents, for lessons and library. A kind names the JSON keys of one document
/// and of the time of its save.
struct ProgressKind {
  const char *documentKey, *timestampKey;

  /// The time of the save in the back end's answer; the present time when the answer has none.
  DateTime TimestampOf(const JSONNode& answer) const;
};

inline constexpr ProgressKind lessonProgress{"learning_data", "timestamp"};
inline constexpr ProgressKind libraryProgress{"library_data", "last_session_timestamp"};

}  // namespace TandrelBackend::LMS
