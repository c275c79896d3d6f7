#pragma once

#include "app-frame/scenery/Puffin.h"
#include "engine/drawing/Particles.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/framework/MinigameModule.h"

namespace Tandrel::LumaglyphBuilder {

/// The puffin's boat. The word is painted on its hull, and the friends of its sounds sit above.
class WordBoat : public MinigameModule {
 public:
  static constexpr float waterline = -2.5f, secondsToSail = 1.1f;

  WordBoat();

  Ref<Puffin> puffin;

  /// Of the word on the hull, and of the planks that come off it.
  static TextStyle LetterStyle();
  /// The plank that carries these letters; tall ones reach the very top of their place.
  static Rect PlankOf(const LumaglyphGrapheme& letters);

  Lumaglyph& word() const { return *_word; }
  /// Comes into view with a new word, whose `gpcs()` stand at once.
  void SailIn(GPCText word);
  void SailOff();
  /// The friend of that sound hops.
  void PointOut(int index);
  void Sparkle(Vec3 position);

 private:
  void Sail(float from, float to, EaseType ease);

  Ref<SceneObject> _hull;
  Ref<Lumaglyph> _word;
  Ref<Particles> _sparkle, _confetti;
};

}  // namespace Tandrel::LumaglyphBuilder
