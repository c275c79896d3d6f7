#include "literacy/curriculum/LessonStep.h"

#include <algorithm>

namespace TandrelDatabase {

namespace {

constexpr const char* typeKey = "lesson_step_type";
constexpr const char* typeProblem = "Undefined Lesson Step Type";

// clang-format off
std::string Name(const MinigameLessonStep& step) { return ToText(step.minigameSelection); }
std::string Name(const NarrativeLessonStep& step) { return ToText(step.selection.type); }
std::string Name(const NarrativeMinigameLessonStep& step) { return ToText(step.narrativeMinigameSelection); }
std::string Name(const NonLiteracyMinigameLessonStep& step) { return ToText(step.nonLiteracyMinigameSelection); }
// clang-format on

/// A minigame that must be named, and not as undefined.
template <class Minigame>
Minigame ReadMinigame(const ContentNode& json) {
  const auto minigame = json.value<Minigame>("No such minigame:");
  if (minigame == Minigame::Undefined) json.Fail("No minigame");
  return minigame;
}

}  // namespace

LessonStep LessonStep::Read(const ContentNode& json) {
  switch (json[typeKey].value<Type>(typeProblem)) {
    case Type::Minigame:
      return MinigameLessonStep{ReadMinigame<MinigameSelection>(json["minigame_selection"]),
                                ReadLiteracyContent(json["literacy_content"])};
    case Type::Narrative:
      return NarrativeLessonStep{Narrative::Selection(json["selection"]),
                                 Narrative::ReadContents(json["contents"])};
    case Type::NarrativeMinigame: {
      const auto minigame = ReadMinigame<NarrativeMinigameSelection>(json["narrative_minigame_selection"]);
      return NarrativeMinigameLessonStep{minigame,
                                         NarrativeMinigame::ReadContentSet(json.Need("contents"), minigame)};
    }
    default:
      return NonLiteracyMinigameLessonStep{
          json["non_literacy_minigame_selection"].value(NonLiteracyMinigameSelection::FunRezivurArazide)};
  }
}

std::string LessonStep::selectionString() const {
  return std::visit([](const auto& step) { return Name(step); }, _kind);
}

std::vector<AssetKey> LessonStep::GetAssetKeySet() const {
  std::vector<AssetKey> all, set;
  if (const auto* minigame = As<NarrativeMinigameLessonStep>()) all = GetAssetKeys(minigame->contents);
  if (const auto* story = As<NarrativeLessonStep>()) {
    for (const Narrative::Content& line : story->contents) {
      for (const AssetKey& key : line.GetAssetKeys()) all.push_back(key);
    }
  }
  for (const AssetKey& key : all) {
    if (!std::ranges::count(set, key)) set.push_back(key);
  }
  return set;
}

LessonStepSelection::LessonStepSelection(const ContentNode& json) {
  switch (json[typeKey].value<LessonStep::Type>(typeProblem)) {
    case LessonStep::Type::Minigame:
      for (const auto minigame : json["minigame_selections"].values<MinigameSelection>()) {
        choices.push_back(
            MinigameLessonStep{minigame, UnrestrictedLiteracyContent(GetLiteracyContentType(minigame))});
      }
      break;
    case LessonStep::Type::NonLiteracyMinigame:
      for (const auto minigame :
           json["non_literacy_minigame_selections"].values<NonLiteracyMinigameSelection>()) {
        choices.push_back(NonLiteracyMinigameLessonStep{minigame});
      }
      break;
    case LessonStep::Type::Narrative:
      choices.push_back(NarrativeLessonStep{{}, Narrative::ReadContents(json["contents"])});
      break;
    default: json.Fail("This kind of step can't be left to chance");
  }
  if (choices.empty()) json.Fail("There is no minigame to choose from");
}

int LessonStepSelection::size() const {
  return choices[0].type() == LessonStep::Type::Narrative ? 0 : int(choices.size());
}

}  // namespace TandrelDatabase
