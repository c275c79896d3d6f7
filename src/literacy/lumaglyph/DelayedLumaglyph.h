#pragma once

#include <map>

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Zelmor {

class Lumaglyph;
class LumaglyphWordExtractor;
class WordSelector;

/// Gives the learner time to read the bare word: the cues of the Lumaglyph on its object fade in only after
/// `delay`. Disabling this component shows the cues at once.
class DelayedLumaglyph : public Component {
 public:
  float delay = 3, duration = 4;  ///< In seconds.
  bool isPlayOnStart = true;

  Ref<Lumaglyph> lumaglyph() const;

  /// Hides the cues and begins the wait anew.
  void Play();
  /// Shows the cues at once.
  void Stop();
  void Pause();
  void Resume();
  void SetPhonemesAlpha(float value);

 private:
  void OnFirstFrame() override;
  void OnDisabled() override { Show(); }
  void Show();

  TweenId _fade = 0;
};

/// Delays the cues of a longer text word by word: a touch on a word starts that word's fade, once. The scene
/// hides the cues beforehand with `phonemeContainerAlpha(0)`. Attach this component after the Lumaglyph.
class DelayedLumaglyphParagraph : public Component {
 public:
  DelayedLumaglyphParagraph();

  float delay = 3, duration = 4;  ///< In seconds.

  void Play(int index);
  /// Shows all cues at once.
  void Stop();
  void Pause();
  void Resume();

 private:
  struct Fade {
    TweenId tween;
    std::optional<float> alpha;  // nothing until the delay is over
  };

  void OnEnabled() override;
  void FindWords();
  void ShowFades();

  Ref<Lumaglyph> _lumaglyph;
  Ref<LumaglyphWordExtractor> _words;
  Ref<WordSelector> _wordSelector;
  std::map<size_t, Fade> _fades;  // by the word's index
};

}  // namespace Zelmor
