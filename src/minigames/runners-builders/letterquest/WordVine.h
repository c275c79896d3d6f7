#pragma once

#include "engine/ui/Panel.h"
#include "literacy/phonics/GPCText.h"

namespace Tandrel::LetterQuest {

/// The pieces of the word that have been found hang on a vine, each under its sound's friend. It stands at
/// the top of a canvas.
class WordVine : public Component {
 public:
  /// Hangs up so many empty pages, in place of what was there.
  void Prepare(int length);
  void Show(int index, const GPC& piece);
  void PointOut(int index);

 private:
  Ref<SceneObject> _row;
  std::vector<Ref<Panel>> _pages;
};

}  // namespace Tandrel::LetterQuest
