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
  /// The buttons stop taking taps at once, also while they fade.
  void Hide(bool immediately);

 private:
  using JuiceUIScreen::Hide;
  using JuiceUIScreen::Show;
};

}  // namespace Tandrel::Lessons
