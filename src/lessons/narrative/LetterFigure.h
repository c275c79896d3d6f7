#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "literacy/phonics/GraphemePhonemeCorrespondence.h"

namespace Tandrel::Lessons {

/// A spelling that has come alive: the reading font's letters with faces, in the colour of their sound's
/// friend, who rides on them or stands by. It stands on its object's place, on a canvas.
class LetterFigure : public Component {
 public:
  /// Small letters; anything else between them is a gap, as in "a-e".
  void Show(const GPC& spelling);

  /// Until it rests; the sound leaves its mouth in print.
  void Talk();
  void Rest();
  void Hop();

 private:
  /// Both answer what they cover of the line.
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
