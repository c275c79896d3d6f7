#pragma once

#include "lessons/narrative/ContentVariantStrategy.h"
#include "minigame/steps/LessonStep.h"

namespace Tandrel::Lessons {

class NarrativeHUD;

/// Tells a story line by line, from the `lessonAudioDirectory`, and waits for the learner in between. What
/// there is to see follows its events.
class NarrativeLessonStep : public LessonStep {
 public:
  explicit NarrativeLessonStep(Ref<NarrativeHUD> hud);

  /// Before the first line, with what the scene is to show.
  Event<Narrative::Selection> onStartNarration;
  Event<AssetKey, Narrative::Content::Voice> onPlayStart;
  Event<> onPlayFinish, onApplause;

  void SetLessonStepData(const TandrelDatabase::LessonStep& lessonStepData) override;

  // For the strategies.
  const Narrative::Content& line() const { return _contentEnum.current(); }
  bool hasNextLine() const { return _contentEnum.hasNext(); }
  /// Plays the recording in the line's voice, and makes it the one that the replay button plays.
  void CacheAndPlayAudio(const AssetKey& assetKey);
  void Applaud(const Event<>& onComplete = {});
  void ShowControlButtons();
  void FinishCurrentContent();

 private:
  void PlayNextContent();
  void PlayLastAudio();
  void PlayComplete();

  const Ref<NarrativeHUD> _hud;
  Narrative::ContentEnumerator _contentEnum{{}};
  NarrativeStrategyProvider _strategies;
  ContentVariantStrategy* _currentStrategy = &_strategies.GetCurrentStrategy(nullptr);
  AssetKey _lastPlayedAudio;
};

}  // namespace Tandrel::Lessons
