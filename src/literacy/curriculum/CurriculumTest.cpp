#include "literacy/curriculum/Curriculum.h"

#include "engine/test/TestApp.h"
#include "literacy/curriculum/RandomizedLevel.h"

namespace TandrelDatabase {

/// A curriculum with one level of each type: scripted, randomized and endless.
class CurriculumTest : public TestApp {
 protected:
  static std::string Strings(const Lesson& lesson) {
    std::string strings;
    for (const LessonStep& step : lesson.steps) strings += step.selectionString() + " ";
    return strings;
  }
  /// The JSON of a curriculum with one scripted level.
  static std::string Scripted(const std::string& steps, const std::string& more) {
    return R"({"levels": [{"type": "Scripted", "lessons": [{"lesson_sequence": [)" + steps + "]}], " + more +
           "}]}";
  }
  static std::string Scripted(const std::string& step) {
    return Scripted(step, R"("level_complete_condition": {"secondary_condition": {"type": "None"}})");
  }
  static std::string Endless(const std::string& lesson) {
    return R"({"levels": [{"type": "Endless", "lessons": [{)" + lesson + "}]}]}";
  }

  const JSONNode file = JSONNode::Parse(R"({
    "system_version": "1.2", "version": 7,
    "levels": [
      {"type": "Scripted", "level_number": 1,
       "lessons": [
         {"lesson_number": 11, "use_delayed_lumaglyph": false, "lesson_sequence": [
           {"lesson_step_type": "Narrative",
            "selection": {"narrative_selection_type": "LetterIntro", "letter_key": "S"},
            "contents": [
              {"audio_key": "story.a.1", "voice": "Main"},
              {"audio_key": "story.b.1", "voice": "Main",
               "variant": {"type": "Optional", "optional_audio_key": "story.b.2"}},
              {"audio_key": "story.c.1", "voice": "Third",
               "variant": {"type": "Choice", "choice_1_audio_key": "story.a.1", "choice_2_audio_key": "story.c.2"}},
              {"audio_key": "story.d.2", "voice": "Main", "variant": {"type": "RandomSetWithApplause"}}]},
           {"lesson_step_type": "NarrativeMinigame", "narrative_minigame_selection": "WordBuilder", "contents": [
             {"sub_contents": [
               {"target": {"element": "a-a1", "audio_key": "sounds.a1.1"},
                "decoys": [{"element": "s-s", "audio_key": "..0"}]},
               {"target": {"element": "t-t", "audio_key": "sounds.t.1"}, "decoys": []}],
              "completed_audio_key": "words.at.1"}]},
           {"lesson_step_type": "NarrativeMinigame", "narrative_minigame_selection": "SoundPicker", "contents": [
             {"target": {"element": "SH", "audio_key": "sounds.sh.1"}, "decoys": []}]},
           {"lesson_step_type": "NonLiteracyMinigame", "non_literacy_minigame_selection": "Rizi"}]},
         {"lesson_number": 12, "use_delayed_lumaglyph": false, "lesson_sequence": [
           {"lesson_step_type": "Minigame", "minigame_selection": "LetterPaintball"}]}],
       "required_lessons_end_index": 0,
       "level_complete_condition": {"secondary_condition": {"type": "FastCorrectReadingPercentage", "percentage": 80}},
       "minigame_content_catalog": {
         "game_words_literacy_content": {"literacy_content": "GameWords",
           "main_letter_set": ["S"], "main_phoneme_key_set": ["S", "A1"],
           "filler_letter_set": ["A"], "filler_phoneme_key_set": [], "min_letter_count": 2, "max_letter_count": 4},
         "letters_literacy_content": {"literacy_content": "Letters", "letter_set": ["S", "A", "S"]}}},

      {"type": "Randomized", "level_number": 2,
       "lessons": [{"lesson_number": 1, "lesson_sequence": [
         {"lesson_step_type": "Narrative", "contents": [{"audio_key": "story.hello.1", "voice": "Main"}]},
         {"lesson_step_type": "Minigame", "minigame_selections": ["WordSnap", "Pinball", "LetterFingerDance"]},
         {"lesson_step_type": "NonLiteracyMinigame", "non_literacy_minigame_selections": ["Rizi", "Fishing"]}],
         "regular_use_count": 3, "grace_use_count": 1}],
       "first_lesson_narration_override": [{"audio_key": "story.welcome.1", "voice": "Main"}],
       "level_complete_condition": {"secondary_condition": {"type": "None"}}},

      {"type": "Endless", "level_number": 3,
       "lessons": [
         {"lesson_number": 1, "lesson_sequence": [
           {"lesson_step_type": "Minigame", "minigame_selections": ["WordPicker"]}], "max_use_count": 2},
         {"lesson_number": 2, "lesson_sequence": [
           {"lesson_step_type": "Minigame", "minigame_selections": ["RoomTidy"]},
           {"lesson_step_type": "Minigame", "minigame_selections": ["SoundSearch"]}], "max_use_count": 1}],
       "first_lesson_narration_override": []}],

    "frontend_override": {
      "2": {"name_override": "The reef", "block_name_overrides": {"0": "Shallows", "1": "Deeps"}},
      "3": {"name_override": null, "block_name_overrides": {}}}
  })");
  const Curriculum curriculum{file};
};

