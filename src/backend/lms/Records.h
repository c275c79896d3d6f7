#pragma once

#include <optional>

#include "engine/core/Math.h"
#include "engine/data/DateTime.h"
#include "engine/data/EnumNames.h"
#include "engine/data/JSONNode.h"
#include "foundation/Names.h"
#include "literacy/phonics/PhonemeKey.h"

// What the back end's answers are read into. Lists are kept by id, in the order of the answer; an id that
// comes twice fails the whole record.
namespace TandrelBackend::LMS {

NAMED_ENUM(Gender, Undefined, M, F)
NAMED_ENUM(FacilitatorType, Undefined, PARENT, TEACHER, TUTOR)
NAMED_ENUM(TeamType, Undefined, HOME, SCHOOL, TUTOR)

/// The profile of a parent, teacher or tutor.
struct UserProfile {
  int id = 0;
  std::string email, firstName, lastName, avatarUri, userRole;
  DateTime dateCreated;

  UserProfile() = default;
  /// Fails with a FormatError when the avatar's address isn't absolute.
  explicit UserProfile(const JSONNode& json);

  std::string fullName() const { return firstName + " " + lastName; }
};

/// The lesson up to which the library is open to a team or a learner.
struct LibraryControl {
  std::string curriculumCode;
  int level = 0, lesson = 0;
};

/// A child, as lists show it.
struct LearnerProfile {
  int id = 0;
  std::string firstName, lastName;
  Gender gender = Gender::Undefined;
  PhonemeKey avatarCode = PhonemeKey::NONE;
  Color color;
  int level = 0;
  DateTime dateOfBirth;
  std::string dialect;
  DateTime lastModified;
  std::optional<LibraryControl> libraryControl;

  /// The last activity counted from 0 ("0-4-2") and from 1 ("1-5-3"), and the number of books started in the
  /// last week. They come from the learner's full record, and are empty without it.
  std::string lastCompletedLessonActivity, lastCompletedLessonActivityBaseOne, librarySessionCountShort;

  LearnerProfile() = default;
  explicit LearnerProfile(const JSONNode& json);

  std::string fullName() const { return firstName + " " + lastName; }
  int age() const { return CalculateAge(dateOfBirth); }
  std::string genderString() const;
  std::string dateOfBirthString() const;

  static int CalculateAge(DateTime dateOfBirth);
  /// Whether both profiles are the same learner at the same save.
  static bool Compare(const LearnerProfile& a, const LearnerProfile& b) {
    return a.id == b.id && a.lastModified == b.lastModified;
  }
};

/// A child with the documents of its progress, which may be missing.
struct Learner : LearnerProfile {
  JSONNode lessonProgressJSON, libraryProgressJSON;

  Learner() = default;
  explicit Learner(const JSONNode& json);
};

namespace Users {

/// A team as the user's record lists it, with less detail than `Teams::Team`.
struct Team {
  int id = 0;
  std::string teamName, teamType, accountNumber, teamRole;
  OrderedMap<int, LearnerProfile> learners;
  bool extraSecurity = false, canAddLearner = false;

  Team() = default;
  explicit Team(const JSONNode& json);
};

/// The user as somebody who looks after learners.
struct Facilitator {
  OrderedMap<int, Team> teams;
  FacilitatorType facilitatorType = FacilitatorType::Undefined;
  bool hasPendingInvitations = false;
  std::string country;

  Facilitator() = default;
  explicit Facilitator(const JSONNode& json);
};

}  // namespace Users

/// The account of whoever has signed in.
struct User : UserProfile {
  Users::Facilitator facilitator;
  bool hasVerifiedEmail = false;

  User() = default;
  explicit User(const JSONNode& json);
};

namespace Teams {

struct Facilitator {
  UserProfile user;
  std::string teamRole;
  bool canAddLearner = false;

  Facilitator() = default;
  explicit Facilitator(const JSONNode& json);
};

/// A family, a class or a tutor's group.
struct Team {
  int id = 0;
  std::string teamName;
  int accountNumber = 0;
  std::string country;
  bool extraSecurity = false;
  std::optional<LibraryControl> libraryControl;
  TeamType teamType = TeamType::Undefined;
  OrderedMap<int, LearnerProfile> learners;
  OrderedMap<int, Facilitator> facilitators;  ///< By their user's id.

  Team() = default;
  explicit Team(const JSONNode& json);
};

}  // namespace Teams

}  // namespace TandrelBackend::LMS
