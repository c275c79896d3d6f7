#include "minigame/steps/MinigameLessonStep.h"

#include "engine/core/Scene.h"
#include "minigame/models/MinigameTimerWithGracePeriod.h"
#include "minigame/steps/PracticeTime.h"

namespace Tandrel::Lessons {

void MinigameLessonStep::SetLessonStepData(const TandrelDatabase::LessonStep& lessonStepData) {
  const auto* data = lessonStepData.As<TandrelDatabase::MinigameLessonStep>();
  if (!data) return;
  _data = *data;
  SetLiteracyContent(_data.literacyContent);
  if (const auto timer = MinigameBehaviour::Get(scene().handle())->GetModel<MinigameTimerWithGracePeriod>())
    timer->mainDuration = PracticeTime(_data);
}

void GameWordsMinigameLessonStep::SetLiteracyContent(const LiteracyContent& literacyContent) {
  if (const auto* words = std::get_if<GameWordsContent>(&literacyContent)) gameWordsLiteracyContent = *words;
}

void LettersMinigameLessonStep::SetLiteracyContent(const LiteracyContent& literacyContent) {
  if (const auto* letters = std::get_if<LettersContent>(&literacyContent)) letterKeys = letters->set;
}

void LumaglyphCharactersMinigameLessonStep::SetLiteracyContent(const LiteracyContent& literacyContent) {
  if (const auto* characters = std::get_if<LumaglyphCharactersContent>(&literacyContent))
    phonemeKeys = characters->set;
}

void NarrativeMinigameLessonStep::SetLessonStepData(const TandrelDatabase::LessonStep& lessonStepData) {
  _data.reset();
  const auto* data = lessonStepData.As<TandrelDatabase::NarrativeMinigameLessonStep>();
  if (!data) return;
  _data = *data;
  onNarrativeMinigameLessonStepSet(_data->contents);
}

}  // namespace Tandrel::Lessons
