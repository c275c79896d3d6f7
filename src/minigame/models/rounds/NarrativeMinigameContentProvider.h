#pragma once

#include "minigame/models/rounds/MinigameContentProvider.h"
#include "minigame/steps/LoadableAudioDirectory.h"
#include "minigame/steps/MinigameLessonStep.h"

namespace Tandrel {

/// Plays the rounds that a lesson's step writes out, of words, letters, sounds or the pieces of a word, each
/// spoken by the lesson's own recording. A decoy that sounds like another choice is left out.
class NarrativeMinigameContentProvider : public MinigameContentProviderBase {
 public:
  /// Searched in order for each recording.
  std::vector<Ref<LoadableAudioDirectory>> audioDirectories{narrativeMinigameAudioDirectory,
                                                            lessonAudioDirectory};

  /// Replaces all rounds with those of the set.
  void SetContentSet(const NarrativeMinigame::ContentSet& contentSet);
  /// A random sound with three others as decoys, without recordings.
  static NarrativeMinigame::Content<PhonemeKey> CreateRandomContent();

 private:
  void OnEnableModule() override;

  template <class Element>
  RoundElements CreateRound(const NarrativeMinigame::Content<Element>& content) const;
  RoundElements CreateRound(const NarrativeMinigame::GPCSequence& word) const;
  Ref<AudioClip> FindAudio(const AssetKey& key) const;

  Needs<Lessons::NarrativeMinigameLessonStep> _step{*this, Optional};
};

}  // namespace Tandrel
