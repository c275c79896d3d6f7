#include "literacy/curriculum/Curriculum.h"

#include "engine/test/TestApp.h"
#include "literacy/curriculum/RandomizedLevel.h"

namespace TandrelDatabase {

/// Three levels, one of each type: written out, made by chance and endless.
class CurriculumTest : public TestApp {
 protected:
  static std::string Strings(const Lesson& lesson) {
    std::string strings;
    for (const LessonStep& step : lesson.steps) strings += step.selectionString() + " ";
    return strings;
  }

  const Curriculum curriculum = Curriculum::Load(R"({
    "version": 7,
    "levels": [
      {"type": "Scripted", "level_number": 1, "required_lessons_end_index": 0,
       "level_complete_condition": {"secondary_condition": {"type": "FastCorrectReadingPercentage", "percentage": 80}},
       "minigame_content_catalog": {
         "letters_literacy_content": {"literacy_content": "Letters", "letter_set": ["S", "A", "?", "S"]}},
       "lessons": [
         {"lesson_number": 11, "lesson_sequence": [
           {"lesson_step_type": "Narrative", "selection": {"narrative_selection_type": "LetterIntro", "letter_key": "S"},
            "contents": [
              {"audio_key": "story.a.1"},
              {"audio_key": "story.b.1", "variant": {"type": "Optional", "optional_audio_key": "story.b.2"}},
              {"audio_key": "story.c.1", "voice": "Third",
               "variant": {"type": "Choice", "choice_1_audio_key": "story.a.1", "choice_2_audio_key": "story.c.2"}},
              {"audio_key": "story.d.2", "variant": {"type": "RandomSetWithApplause"}},
              {"audio_key": "story.e.1", "variant": {}},
              {"audio_key": "story.f.2000000000", "variant": {"type": "RandomSet"}}]},
           {"lesson_step_type": "NarrativeMinigame", "narrative_minigame_selection": "WordBuilder", "contents": [
             {"completed_audio_key": "words.at.1", "sub_contents": [
               {"target": {"element": "a-a1", "audio_key": "sounds.a1.1"}, "decoys": [{"element": "s-s"}]},
               {"target": {"element": "t-t", "audio_key": "sounds.t.1"}}]}]},
           {"lesson_step_type": "NonLiteracyMinigame"}]},
         {"lesson_number": 12, "lesson_sequence": [
           {"lesson_step_type": "Minigame", "minigame_selection": "LetterPaintball"}]}]},

      {"type": "Randomized", "level_number": 2,
       "level_complete_condition": {"secondary_condition": {"type": "None"}},
       "first_lesson_narration_override": [{"audio_key": "story.welcome.1"}],
       "lessons": [{"lesson_number": 1, "regular_use_count": 3, "grace_use_count": 1, "lesson_sequence": [
         {"lesson_step_type": "Narrative", "contents": [{"audio_key": "story.hello.1"}]},
         {"lesson_step_type": "Minigame", "minigame_selections": ["WordSnap", "wordsnap", "Pinball", "LetterFingerDance"]},
         {"lesson_step_type": "NonLiteracyMinigame", "non_literacy_minigame_selections": ["Rizi", "Fishing"]}]}]},

      {"type": "Endless", "level_number": 3, "lessons": [
        {"lesson_number": 1, "max_use_count": 2, "lesson_sequence": [
          {"lesson_step_type": "Minigame", "minigame_selections": ["WordPicker"]}]},
        {"lesson_number": 2, "max_use_count": 1, "lesson_sequence": [
          {"lesson_step_type": "Minigame", "minigame_selections": ["RoomTidy"]},
          {"lesson_step_type": "Minigame", "minigame_selections": ["SoundSearch"]}]}]}],

    "frontend_override": {"2": {"name_override": "The reef", "block_name_overrides": {"0": "Shallows", "1": "Deeps"}}}
  })");
};

