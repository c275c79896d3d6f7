/*
 * Reads and writes the steps of a lesson, and turns a choice from a randomized lesson into a
 * concrete step. A step is a variant whose index doubles as its type, so describing, naming and
 * collecting recordings all depend on which alternative it holds. Selections are checked against
 * the named minigames as they are described.
 */
#include "literacy/curriculum/LessonStep.h"

#include "foundation/json/ContentRecord.h"

namespace TandrelDatabase {

static constexpr const char* unplayable = "There is no such minigame";

// Refuses Undefined as well as any number that has no name in the enum.
static constexpr auto IsPlayable = []<class Selection>(Selection minigame) {
  return minigame != Selection::Undefined && Contains(EnumNames<Selection>::All(), minigame);
};

void MinigameLessonStep::Describe(ContentRecord& record) {
  record("minigame_selection", minigameSelection);
  record.Check(IsPlayable(minigameSelection), unplayable);
  record("literacy_content", literacyContent);
}

void NarrativeLessonStep::Describe(ContentRecord& record) {
  record("selection", selection);
  record.Lenient("contents", contents);
}

void NarrativeMinigameLessonStep::Describe(ContentRecord& record) {
  // The selection comes before the contents because it is passed on to tell how they are laid out.
  record("narrative_minigame_selection", narrativeMinigameSelection);
  record.Check(IsPlayable(narrativeMinigameSelection), "Unhandled Narrative Minigame selection type!");
  NarrativeMinigame::Describe(record, narrativeMinigameSelection, contents);
}

void NonLiteracyMinigameLessonStep::Describe(ContentRecord& record) {
  record("non_literacy_minigame_selection", nonLiteracyMinigameSelection);
  record.Check(IsPlayable(nonLiteracyMinigameSelection), unplayable);
}

void LessonStep::Describe(ContentRecord& record) {
  // Starts as the type of the step now held, which is the value to write; reading replaces it. Its
  // number then serves as the variant index, so NarrativeMinigame, 2, stands for the third
  // alternative.
  Type type = this->type();
  record.Need("lesson_step_type", type, "Undefined Lesson Step Type", "Unhandled Lesson Step Type");
  record.Kind(_kind, size_t(type));
}

// clang-format off
static std::string Name(const MinigameLessonStep& step) { return ToText(step.minigameSelection); }
// A story has no minigame, so it is named after what is shown while it is told, such as
// "LetterIntro".
static std::string Name(const NarrativeLessonStep& step) { return ToText(step.selection.type); }
static std::string Name(const NarrativeMinigameLessonStep& step) { return ToText(step.narrativeMinigameSelection); }
static std::string Name(const NonLiteracyMinigameLessonStep& step) { return ToText(step.nonLiteracyMinigameSelection); }
// clang-format on

std::string LessonStep::selectionString() const {
  // The overload is chosen at compile time for each alternative, so a new kind of step needs its
  // own `Name` before this builds.
  return std::visit([](const auto& step) { return Name(step); }, _kind);
}

// At most one of the two branches applies, as a step holds a single alternative; the minigame
// kinds without written contents yield an empty list. Keys keep the order of their first use: A,
// B, A becomes A, B.
std::vector<AssetKey> LessonStep::GetAssetKeySet() const {
  std::vector<AssetKey> all, set;
  if (const auto* minigame = As<NarrativeMinigameLessonStep>()) all = GetAssetKeys(minigame->contents);
  if (const auto* story = As<NarrativeLessonStep>()) {
    for (const Narrative::Content& line : story->contents) {
      for (const AssetKey& key : line.GetAssetKeys()) all.push_back(key);
    }
  }
  for (const AssetKey& key : all) {
    if (!Contains(set, key)) set.push_back(key);
  }
  return set;
}

void LessonStepSelection::Describe(ContentRecord& record) {
  record.Need("lesson_step_type", type, "Undefined Lesson Step Type",
              "Unhandled Lesson Step Randomizer Type");
  switch (type) {
    case Type::Minigame: record("minigame_selections", minigames); break;
    case Type::NonLiteracyMinigame: record("non_literacy_minigame_selections", nonLiteracyMinigames); break;
    // Returns before the checks below, because `size()` counts minigames only and would be 0 for a
    // story.
    case Type::Narrative: return record.Lenient("contents", contents);
  }
  record.Check(size(), "There is no minigame to choose from");
  // Both lists can be tested whatever the type, since `all_of` holds for an empty one.
  record.Check(
      std::ranges::all_of(minigames, IsPlayable) && std::ranges::all_of(nonLiteracyMinigames, IsPlayable),
      unplayable);
}

// A story ignores the index and keeps the default selection. Otherwise the index counts within the
// list that belongs to `type`. The types are matched case by case, not cast, because
// NonLiteracyMinigame is 2 in this enum but 3 in `LessonStep::Type`.
LessonStep LessonStepSelection::CreateLessonStep(int index) const {
  if (type == Type::Narrative) return NarrativeLessonStep{.contents = contents};
  if (index < 0 || index >= size()) throw OutOfRangeError("There is no such choice", "index");
  if (type == Type::NonLiteracyMinigame) {
    return NonLiteracyMinigameLessonStep{nonLiteracyMinigames[size_t(index)]};
  }
  const MinigameSelection minigame = minigames[size_t(index)];
  // The choices carry no content of their own, so the step allows everything of the kind its
  // minigame needs: WordSnap is a reading game and gets unrestricted GameWords.
  return MinigameLessonStep{minigame, LiteracyContent::CreateUnrestricted(GetLiteracyContentType(minigame))};
}

}  // namespace TandrelDatabase
