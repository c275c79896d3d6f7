
#include "minigame/models/MinigameTimerWithGracePeriod.h"
#include "minigame/test/MinigameTest.h"

namespace Tandrel {

using PracticeTimeTest = MinigameTest;

TEST_F(PracticeTimeTest, AGameWithLittleToOfferIsSoonOver) {
  using enum MinigameSelection;
  using enum PhonemeKey;
  // Pat, nap, tap, pan and ant; the last three have a picture.
  const GameWordsContent few{{}, {P, N}, {}, {A1, T}, 3, 3}, all;
  const std::tuple<MinigameSelection, LiteracyContent, int> cases[] = {
      {LetterFingerDance, LettersContent{{LetterKey::S, LetterKey::A}}, 45},
      {CharacterFingerDance, LumaglyphCharactersContent{{S, A1, T, P}}, 60},
      {CharacterFingerDance, LiteracyContent::CreateUnrestricted(LiteracyContentType::LumaglyphCharacters),
       75},
      {SoundPicker, LumaglyphCharactersContent{{S, A1}}, 100},
      {Pinball, few, 100},
      {LetterFishing, few, 90},
      {WordSnap, all, 160}};
  for (const auto& [selection, content, seconds] : cases) {
    OpenInLesson(ToText(selection), TandrelDatabase::MinigameLessonStep{.minigameSelection = selection,
                                                                        .literacyContent = content});
    EXPECT_EQ(game->timer->mainDuration.totalSeconds(), seconds) << ToText(selection);
  }
}

}  // namespace Tandrel