TEST_F(CurriculumTest, ReadsWhatIsWrittenOut) {
  EXPECT_EQ(TakeErrors(), 2);  // the story's last two lines
  const Lesson lesson = curriculum.GetLesson(0, 0);
  EXPECT_EQ(Strings(lesson), "LetterIntro WordBuilder FunRezivurArazide ");
  EXPECT_FALSE(lesson.shouldUseDelayedLumaglyph);
  EXPECT_THROW(lesson.GetLessonStep(3), OutOfRangeError);

  const auto& story = *lesson.GetLessonStep(0).As<NarrativeLessonStep>();
  EXPECT_EQ(story.selection.letterKey, LetterKey::S);
  EXPECT_EQ(story.contents.size(), 4u);
  EXPECT_EQ(story.contents[2].voice, Narrative::Content::Voice::Third);
  std::string keys;
  for (const AssetKey& key : lesson.GetLessonStep(0).GetAssetKeySet()) keys += key.ToString() + " ";
  EXPECT_EQ(keys, "story.a.1 story.b.1 story.b.2 story.c.1 story.c.2 story.d.1 story.d.2 ");

  const auto& builder = *lesson.GetLessonStep(1).As<NarrativeMinigameLessonStep>();
  const auto& words = std::get<std::vector<NarrativeMinigame::GPCSequence>>(builder.contents);
  EXPECT_EQ(words[0].subContents[0].decoys[0].element, GPC::Parse("s-s"));
  EXPECT_EQ(NarrativeMinigame::GetAssetKeys(builder.contents).size(), 4u);

  const LevelNameOverride& reef = curriculum.frontendOverride().At(2);
  EXPECT_EQ(*reef.nameOverride + reef.blockNameOverrides.At(1), "The reefDeeps");
}

TEST_F(CurriculumTest, GivesPracticeToThoseWhoHaveNotGraduated) {
  TakeErrors();
  const Level& level = curriculum.GetLevel(0);
  const Lesson practice = level.GetLesson(1);
  EXPECT_TRUE(practice.shouldUseDelayedLumaglyph);
  const LiteracyContent& content = practice.GetLessonStep(0).As<MinigameLessonStep>()->literacyContent;
  EXPECT_EQ(std::get<LettersContent>(content).set, (std::vector{LetterKey::S, LetterKey::A, LetterKey::S}));

  EXPECT_TRUE(level.HasFinishedRequiredLessons(0));
  EXPECT_FALSE(level.HasFinishedAllLessons(0));
  EXPECT_TRUE(level.HasFinishedAllLessons(1));
  EXPECT_FALSE(
      level.HasMetGraduationConditions({.bestFastCorrectReadingRating = .8f, .bestLiteracyAdaptiveness = 1}));
  EXPECT_TRUE(level.HasMetGraduationConditions({.bestFastCorrectReadingRating = .81f}));
}

TEST_F(CurriculumTest, MakesLessonsByChance) {
  TakeErrors();
  EXPECT_EQ(Strings(curriculum.GetLesson(1, 1)), "Default WordSnap Rizi ");

  std::string asked;
  RandomizedLevel::Subscribe([&](int hash, const RandomizedLesson& lesson, int use) {
    asked = std::to_string(hash) + "/" + std::to_string(use);
    return std::vector{0, lesson.selectionSizes()[1] - 1, use % 2};
  });
  const Lesson first = curriculum.GetLesson(1, 0), last = curriculum.GetLesson(1, 3);
  EXPECT_EQ(asked, "1037055194/3");
  EXPECT_EQ(Strings(first), "Default LetterFingerDance Rizi ");
  EXPECT_EQ(Strings(last), "Default LetterFingerDance Fishing ");
  EXPECT_EQ(first.GetLessonStep(0).GetAssetKeySet()[0].keyEvent, "welcome");
  EXPECT_EQ(last.GetLessonStep(0).GetAssetKeySet()[0].keyEvent, "hello");
  EXPECT_EQ(
      std::get<LettersContent>(last.GetLessonStep(1).As<MinigameLessonStep>()->literacyContent).set.size(),
      26u);
  EXPECT_TRUE(last.shouldUseDelayedLumaglyph && last.shouldUseLiteracyAdaptiveness);

  const Level& level = curriculum.GetLevel(1);
  EXPECT_EQ(level.lessonCount(), 4);
  EXPECT_THROW(level.GetLesson(4), OutOfRangeError);
  EXPECT_FALSE(level.HasFinishedRequiredLessons(1));
  EXPECT_TRUE(level.HasFinishedRequiredLessons(2));
  EXPECT_FALSE(level.HasFinishedAllLessons(2));
  EXPECT_TRUE(level.HasFinishedAllLessons(3));

  RandomizedLevel::Subscribe([](auto&&...) { return std::vector{0}; });
  EXPECT_THROW(level.GetLesson(0), ArgumentError);
}