TEST_F(CurriculumTest, WritesWhatItReads) {
  EXPECT_EQ(curriculum.ToJSON().ToJSONText(1), file.ToJSONText(1));
  EXPECT_EQ(curriculum.frontendOverride().ToString(), "2 : The reef\n\t0 : Shallows\n\t1 : Deeps\n3 : ");
}

TEST_F(CurriculumTest, GivesTheLessonsThatAreWrittenOut) {
  const Lesson lesson = curriculum.GetLesson(0, 0);
  EXPECT_EQ(Strings(lesson), "LetterIntro WordBuilder SoundPicker Rizi ");
  EXPECT_FALSE(lesson.shouldUseDelayedLumaglyph);
  EXPECT_THROW(lesson.GetLessonStep(4), OutOfRangeError);

  std::string keys;
  for (const AssetKey& key : lesson.GetLessonStep(0).GetAssetKeySet()) keys += key.ToString() + " ";
  EXPECT_EQ(keys, "story.a.1 story.b.1 story.b.2 story.c.1 story.c.2 story.d.1 story.d.2 ");
  const auto& builder = *lesson.GetLessonStep(1).As<NarrativeMinigameLessonStep>();
  EXPECT_EQ(NarrativeMinigame::GetAssetKeys(builder.contents).size(), 4u);

  Narrative::ContentEnumerator story(lesson.GetLessonStep(0).As<NarrativeLessonStep>()->contents);
  EXPECT_THROW(story.current(), OutOfRangeError);
  std::string walk;
  while (story.MoveNext()) {
    walk += story.current().audioKey.keyEvent + (story.isFirst() ? "1" : "") + (story.hasNext() ? "," : ".");
  }
  EXPECT_EQ(walk, "a1,b,c,d.");
}

