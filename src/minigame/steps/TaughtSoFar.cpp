#include "minigame/steps/TaughtSoFar.h"

#include "progress/CurriculumSources.h"
#include "progress/LessonPosition.h"

namespace Tandrel::Lessons {

std::optional<Taught> TaughtSoFar() {
  using namespace TandrelBackend::LessonPosition;
  const Curriculum* curriculum = curriculumContent->curriculum();
  if (!curriculum) return {};
  const LessonStamp step = isLessonRunning->value() ? LessonStamp{*levelIndex, *lessonIndex, *stepIndex}
                                                    : LessonStamp{curriculum->levelCount()};
  const Taught taught = Taught::Before(*curriculum, step);
  return taught.spellings.empty() ? std::nullopt : std::optional(taught);
}

GameWords ReadableSoFar(GameWords words) {
  if (const std::optional<Taught> taught = TaughtSoFar())
    std::erase_if(words, [&](const GameWord* word) { return !taught->CanRead(*word); });
  return words;
}

}  // namespace Tandrel::Lessons
