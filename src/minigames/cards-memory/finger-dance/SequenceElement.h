#pragma once

#include "engine/drawing/Sprite.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Label.h"
#include "minigame/models/rounds/GameElement.h"

namespace Tandrel::FingerDance {

/// A paper lantern with a sign and a sound of its own. While the sequence is played it is dim, and shines
/// only on its turn; while it may be touched it glows softly.
class SequenceElement : public Component, public IPointerHandler {
 public:
  static constexpr int colorCount = 6;
  /// The index chooses the lantern's colour and note.
  explicit SequenceElement(int index);

  Event<int> onClicked;  ///< Passes the lantern's index, as soon as a finger comes down on it.

  /// Shows the element's picture, or else its text. If the element has no recording, the lantern's sound is
  /// its note.
  void SetGameElement(const GameElement& element);
  /// Shows a star, and makes the lantern's note its sound.
  void SetAbstract();
  const Ref<AudioClip>& GetAudio() const { return _audioClip; }
  /// How long the lantern shines: as long as its sound, but at least long enough to be seen.
  float glowDuration() const;
  Vec3 middle() const { return _paper->object().position(); }

  /// Makes the lantern shine, or wobble if `isCorrectAnswer` is false. The caller plays the sound.
  void Play(bool isCorrectAnswer);
  void Stop();
  bool isGlowing() const;

  bool isInteractable() const { return _isInteractable; }
  void SetInteractable(bool value) { _isInteractable = value; }

 private:
  void OnPointerDown(Pointer&) override;
  void OnFrame() override;
  void ShowOnly(const Ref<Visual>& sign);
  Ref<AudioClip> note() const;

  const int _index;
  const float _phase;
  Ref<Sprite> _halo, _paper, _flame, _core, _star, _image;
  Ref<Label> _letterText;
  Ref<AudioClip> _audioClip;
  Color _imageColor = white;
  TweenId _glowing = 0;
  bool _isInteractable = false;
  float _light = 0, _wakefulness = 0, _wobble = 0;
};

}  // namespace Tandrel::FingerDance
