#include "minigame/steps/MinigameLessonStep.h"

#include "engine/test/TestApp.h"

namespace Tandrel::Lessons {

using MinigameLessonStepTest = TestApp;

TEST_F(MinigameLessonStepTest, EachKindTakesItsOwnContentAndKeepsItBesideAnyOther) {
  const Ref<Scene> scene = app.scenes.Create("Game");
  scene->Add<MinigameBehaviour>();
  const auto words = scene->Add<GameWordsMinigameLessonStep>();
  const auto letters = scene->Add<LettersMinigameLessonStep>();
  const auto sounds = scene->Add<LumaglyphCharactersMinigameLessonStep>();
  const std::vector<Ref<MinigameLessonStep>> steps{words, letters, sounds};

  const LiteracyContent contents[] = {GameWordsContent{.minLetterCount = 3}, LettersContent{{LetterKey::S}},
                                      LumaglyphCharactersContent{{PhonemeKey::SH, PhonemeKey::A1}}};
  for (const LiteracyContent& content : contents) {
    for (const auto& step : steps)
      step->SetLessonStepData(TandrelDatabase::MinigameLessonStep{.literacyContent = content});
  }
  EXPECT_EQ(words->gameWordsLiteracyContent.minLetterCount, 3);
  EXPECT_EQ(letters->letterKeys, std::vector{LetterKey::S});
  EXPECT_EQ(sounds->phonemeKeys, (std::vector{PhonemeKey::SH, PhonemeKey::A1}));
}

TEST_F(MinigameLessonStepTest, WrittenRoundsAreKeptForTheSceneByTheirKind) {
  const auto words = MakeAsset<GameWordsNarrativeMinigameContent>("Words");
  const auto letters = MakeAsset<LetterNarrativeMinigameContent>("Letters");
  const auto sounds = MakeAsset<LumaglyphCharacterNarrativeMinigameContent>("Sounds");
  const auto set = [&](const NarrativeMinigame::ContentSet& contents) {
    words->SetContent(contents);
    letters->SetContent(contents);
    sounds->SetContent(contents);
    return std::array{words->items.size(), letters->items.size(), sounds->items.size()};
  };
  using NarrativeMinigame::Content;
  EXPECT_EQ(set(std::vector<Content<GPCText>>(2)), (std::array<size_t, 3>{2, 0, 0}));
  EXPECT_EQ(set(std::vector{Content<LetterKey>{.target = {LetterKey::T}}}), (std::array<size_t, 3>{0, 1, 0}));
  EXPECT_EQ(letters->items[0].target.element, LetterKey::T);
  EXPECT_EQ(set(std::vector<Content<PhonemeKey>>(3)), (std::array<size_t, 3>{0, 0, 3}));
}

}  // namespace Tandrel::Lessons