TEST_F(CurriculumTest, MakesDoWithWhatItKnows) {
  const auto load = [](const char* steps, const char* more) {
    return Curriculum::Load(Scripted(steps, more));
  };
  const Curriculum newer = load(
      R"({"lesson_step_type": "Minigame", "minigame_selection": "LetterPaintball",
          "literacy_content": {"literacy_content": "Letters", "letter_set": ["A", "a", "B"]}},
         {"lesson_step_type": 0, "minigame_selection": 4}, {"lesson_step_type": "NonLiteracyMinigame"},
         {"lesson_step_type": "Narrative", "contents": [{"voice": "Fifth", "variant": null}]})",
      R"("level_number": "4", "level_complete_condition": {"secondary_condition": {"type": 9}})");
  const Lesson lesson = newer.GetLesson(0, 0);
  EXPECT_EQ(Strings(lesson), "LetterPaintball WordSnap FunRezivurArazide Default ");
  EXPECT_EQ(std::get<LettersContent>(lesson.steps[0].As<MinigameLessonStep>()->literacyContent).set.size(),
            2u);
  EXPECT_EQ(newer.GetLevel(0).levelNumber(), 4);
  EXPECT_FALSE(newer.GetLevel(0).HasMetGraduationConditions({1, 1, 1}));
  EXPECT_EQ(log.size(), 2u);

  // No lesson is required here, so all take their content from the catalog, where an entry of the wrong type
  // is ignored.
  const Curriculum practice = load(
      R"({"lesson_step_type": "Minigame", "minigame_selection": "LetterPaintball"},
         {"lesson_step_type": "Minigame", "minigame_selection": "WordSnap"})",
      R"("required_lessons_end_index": -1, "minigame_content_catalog": {
           "game_words_literacy_content": {"literacy_content": "GameWords", "max_letter_count": 3},
           "letters_literacy_content": {"literacy_content": "GameWords", "max_letter_count": 5}},
         "level_complete_condition": {"secondary_condition": {"type": "LiteracyAdaptiveness", "percentage": -5}})");
  const Lesson first = practice.GetLesson(0, 0);
  EXPECT_FALSE(first.steps[0].As<MinigameLessonStep>()->literacyContent.index());
  EXPECT_EQ(
      std::get<GameWordsContent>(first.steps[1].As<MinigameLessonStep>()->literacyContent).maxLetterCount, 3);
  EXPECT_TRUE(practice.GetLevel(0).HasMetGraduationConditions({.bestLiteracyAdaptiveness = .01f}));
}

