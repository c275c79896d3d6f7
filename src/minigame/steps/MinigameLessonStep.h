#pragma once

#include "foundation/collections/CollectionAsset.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/steps/LessonStep.h"

namespace Tandrel::Lessons {

/// The step of a game that teaches reading. Each subclass takes one kind of content from the lesson, and
/// ignores any other kind.
class MinigameLessonStep : public LessonStep {
 public:
  void SetLessonStepData(const TandrelDatabase::LessonStep& lessonStepData) override;
  const TandrelDatabase::MinigameLessonStep& minigameLessonStepData() const { return _data; }

 private:
  virtual void SetLiteracyContent(const LiteracyContent&) {}

  TandrelDatabase::MinigameLessonStep _data;
};

/// Takes no content.
using DefaultMinigameLessonStep = MinigameLessonStep;

class GameWordsMinigameLessonStep : public MinigameLessonStep {
 public:
  GameWordsContent gameWordsLiteracyContent;

 private:
  void SetLiteracyContent(const LiteracyContent& literacyContent) override;
};

class LettersMinigameLessonStep : public MinigameLessonStep {
 public:
  std::vector<LetterKey> letterKeys;

 private:
  void SetLiteracyContent(const LiteracyContent& literacyContent) override;
};

class LumaglyphCharactersMinigameLessonStep : public MinigameLessonStep {
 public:
  std::vector<PhonemeKey> phonemeKeys;

 private:
  void SetLiteracyContent(const LiteracyContent& literacyContent) override;
};

/// The step of a game whose rounds the curriculum writes out.
class NarrativeMinigameLessonStep : public LessonStep {
 public:
  Event<const NarrativeMinigame::ContentSet&> onNarrativeMinigameLessonStepSet;

  void SetLessonStepData(const TandrelDatabase::LessonStep& lessonStepData) override;
  const auto& narrativeMinigameLessonStepData() const { return _data; }

 private:
  std::optional<TandrelDatabase::NarrativeMinigameLessonStep> _data;
};

/// Keeps the rounds of a narrated step, for other parts of its scene to read.
template <class Element>
class NarrativeMinigameLessonContent : public RuntimeSet<NarrativeMinigame::Content<Element>> {
 public:
  /// A set of another element type leaves this one empty.
  void SetContent(const NarrativeMinigame::ContentSet& contentSet) {
    const auto* rounds = std::get_if<std::vector<NarrativeMinigame::Content<Element>>>(&contentSet);
    this->items = rounds ? *rounds : std::vector<NarrativeMinigame::Content<Element>>();
  }
};

using GameWordsNarrativeMinigameContent = NarrativeMinigameLessonContent<GPCText>;
using LetterNarrativeMinigameContent = NarrativeMinigameLessonContent<LetterKey>;
using LumaglyphCharacterNarrativeMinigameContent = NarrativeMinigameLessonContent<PhonemeKey>;

}  // namespace Tandrel::Lessons
