#pragma once

#include "literacy/curriculum/LiteracyContent.h"
#include "literacy/curriculum/NarrativeMinigame.h"

namespace TandrelDatabase {

struct MinigameLessonStep {
  MinigameSelection minigameSelection;
  LiteracyContent literacyContent;
};

struct NarrativeLessonStep {
  Narrative::Selection selection;
  std::vector<Narrative::Content> contents;
};

struct NarrativeMinigameLessonStep {
  NarrativeMinigameSelection narrativeMinigameSelection;
  NarrativeMinigame::ContentSet contents;
};

struct NonLiteracyMinigameLessonStep {
  NonLiteracyMinigameSelection nonLiteracyMinigameSelection;
};

/// One step of a lesson as the curriculum writes it.
///
///   if (const auto* minigame = step.As<MinigameLessonStep>()) Play(minigame->literacyContent);
class LessonStep {
 public:
  NESTED_NAMED_ENUM(Type, Minigame, Narrative, NarrativeMinigame, NonLiteracyMinigame)

  template <class Kind>
  LessonStep(Kind kind) : _kind(std::move(kind)) {}
  static LessonStep Read(const ContentNode& json);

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

 private:
  // In the order of Type.
  std::variant<MinigameLessonStep, NarrativeLessonStep, NarrativeMinigameLessonStep,
               NonLiteracyMinigameLessonStep>
      _kind;
};

/// The steps that can stand at one place of a lesson that is made by chance.
struct LessonStepSelection {
  std::vector<LessonStep> choices;

  explicit LessonStepSelection(const ContentNode& json);

  /// How many there are to choose from: none where a story is told.
  int size() const;
};

}  // namespace TandrelDatabase
