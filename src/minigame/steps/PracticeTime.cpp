#include "minigame/steps/PracticeTime.h"

#include "foundation/collections/ListExtensions.h"
#include "literacy/words/Words.h"
#include "minigame/models/words/GameWordsSearchQuery.h"
#include "minigame/steps/TaughtSoFar.h"

namespace Tandrel::Lessons {

namespace {

using std::chrono::seconds;

struct Pace {
  seconds each, longest;

  seconds For(size_t count) const { return std::clamp(each * int(count), seconds(45), longest); }
};

constexpr Pace naming{seconds(15), seconds(75)}, listening{seconds(50), seconds(100)},
    matching{seconds(24), seconds(160)}, reading{seconds(20), seconds(180)},
    spelling{seconds(30), seconds(150)};

size_t CountWords(const LiteracyContent& content, SearchParameter media) {
  GameWordsSearchQuery query;
  query.LoadContents(content);
  const GameWordsQuery allowed{query.GetCompositionalQuery(), query.GetLengthLimitParameter(),
                               media.GetExternalQuery()};
  return ReadableSoFar(Words().Search(allowed)).size();
}

}  // namespace

seconds PracticeTime(const TandrelDatabase::MinigameLessonStep& step) {
  const LiteracyContent& content = step.literacyContent;
  if (const auto* letters = std::get_if<LettersContent>(&content)) return naming.For(letters->set.size());
  if (const auto* sounds = std::get_if<LumaglyphCharactersContent>(&content)) {
    using enum MinigameSelection;
    const bool hasWords = Contains(std::vector{RoomTidy, SoundPicker, SoundSearch}, step.minigameSelection);
    return (hasWords ? listening : naming).For(sounds->set.size());
  }

  switch (step.minigameSelection) {
    case MinigameSelection::PicturePicker:
    case MinigameSelection::WordSnap: return matching.For(CountWords(content, {.hasImage = true}));
    case MinigameSelection::LetterFishing: return spelling.For(CountWords(content, {.hasImage = true}));
    case MinigameSelection::LetterQuest:
    case MinigameSelection::WordBuilder:
    case MinigameSelection::LumaglyphBuilder: return spelling.For(CountWords(content, {}));
    default: return reading.For(CountWords(content, {}));
  }
}

}  // namespace Tandrel::Lessons
