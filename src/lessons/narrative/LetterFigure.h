#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "literacy/phonics/GraphemePhonemeCorrespondence.h"

namespace Tandrel::Lessons {

/// A spelling as figures: the reading font's letters with faces, in the colour of the sound's character,
/// which rides on them or stands beside them. It stands at its object's place, on a canvas.
class LetterFigure : public Component {
 public:
  /// The grapheme is in lower case; any other sign between its letters makes a gap, as in "a-e".
  void Show(const GPC& spelling);

  /// The mouth moves until `Rest`, and the spelling floats out of it in print.
  void Talk();
  void Rest();
  void Hop();

 private:
  /// Both return the area that the new part covers.
  Rect AddLetter(char letter, float left);
  Rect AddGap(float left);
  void Seat(PhonemeKey sound, Vec2 place);
  void Print(float delay);

  std::string _grapheme;
  Color _color;
  Vec2 _mouth;
  Ref<SceneObject> _body, _line;
  std::vector<Ref<SkeletonAnimation>> _talkers;
};

}  // namespace Tandrel::Lessons
