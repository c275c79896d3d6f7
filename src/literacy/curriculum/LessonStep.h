#pragma once

#include "literacy/curriculum/LiteracyContent.h"
#include "literacy/curriculum/Narration.h"
#include "literacy/curriculum/NarrativeMinigame.h"

namespace TandrelDatabase {

struct MinigameLessonStep {
  MinigameSelection minigameSelection = MinigameSelection::Undefined;
  LiteracyContent literacyContent;

  void Describe(ContentRecord& record);
};

struct NarrativeLessonStep {
  Narrative::Selection selection;
  std::vector<Narrative::Content> contents;

  void Describe(ContentRecord& record);
};

struct NarrativeMinigameLessonStep {
  NarrativeMinigameSelection narrativeMinigameSelection = NarrativeMinigameSelection::Undefined;
  NarrativeMinigame::ContentSet contents;

  void Describe(ContentRecord& record);
};

struct NonLiteracyMinigameLessonStep {
  NonLiteracyMinigameSelection nonLiteracyMinigameSelection = NonLiteracyMinigameSelection::FunRezivurArazide;

  void Describe(ContentRecord& record);
};

/// One step of a lesson as the curriculum writes it.
///
///   if (const auto* minigame = step.As<MinigameLessonStep>()) Play(minigame->literacyContent);
class LessonStep {
 public:
  NESTED_NAMED_ENUM(Type, Minigame, Narrative, NarrativeMinigame, NonLiteracyMinigame)

  LessonStep() = default;
  template <class Kind>
  LessonStep(Kind kind) : _kind(std::move(kind)) {}

  Type type() const { return Type(_kind.index()); }
  template <class Kind>
  const Kind* As() const {
    return std::get_if<Kind>(&_kind);
  }
  template <class Kind>
  Kind* As() {
    return std::get_if<Kind>(&_kind);
  }

  /// The name of what is played: "WordSnap", "LetterIntro".
  std::string selectionString() const;
  /// The recordings to load before the step, each once.
  std::vector<AssetKey> GetAssetKeySet() const;
  void Describe(ContentRecord& record);

 private:
  // In the order of Type.
  std::variant<MinigameLessonStep, NarrativeLessonStep, NarrativeMinigameLessonStep,
               NonLiteracyMinigameLessonStep>
      _kind;
};

/// What can stand at one place of a lesson that is made by chance: one of several minigames, or a story.
struct LessonStepSelection {
  NESTED_NAMED_ENUM(Type, Minigame, Narrative, NonLiteracyMinigame)

  Type type = Type::Minigame;
  std::vector<MinigameSelection> minigames;
  std::vector<NonLiteracyMinigameSelection> nonLiteracyMinigames;
  std::vector<Narrative::Content> contents;

  /// How many there are to choose from: none where a story is told.
  int size() const { return int(minigames.size() + nonLiteracyMinigames.size()); }
  LessonStep CreateLessonStep(int index) const;
  void Describe(ContentRecord& record);
};

}  // namespace TandrelDatabase
