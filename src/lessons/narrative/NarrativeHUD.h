#pragma once

#include "app-frame/juice/JuiceUIScreen.h"
#include "engine/ui/Button.h"

namespace Tandrel::Lessons {

/// The buttons that come between the lines of a story.
class NarrativeHUD : public JuiceUIScreen {
 public:
  NarrativeHUD();

  Ref<Button> next, replay, optional;

  void Show(bool offersOptional);
  /// From this call on no button answers.
  void Hide(bool immediately);

 private:
  using JuiceUIScreen::Hide;
  using JuiceUIScreen::Show;
};

}  // namespace Tandrel::Lessons
