#pragma once

#include "foundation/collections/CollectionAsset.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/steps/LessonStep.h"

namespace Tandrel::Lessons {

/// The step of a game that teaches reading. Its kinds take different content from the lesson, and pass over
/// content of any other kind.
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

/// Keeps the rounds of such a step for whoever in its scene wants them.
template <class Element>
class NarrativeMinigameLessonContent : public RuntimeSet<NarrativeMinigame::Content<Element>> {
 public:
  /// Rounds of another kind leave it empty.
  void SetContent(const NarrativeMinigame::ContentSet& contentSet) {
    this->items.clear();
    if (const auto* rounds = std::get_if<decltype(this->items)>(&contentSet)) this->items = *rounds;
  }
};

using GameWordsNarrativeMinigameContent = NarrativeMinigameLessonContent<GPCText>;
using LetterNarrativeMinigameContent = NarrativeMinigameLessonContent<LetterKey>;
using LumaglyphCharacterNarrativeMinigameContent = NarrativeMinigameLessonContent<PhonemeKey>;

}  // namespace Tandrel::Lessons
