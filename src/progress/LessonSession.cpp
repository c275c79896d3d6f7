#include "progress/LessonSession.h"

#include <algorithm>

#include "literacy/curriculum/MinigameSelection.h"
#include "progress/LearnerRecord.h"

namespace TandrelBackend::LessonProgress {

ComplexitySession::ComplexitySession(const JSONNode& json)
    : bestScore(json["best_score"].integer()),
      gamingAdaptiveness(float(json["gaming_adaptiveness"].number())),
      gamingAdaptivenessUpStep(float(json["gaming_adaptiveness_up_step"].number())) {}

JSONNode ComplexitySession::ToJSON() const {
  return JSONNode::Object()
      .Set("best_score", bestScore)
      .Set("gaming_adaptiveness", gamingAdaptiveness)
      .Set("gaming_adaptiveness_up_step", gamingAdaptivenessUpStep);
}

MinigameSession::MinigameSession(const JSONNode& json)
    : introducedInLevel(json["introduced_in_level"].integer()) {
  if (const JSONNode& value = json["literacy_adaptiveness"]) literacyAdaptiveness = float(value.number());
  complexitySessions = JSONUtility::Extract<std::vector<ComplexitySession>>(json["complexity_sessions"]);
}

JSONNode MinigameSession::ToJSON() const {
  return JSONNode::Object()
      .Set("introduced_in_level", introducedInLevel)
      .Set("literacy_adaptiveness", literacyAdaptiveness ? JSONNode(*literacyAdaptiveness) : nullptr)
      .Set("complexity_sessions", JSONUtility::ToJSON(complexitySessions));
}

void MinigameSession::Take(const MinigameResult& result) {
  literacyAdaptiveness = result.literacyAdaptiveness;

  const int count = int(complexitySessions.size());
  const bool isKnown = result.complexityIndex >= 0 && result.complexityIndex < count;
  if (!isKnown && count >= complexityCount) return;
  ComplexitySession& record =
      isKnown ? complexitySessions[result.complexityIndex] : complexitySessions.emplace_back();
  record.bestScore = isKnown ? std::max(record.bestScore, result.stats.score) : result.stats.score;
  record.gamingAdaptiveness = result.gamingAdaptiveness;
  record.gamingAdaptivenessUpStep = result.gamingAdaptivenessUpStep;
}

LevelSession::LevelSession(const MinigameResult& first)
    : bestLGDRating(first.stats.delayedLumaglyphReadingRating),
      bestFastCorrectReadingRating(first.stats.fastCorrectReadingRating),
      bestScore(first.stats.score),
      dateStarted(first.timestamp) {}

LevelSession::LevelSession(const JSONNode& json)
    : bestLGDRating(float(json["best_lgd_rating"].number())),
      bestFastCorrectReadingRating(float(json["best_fast_correct_reading_rating"].number())),
      bestScore(json["best_score"].integer()),
      dateStarted(ReadOptionalDate(json["date_started"])) {}

JSONNode LevelSession::ToJSON() const {
  return JSONNode::Object()
      .Set("best_lgd_rating", bestLGDRating)
      .Set("best_fast_correct_reading_rating", bestFastCorrectReadingRating)
      .Set("best_score", bestScore)
      .Set("date_started", WriteDate(dateStarted));
}

void LevelSession::Take(const MinigameResult& result) {
  const auto better = [](float& best, float rating) { best = std::max(best, std::clamp(rating, 0.f, 1.f)); };
  better(bestLGDRating, result.stats.delayedLumaglyphReadingRating);
  better(bestFastCorrectReadingRating, result.stats.fastCorrectReadingRating);
  bestScore = std::max(bestScore, result.stats.score);
  if (!dateStarted) dateStarted = result.timestamp;
}

LessonHistory::LessonHistory(const MinigameResult& result)
    : lessonStamp(result.lessonStamp), minigameId(result.minigameId), timestamp(result.timestamp) {
  if (result.didSkip) return;
  complete = Complete{.score = result.stats.score,
                      .totalCorrectCount = result.stats.totalCorrectCount,
                      .totalCloseMissCount = result.stats.totalCloseMissCount,
                      .totalErrorCount = result.stats.totalErrorCount,
                      .complexityIndex = result.complexityIndex,
                      .feedbackIndex = result.feedbackIndex,
                      .isPositiveReview = result.isPositiveReview};
}

LessonHistory::LessonHistory(const JSONNode& json)
    : lessonStamp(LessonStamp::Parse(json["lesson_stamp"].text())),
      minigameId(json["minigame_id"].text()),
      timestamp(ReadDate(json["timestamp"])) {
  if (json.members().size() < 4) return;
  complete = Complete{.score = json["score"].integer(),
                      .totalCorrectCount = json["total_correct_count"].integer(),
                      .totalCloseMissCount = json["total_close_miss_count"].integer(),
                      .totalErrorCount = json["total_error_count"].integer(),
                      .complexityIndex = json["complexity_index"].integer(),
                      .feedbackIndex = json["feedback_index"].integer()};
  if (const JSONNode& review = json["is_positive_review"]) complete->isPositiveReview = review.boolean();
}

JSONNode LessonHistory::ToJSON() const {
  JSONNode json = JSONNode::Object()
                      .Set("lesson_stamp", lessonStamp.ToString())
                      .Set("minigame_id", minigameId)
                      .Set("timestamp", WriteDate(timestamp));
  if (!complete) return json;
  json.Set("score", complete->score)
      .Set("total_correct_count", complete->totalCorrectCount)
      .Set("total_close_miss_count", complete->totalCloseMissCount)
      .Set("total_error_count", complete->totalErrorCount)
      .Set("complexity_index", complete->complexityIndex)
      .Set("feedback_index", complete->feedbackIndex);
  if (complete->isPositiveReview) json.Set("is_positive_review", *complete->isPositiveReview);
  return json;
}

LessonStamp PlaceIn(const JSONNode& document) {
  return LessonStamp::TryParse(document["last_completed_lesson_activity"].text())
      .value_or(LessonStamp::initial);
}

Session::Session(std::string curriculumTrack, int curriculumVersion, int sessionVersion)
    : curriculumTrack(std::move(curriculumTrack)),
      curriculumVersion(curriculumVersion),
      sessionVersion(sessionVersion),
      lastCompletedLessonActivityTimestamp(DateTime::Now()) {}

Session::Session(const JSONNode& json)
    : curriculumVersion(json["curriculum_version"].integer()),
      sessionVersion(json["session_version"].integer()),
      lastCompletedLessonActivity(PlaceIn(json)),
      lastCompletedLessonActivityTimestamp(ReadDate(json["last_completed_lesson_activity_timestamp"])),
      currentLessonStartTimeStamp(ReadOptionalDate(json["current_lesson_start_timestamp"])) {
  if (const JSONNode& track = json["curriculum_track"]) curriculumTrack = track.text();
  minigameSessionDirectory =
      JSONUtility::Extract<decltype(minigameSessionDirectory)>(json["minigame_session_directory"]);
  const JSONNode& levelsOfOld = json["lesson_session_directory"];
  levelSessionDirectory = JSONUtility::Extract<decltype(levelSessionDirectory)>(
      levelsOfOld ? levelsOfOld : json["level_session_directory"]);
  lessonHistoryLog = JSONUtility::Extract<decltype(lessonHistoryLog)>(json["lesson_history_log"]);

  for (const auto& [key, rows] : json["randomized_lesson_matrix_directory"].members()) {
    const std::optional<int> hash = ParseNumber<int>(key);
    if (!hash) throw FormatError("Not a lesson's hash: \"" + key + "\"");
    SaveRandomLessonMatrix(*hash, JSONUtility::ExtractArray2D<int>(rows));
  }
}

JSONNode Session::ToJSON() const {
  JSONNode json = JSONNode::Object();
  json.Set("session_version", sessionVersion)
      .Set("curriculum_track", IsBlank(curriculumTrack) ? JSONNode() : curriculumTrack)
      .Set("curriculum_version", curriculumVersion)
      .Set("last_completed_lesson_activity", lastCompletedLessonActivity.ToString())
      .Set("last_completed_lesson_activity_timestamp", WriteDate(lastCompletedLessonActivityTimestamp))
      .Set("current_lesson_start_timestamp", WriteDate(currentLessonStartTimeStamp))
      .Set("minigame_session_directory", JSONUtility::ToJSON(minigameSessionDirectory))
      .Set("level_session_directory", JSONUtility::ToJSON(levelSessionDirectory))
      .Set("lesson_history_log", JSONUtility::ToJSON(lessonHistoryLog))
      .Set("randomized_lesson_matrix_directory", JSONUtility::ToJSON(randomizedLessonMatrixDirectory));
  return json;
}

const LevelSession* Session::currentLevelSession() const {
  return levelSessionDirectory.Find(ToText(lastCompletedLessonActivity.level));
}

static bool IsReadingGame(const std::string& id) {
  const std::vector<MinigameSelection> games = EnumNames<MinigameSelection>::All();
  const auto game = std::ranges::find(games, id, [](MinigameSelection game) { return ToText(game); });
  return game != games.end() && *game != MinigameSelection::Undefined &&
         GetActivityType(*game) == ActivityType::Reading;
}

float Session::medianLiteracyAdaptiveness() const {
  std::vector<float> values;
  for (const auto& [id, game] : minigameSessionDirectory) {
    if (game.literacyAdaptiveness && IsReadingGame(id)) values.push_back(*game.literacyAdaptiveness);
  }
  if (values.empty()) return 0;
  std::ranges::sort(values);
  return (values[(values.size() - 1) / 2] + values[values.size() / 2]) / 2;
}

bool Session::ReportMinigameResult(const MinigameResult& result) {
  ReportLessonCompletion({result.lessonStamp, result.timestamp});
  UpdateMinigameSession(result);
  std::erase_if(lessonHistoryLog, [&](const LessonHistory& known) {
    return known.timestamp == result.timestamp && known.lessonStamp == result.lessonStamp;
  });
  lessonHistoryLog.emplace_back(result);

  const std::string key = ToText(result.lessonStamp.level);
  if (LevelSession* level = levelSessionDirectory.Find(key)) {
    level->Take(result);
    return false;
  }
  levelSessionDirectory.Add(key, LevelSession(result));
  return true;
}

void Session::UpdateMinigameSession(const MinigameResult& result) {
  const MinigameSession* record = minigameSessionDirectory.Find(result.minigameId);
  const bool isNew = !record || record->complexitySessions.empty();
  if (isNew && result.didSkip) return;  // it is still new to the learner
  IntroduceMinigame(result.minigameId, result.lessonStamp.level);
  minigameSessionDirectory[result.minigameId].Take(result);
}

void Session::IntroduceMinigame(const std::string& id, int level) {
  if (!minigameSessionDirectory.Has(id)) minigameSessionDirectory[id].introducedInLevel = level;
}

void Session::ReportLessonCompletion(const LessonStepEvent& lessonStepEvent) {
  lastCompletedLessonActivity = lessonStepEvent.lessonStamp;
  lastCompletedLessonActivityTimestamp = lessonStepEvent.timestamp;
}

bool Session::SaveRandomLessonMatrix(int hash, Matrix matrix) {
  if (randomizedLessonMatrixDirectory.Has(hash)) return false;
  randomizedLessonMatrixDirectory.Add(hash, std::move(matrix));
  return true;
}

}  // namespace TandrelBackend::LessonProgress
