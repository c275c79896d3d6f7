#include "minigame/steps/TaughtSoFar.h"

#include "progress/CurriculumSources.h"
#include "progress/LessonPosition.h"
#include "progress/SessionData.h"

namespace Tandrel::Lessons {

/// Nothing while nobody's progress is loaded.
static std::optional<LessonStamp> LearnersPlace() {
  const auto& session = TandrelBackend::lessonSessionData->session;
  if (!session || !session->learnerId) return {};
  return session->lastCompletedLessonActivity.IncrementStep();
}

bool IsBeginner() {
  constexpr int firstLevelWithEnoughWords = 2;
  return LearnersPlace() && LearnersPlace()->level < firstLevelWithEnoughWords;
}

static LessonStamp FirstUntaughtStep(const Curriculum& curriculum) {
  using namespace TandrelBackend::LessonPosition;
  if (isLessonRunning->value()) return {*levelIndex, *lessonIndex, *stepIndex};
  return LearnersPlace() && !IsBeginner() ? *LearnersPlace() : LessonStamp{curriculum.levelCount()};
}

std::optional<Taught> TaughtSoFar() {
  const Curriculum* curriculum = curriculumContent->curriculum();
  if (!curriculum) return {};
  const Taught taught = Taught::Before(*curriculum, FirstUntaughtStep(*curriculum));
  return taught.spellings.empty() ? std::nullopt : std::optional(taught);
}

GameWords ReadableSoFar(GameWords words) {
  if (const std::optional<Taught> taught = TaughtSoFar())
    std::erase_if(words, [&](const GameWord* word) { return !taught->CanRead(*word); });
  return words;
}

}  // namespace Tandrel::Lessons