TEST_F(CurriculumTest, GivesPracticeToThoseWhoHaveNotGraduated) {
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

TEST_F(CurriculumTest, MakesRandomizedLessons) {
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
  std::string lessons;
  for (int i = 0; i < 5; ++i) lessons += Strings(curriculum.GetLesson(2, i)) + "| ";
  EXPECT_EQ(lessons, "WordPicker | WordPicker | RoomTidy SoundSearch | WordPicker | WordPicker | ");
  EXPECT_EQ(Strings(curriculum.GetLesson(2, 1001)), "RoomTidy SoundSearch ");
  EXPECT_FALSE(curriculum.GetLevel(2).HasFinishedAllLessons(998));
  EXPECT_EQ(curriculum.endOfCurriculum(), (LessonStamp{2, 998, 1}));

  const Curriculum told = Curriculum::Load(Endless(
      R"("max_use_count": 1, "lesson_sequence": [{"lesson_step_type": "Narrative", "contents": [{}]}])"));
  EXPECT_TRUE(told.GetLesson(0, 0).steps[0].GetAssetKeySet().empty());
  EXPECT_FALSE(told.GetLesson(0, 1).steps[0].GetAssetKeySet().empty());
}

TEST_F(CurriculumTest, SaysWhereAFileIsWrong) {
  const std::pair<std::string, const char*> cases[] = {
      {"", "Null JSON file!"},
      {"[", "Invalid Curriculum JSON format!"},
      {"{}", "Error in Curriculum parsing: A curriculum needs a level"},
      {R"({"levels": 3})", "parsing: levels: Not an array"},
      {R"({"frontend_override": {"2": {"name_override": "The reef"}}})",
       "parsing: frontend_override.2.block_name_overrides: It is missing"},
      {R"({"levels": [{"type": "scripted"}]})", "parsing: levels[0].type: There is no such type of level"},
      {R"({"levels": [{"type": "Scripted"}]})",
       "parsing: levels[0].level_complete_condition.secondary_condition.type: Undefined Level Complete "
       "Condition Type"},
      {Endless(R"("max_use_count": 2000000000)"),
       "parsing: levels[0].lessons[0]: A lesson is used up to 999"},
      {Endless(R"("max_use_count": 1, "lesson_sequence": [{"lesson_step_type": "NarrativeMinigame"}])"),
       "lesson_sequence[0].lesson_step_type: Undefined Lesson Step Type"},
      {Endless(R"("max_use_count": 1, "lesson_sequence": [{"lesson_step_type": 5}])"),
       "Unhandled Lesson Step Randomizer Type"},
      {Endless(R"("max_use_count": 1, "lesson_sequence": [{"lesson_step_type": "Minigame"}])"),
       "lesson_sequence[0]: There is no minigame"},
      {Endless(R"("max_use_count": 1)"), "levels[0].lessons[0]: A lesson needs a step"},
      {Endless(
           R"("lesson_sequence": [{"lesson_step_type": "Minigame", "minigame_selections": ["Undefined"]}])"),
       "lesson_sequence[0]: There is no such minigame"},
      {Scripted(""), "levels[0].lessons[0]: A lesson needs a step"},
      {Scripted(R"({"lesson_step_type": "Minigame", "minigame_selection": "MoonWalk"})"),
       "lesson_sequence[0]: There is no such minigame"},
      {Scripted(R"({"lesson_step_type": "NonLiteracyMinigame", "non_literacy_minigame_selection": 99})"),
       "lesson_sequence[0]: There is no such minigame"},
      {Scripted(R"({"lesson_step_type": "Narrative"})",
                R"("required_lessons_end_index": 1,
                   "level_complete_condition": {"secondary_condition": {"type": "None"}})"),
       "levels[0]: The last required lesson isn't there"},
      {Scripted(R"({"lesson_step_type": "minigame"})"), "Undefined Lesson Step Type"},
      {Scripted(R"({"lesson_step_type": 7})"), "Unhandled Lesson Step Type"},
      {Scripted(R"({"lesson_step_type": "NarrativeMinigame"})"),
       "lesson_sequence[0]: Unhandled Narrative Minigame selection type!"},
      {Scripted(R"({"lesson_step_type": "Narrative", "selection": {"narrative_selection_type": 4}})"),
       "selection: Unhandled Narrative Selection Type"},
      {Scripted(R"({"lesson_step_type": "Narrative",
                    "selection": {"narrative_selection_type": "LetterIntro", "letter_key": 99}})"),
       "selection: There is no such letter or sound"},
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

TEST_F(CurriculumTest, ABadLineCostsOnlyItself) {
  const Curriculum told = Curriculum::Load(Scripted(R"({"lesson_step_type": "Narrative", "contents": [
    {"variant": {}}, {"audio_key": "story.a.1"}, "once",
    {"audio_key": "a.b.2000000000", "variant": {"type": "RandomSet"}}]})"));
  const Lesson lesson = told.GetLesson(0, 0);
  EXPECT_EQ(lesson.steps[0].As<NarrativeLessonStep>()->contents.size(), 1u);
  EXPECT_EQ(lesson.steps[0].GetAssetKeySet()[0].ToString(), "story.a.1");
  const std::string lines = "levels[0].lessons[0].lesson_sequence[0].contents";
  EXPECT_EQ(log,
            (std::vector{lines + "[0] is left out: " + lines + "[0].variant.type: Unhandled Variant Type",
                         lines + "[2] is left out: " + lines + "[2]: Not an object",
                         lines + "[3] is left out: " + lines + "[3]: A set has at most 99 recordings"}));
}

TEST(LessonStampTest, ReadsWritesAndMovesOn) {
  const LessonStamp stamp{0, 4, 2};
  EXPECT_EQ(stamp.ToString(), "0-4-2");
  EXPECT_EQ(stamp.ToStringOneBasedIndex(), "1-5-3");
  EXPECT_EQ(LessonStamp::Parse("0-4-2"), stamp);
  for (const std::string& text : {LessonStamp::initial.ToString(), std::string("1-2")}) {
    EXPECT_FALSE(LessonStamp::TryParse(text)) << text;
    EXPECT_THROW(LessonStamp::Parse(text), FormatError);
  }
  EXPECT_FALSE(LessonStamp::TryParse("0-4-2-9"));
  EXPECT_EQ(LessonStamp::Parse("0-4-2-9"), stamp);
  EXPECT_EQ(stamp.IncrementStep(), (LessonStamp{0, 4, 3}));
  EXPECT_EQ(stamp.IncrementLesson(), (LessonStamp{0, 5, 0}));
  EXPECT_EQ(stamp.IncrementLevel(), (LessonStamp{1, 0, 0}));
  EXPECT_GT((LessonStamp{1, 0, 0}), (LessonStamp{0, 9, 9}));
}

}  // namespace TandrelDatabase
