#pragma once

#include "engine/data/DateTime.h"
#include "foundation/json/JSONUtility.h"
#include "literacy/curriculum/LessonStamp.h"
#include "progress/MinigameStats.h"

namespace TandrelBackend::LessonProgress {

/// A finished game, with where and how it was played.
struct MinigameResult {
  LessonStamp lessonStamp;
  DateTime timestamp;
  std::string minigameId;
  std::optional<float> literacyAdaptiveness;
  int complexityIndex = 0;
  MinigameStats stats;
  float gamingAdaptiveness = 0, gamingAdaptivenessUpStep = 0;
  int feedbackIndex = 0;
  std::optional<bool> isPositiveReview;  ///< Nothing when the learner wasn't asked.
  bool didSkip = false;
};

struct LessonStepEvent {
  LessonStamp lessonStamp;
  DateTime timestamp;
};

/// How a learner does in one game at one complexity.
struct ComplexitySession {
  int bestScore = 0;
  float gamingAdaptiveness = 0, gamingAdaptivenessUpStep = 0;

  ComplexitySession() = default;
  explicit ComplexitySession(const JSONNode& json);
  JSONNode ToJSON() const;

  bool HasUnlockedNextComplexity(int minimumScoreRequirement) const {
    return bestScore >= minimumScoreRequirement;
  }
};

/// How a learner does in one game.
struct MinigameSession {
  static constexpr int complexityCount = 3;

  int introducedInLevel = 0;
  std::optional<float> literacyAdaptiveness;
  std::vector<ComplexitySession> complexitySessions;  ///< From the easiest on, as far as they were played.

  MinigameSession() = default;
  explicit MinigameSession(const JSONNode& json);
  JSONNode ToJSON() const;

  void Take(const MinigameResult& result);
};

/// A learner's best in one level.
struct LevelSession {
  float bestLGDRating = 0, bestFastCorrectReadingRating = 0;
  int bestScore = 0;
  std::optional<DateTime> dateStarted;

  LevelSession() = default;
  explicit LevelSession(const MinigameResult& first);
  explicit LevelSession(const JSONNode& json);
  JSONNode ToJSON() const;

  void Take(const MinigameResult& result);
};

/// One game of a lesson in the learner's history.
struct LessonHistory {
  struct Complete {
    int score = 0, totalCorrectCount = 0, totalCloseMissCount = 0, totalErrorCount = 0;
    int complexityIndex = 0, feedbackIndex = 0;
    std::optional<bool> isPositiveReview;
  };

  LessonStamp lessonStamp;
  std::string minigameId;
  DateTime timestamp;
  std::optional<Complete> complete;  ///< Nothing when the game was skipped.

  explicit LessonHistory(const MinigameResult& result);
  explicit LessonHistory(const JSONNode& json);
  JSONNode ToJSON() const;
};

/// The last completed activity that a document of lesson progress tells; `initial` when it tells none.
LessonStamp PlaceIn(const JSONNode& document);

/// A learner's way through the lessons: the document "learning_data" of their record. `JoinValues` in
/// ProgressVersions.cpp must name each new list or count, or one device's share is lost.
class Session : public IJSONSerializable {
 public:
  /// The choice at each step (column) for each use (row) of a randomized lesson.
  using Matrix = std::vector<std::vector<int>>;

  /// The learner whose session it is; not part of the document. A session without one is never saved.
  std::optional<int> learnerId;

  std::string curriculumTrack;
  int curriculumVersion = 0, sessionVersion = 0;
  LessonStamp lastCompletedLessonActivity = LessonStamp::initial;
  DateTime lastCompletedLessonActivityTimestamp;
  std::optional<DateTime> currentLessonStartTimeStamp;
  OrderedMap<std::string, MinigameSession> minigameSessionDirectory;
  OrderedMap<std::string, LevelSession> levelSessionDirectory;  ///< By the level's index as text.
  std::vector<LessonHistory> lessonHistoryLog;                  ///< Oldest first.
  OrderedMap<int, Matrix> randomizedLessonMatrixDirectory;

  Session(std::string curriculumTrack, int curriculumVersion, int sessionVersion);
  /// Fails as a whole when a date, a stamp of the history or a lesson's hash can't be read.
  explicit Session(const JSONNode& json);
  JSONNode ToJSON() const override;

  bool isStartingPlayer() const { return lastCompletedLessonActivity == LessonStamp::initial; }
  /// The record of the level of the last completed activity, or null.
  const LevelSession* currentLevelSession() const;
  /// The median over the reading games that have a literacy adaptiveness; 0 when none has.
  float medianLiteracyAdaptiveness() const;

  void ReportLessonStart() { currentLessonStartTimeStamp = DateTime::Now(); }
  /// Records a game of a lesson. Returns whether it was the first game of its level.
  bool ReportMinigameResult(const MinigameResult& result);
  /// Updates only the game's own record, wherever the game was played. Skipping a game that has never been
  /// played to its end changes nothing.
  void UpdateMinigameSession(const MinigameResult& result);
  /// Gives the game a record, unless it has one, so that its tutorial isn't shown again.
  void IntroduceMinigame(const std::string& id, int level);
  void ReportLessonCompletion(const LessonStepEvent& lessonStepEvent);
  /// Returns false, and keeps the stored matrix, when the hash has one already.
  bool SaveRandomLessonMatrix(int hash, Matrix matrix);
};

}  // namespace TandrelBackend::LessonProgress
