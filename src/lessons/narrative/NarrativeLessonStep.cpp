#include "lessons/narrative/NarrativeLessonStep.h"

#include "app-frame/audio/AudioChannel.h"
#include "lessons/narrative/NarrativeHUD.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/steps/LoadableAudioDirectory.h"

namespace Tandrel::Lessons {

static const AssetOf<RuntimeVOXAudioEvent> narration("Narration");
/// The applause is a voice and not an effect, so that it completes even when effects are switched off.
static const AssetOf<VOXAudioEvent> applause("Applause", [](auto& voice) {
  voice.clips = FindEffect("applause")->clips;
});

NarrativeLessonStep::NarrativeLessonStep(Ref<NarrativeHUD> hud) : _hud(hud) {
  hud->next->onClicked += {this, [this] { _currentStrategy->Next(*this); }};
  hud->optional->onClicked += {this, [this] { _currentStrategy->Optional(*this); }};
  hud->replay->onClicked += {this, &NarrativeLessonStep::PlayLastAudio};
}

void NarrativeLessonStep::SetLessonStepData(const TandrelDatabase::LessonStep& lessonStepData) {
  const auto* story = lessonStepData.As<TandrelDatabase::NarrativeLessonStep>();
  if (!story) throw ArgumentError("The step is no story", "lessonStepData");
  _contentEnum = Narrative::ContentEnumerator(story->contents);
  onStartNarration(story->selection);
  if (hasNextLine()) {
    PlayNextContent();
  } else {
    ShowControlButtons();
  }
}

void NarrativeLessonStep::PlayNextContent() {
  _contentEnum.MoveNext();
  _currentStrategy = &_strategies.GetCurrentStrategy(&line());
  _currentStrategy->Play(*this);
}

void NarrativeLessonStep::FinishCurrentContent() {
  if (hasNextLine()) return PlayNextContent();
  _hud->Hide(false);
  EndLessonStep();
}

void NarrativeLessonStep::CacheAndPlayAudio(const AssetKey& assetKey) {
  _lastPlayedAudio = assetKey;
  PlayLastAudio();
}

// A line whose recording is missing counts as said, or the buttons would never come.
void NarrativeLessonStep::PlayLastAudio() {
  narration->Stop();
  const Ref<AudioClip> clip = lessonAudioDirectory->Find(_lastPlayedAudio);
  if (!clip) return PlayComplete();
  _hud->Hide(_contentEnum.isFirst());
  onPlayStart(_lastPlayedAudio, line().voice);
  AudioChannel::Play(narration, clip, {this, &NarrativeLessonStep::PlayComplete}, int(line().voice));
}

void NarrativeLessonStep::PlayComplete() {
  onPlayFinish();
  _currentStrategy->OnPlayFinish(*this);
}

void NarrativeLessonStep::Applaud(const Event<>& onComplete) {
  if (hasNextLine()) _hud->Hide(false);
  onApplause();
  AudioChannel::Play(applause, onComplete);
}

void NarrativeLessonStep::ShowControlButtons() { _hud->Show(_currentStrategy->OffersOptional(*this)); }

}  // namespace Tandrel::Lessons
