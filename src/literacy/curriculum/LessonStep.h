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

/// One step of a lesson as the curriculum describes it. The module that plays a step is Lessons::LessonStep.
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
  // The alternatives must keep the order of Type, since `type()` is their index.
  std::variant<MinigameLessonStep, NarrativeLessonStep, NarrativeMinigameLessonStep,
               NonLiteracyMinigameLessonStep>
      _kind;
};

/// The choices for one step of a RandomizedLesson: several minigames, or one story.
struct LessonStepSelection {
  NESTED_NAMED_ENUM(Type, Minigame, Narrative, NonLiteracyMinigame)

  Type type = Type::Minigame;
  std::vector<MinigameSelection> minigames;
  std::vector<NonLiteracyMinigameSelection> nonLiteracyMinigames;
  std::vector<Narrative::Content> contents;

  /// The number of minigames to choose from; 0 for a story.
  int size() const { return int(minigames.size() + nonLiteracyMinigames.size()); }
  LessonStep CreateLessonStep(int index) const;
  void Describe(ContentRecord& record);
};

}  // namespace TandrelDatabase
