#include "lessons/flow/LessonsDependencyProcessor.h"

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/curriculum/Level.h"
#include "minigame/steps/LoadableAudioDirectory.h"

namespace Tandrel::Lessons {

void LessonsDependencyProcessor::Process(const Lesson& lesson) {
  using Type = TandrelDatabase::LessonStep::Type;
  _voiceSets.clear();
  _narration.Clear();
  for (const TandrelDatabase::LessonStep& step : lesson.steps) {
    if (step.type() == Type::Narrative) {
      AddNarration(lessonAudioDirectory, step.GetAssetKeySet());
      continue;
    }
    AddMinigameAudioDependency(step.selectionString());
    if (step.type() == Type::NarrativeMinigame)
      AddNarration(narrativeMinigameAudioDirectory, step.GetAssetKeySet());
  }
}

void LessonsDependencyProcessor::AddMinigameAudioDependency(const std::string& selection) {
  const Ref<MinigameAudioDependencySet> voices = AssetOf<MinigameAudioDependencySet>(selection);
  if (!voices->items.empty() && !Contains(_voiceSets, voices)) _voiceSets.push_back(voices);
}

void LessonsDependencyProcessor::AddNarration(const Ref<LoadableAudioDirectory>& directory,
                                              const std::vector<AssetKey>& keys) {
  std::vector<AssetKey>& all = _narration[directory];
  all.insert(all.end(), keys.begin(), keys.end());
}

Routine LessonsDependencyProcessor::Load(std::function<void(float)> onProgress) {
  float count = 0;
  for (const Ref<MinigameAudioDependencySet>& voices : _voiceSets) {
    for (const Ref<LoadableVOXAudioEvent>& voice : voices->items) co_await UntilDone(voice->LoadAsync());
    onProgress(++count);
  }
  for (const auto& [directory, keys] : _narration) {
    const auto report = [=](int loaded, int total) {
      onProgress(count + (total ? float(loaded) / total : 1));
    };
    co_await UntilDone(directory->LoadAudios(keys, report));
    ++count;
  }
}

}  // namespace Tandrel::Lessons
