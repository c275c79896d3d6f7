#include "backend/analytics/AnalyticsEventFormat.h"
#include "backend/analytics/AnalyticsService.h"
#include "backend/analytics/SceneNameVariable.h"
#include "engine/data/JSONNode.h"
#include "engine/data/Text.h"
#include "engine/device/Files.h"
#include "engine/test/TestApp.h"

namespace Zelmor {

using AnalyticsTest = TestApp;

TEST_F(AnalyticsTest, AnEventCarriesTheValuesOfItsMomentOnceItsServiceIsReady) {
  const auto logged = [&](const char* file) { return JSONNode::Parse(ReadFile(folder.path + file)); };
  const auto level = MakeAsset<IntVariable>("Level");
  const auto event = MakeAsset<AnalyticsEvent>("Started");
  event->Define("Lesson", {"Step"}, "Started",
                {{"level", IntReference(level)},
                 {"is_demo", BoolReference(true)},
                 {"scene", StringReference(activeSceneName)}});

  event->LogAnalyticsEvent();  // not started
  AnalyticsConfig::Initialize();
  event->LogAnalyticsEvent();  // not ready
  Play([](Scene&) {});
  app.Frame();
  level->value(3);
  event->LogAnalyticsEvent();
  engineAnalytics->LogEvent(*event);

  const JSONNode cloud = logged("/analytics-cloud.jsonl");
  EXPECT_EQ(cloud["name"].text(), "Lesson.Step.Started");
  EXPECT_EQ(cloud["parameters"], JSONNode::Parse(R"({"level": 3, "is_demo": 1, "scene": "Test"})"));
  EXPECT_TRUE(logged("/analytics-engine.jsonl")["parameters"]["is_demo"].boolean());
  EXPECT_EQ(event->ToString(),
            "Name: Lesson.Step.Started; Params [level: (Int)3, is_demo: (Bool)True, scene: (String)Test, ]");
}

TEST_F(AnalyticsTest, AFormatIsPutInOrderAndTellsWhatIsWrong) {
  using enum EventNameSection::Type;
  const struct {
    std::vector<EventNameSection> sections;
    std::string parameter, problem;
  } cases[] = {
      {{{"Step", Subject}, {"Started", Verb}, {"Lesson", Classification}}, "level_2", ""},
      {{{"Lesson", Classification}, {"Started", Verb}, {"Ended", Verb}}, "level", "Event name format"},
      {{{"L", Classification}, {"Started", Verb}}, "level", "Invalid event name."},
      {{{"Lesson", Classification}, {"Started", Verb}}, "Level", "Invalid parameter name"},
      {{{"Lesson", Classification}, {"Started", Verb}}, "x", "Invalid parameter name"},
  };
  for (const auto& [sections, parameter, problem] : cases) {
    AnalyticsEventFormat format{cloudAnalytics, {.sections = sections}, {{12, ParameterPreset{parameter}}}};
    format.Validate();
    EXPECT_EQ(format.parameterFormatter.presets.size(), 10);
    ASSERT_EQ(format.validationLogs.size(), !problem.empty()) << problem;
    if (format.isValid()) {
      EXPECT_EQ(format.eventName(), "Lesson.Step.Started");
      format.parameterFormatter.presets = {{"level", ParameterType::Int}, {"title"}};
      EXPECT_EQ(format.ToString(), "Lesson.Step.Started:level:Int, title:String");
      for (const auto& [name, type] : format.parameterFormatter.GetParameterFormat())
        EXPECT_EQ(ParameterValue(type).ToString(), type == ParameterType::Int ? "0" : "");
    } else {
      EXPECT_TRUE(format.validationLogs[0].starts_with(problem));
    }
  }
}

}  // namespace Zelmor
