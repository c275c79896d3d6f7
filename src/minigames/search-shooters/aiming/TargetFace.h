#pragma once

#include "engine/core/Component.h"
#include "minigame/models/rounds/GameElement.h"

namespace Zelmor {
class Lumaglyph;
}

namespace Tandrel::Aiming {

/// What is printed on a target: its element's picture, or else its letter, or its word with the cues.
class TargetFace : public Component {
 public:
  /// What it shows is made to fit into that room, and lies in front of any paint.
  explicit TargetFace(Vec2 room) : _room(room) {}

  /// Prints the element, and answers the width of the print.
  float Show(const GameElementRef& element);

  /// For a target that gets paint, on which a silent letter's pale colour would be lost.
  void DarkenSilentLetters();

 private:
  void ShowPicture();
  void ShowText();

  const Vec2 _room;
  GameElementRef _element;
  Ref<SceneObject> _shown;
  Ref<Lumaglyph> _text;
  float _width = 0;
};

}  // namespace Tandrel::Aiming