TEST_F(CurriculumTest, GoesOnForEver) {
  TakeErrors();
  std::string lessons;
  for (int i = 0; i < 5; ++i) lessons += Strings(curriculum.GetLesson(2, i)) + "| ";
  EXPECT_EQ(lessons, "WordPicker | WordPicker | RoomTidy SoundSearch | WordPicker | WordPicker | ");
  EXPECT_FALSE(curriculum.GetLevel(2).HasFinishedAllLessons(998));
  EXPECT_EQ(curriculum.endOfCurriculum(), (LessonStamp{2, 998, 1}));
}

TEST_F(CurriculumTest, SaysWhereAFileIsWrong) {
  TakeErrors();
  const auto inStep = [](const std::string& step) {
    return R"({"levels": [{"type": "Endless", "lessons": [{"max_use_count": 1, "lesson_sequence": [)" + step +
           "]}]}]}";
  };
  const std::pair<std::string, const char*> cases[] = {
      {"[", "Invalid Curriculum JSON format!"},
      {"{}", R"(parsing: "levels" is missing)"},
      {R"({"levels": []})", "parsing: A curriculum needs a level"},
      {R"({"levels": 3})", "parsing: levels: Not an array"},
      {R"({"levels": [{"type": "scripted"}]})", R"(parsing: levels[0].type: No such level type: "scripted")"},
      {R"({"levels": [{"type": "Scripted", "lessons": []}]})",
       R"(parsing: levels[0].level_complete_condition.secondary_condition.type: Undefined Level Complete Condition)"},
      {R"({"levels": [{"type": "Endless", "lessons": [{"max_use_count": 2e9, "lesson_sequence": []}]}]})",
       "parsing: levels[0].lessons[0].max_use_count: 2000000000 is not from 0 to 999"},
      {inStep(R"({"lesson_step_type": 7})"),
       R"(parsing: levels[0].lessons[0].lesson_sequence[0].lesson_step_type: Undefined Lesson Step Type "7")"},
      {inStep(R"({"lesson_step_type": "NarrativeMinigame"})"), "lesson_sequence[0]: This kind of step"},
      {inStep(R"({"lesson_step_type": "Minigame", "minigame_selections": ["x"]})"),
       "lesson_sequence[0]: There is no"},
  };
  for (const auto& [text, problem] : cases) {
    try {
      Curriculum::Load(text);
      ADD_FAILURE() << text;
    } catch (const InvalidOperationError& error) {
      EXPECT_NE(std::string(error.what()).find(problem), std::string::npos) << error.what();
    }
  }
}

TEST(LessonStampTest, ReadsWritesAndMovesOn) {
  const LessonStamp stamp{0, 4, 2};
  EXPECT_EQ(stamp.ToString(), "0-4-2");
  EXPECT_EQ(stamp.ToStringOneBasedIndex(), "1-5-3");
  EXPECT_EQ(LessonStamp::Parse("0-4-2"), stamp);
  for (const std::string& text :
       {LessonStamp::initial.ToString(), std::string("1-2"), std::string("1-2-3-4")}) {
    EXPECT_FALSE(LessonStamp::TryParse(text)) << text;
    EXPECT_THROW(LessonStamp::Parse(text), FormatError);
  }
  EXPECT_EQ(stamp.IncrementStep(), (LessonStamp{0, 4, 3}));
  EXPECT_EQ(stamp.IncrementLesson(), (LessonStamp{0, 5, 0}));
  EXPECT_EQ(stamp.IncrementLevel(), (LessonStamp{1, 0, 0}));
  EXPECT_GT((LessonStamp{1, 0, 0}), (LessonStamp{0, 9, 9}));
}

}  // namespace TandrelDatabase
