#pragma once

#include "backend/test/BackEndTest.h"
#include "engine/input/Keyboard.h"
#include "engine/test/Finger.h"
#include "engine/ui/Label.h"
#include "engine/web/Web.h"

namespace TandrelBackend {

/// Uses the app's screens as a grown-up would, with a real server behind them.
class ScreensTest : public BackEndTest {
 protected:
  /// Lets time pass, in which every request gets its answer.
  void Wait(float seconds = .6f) {
    for (float passed = 0; passed < seconds; passed += .2f) {
      for (int frame = 0; frame < 12; ++frame) {
        Web::ReceiveAll();
        app.Frame();
      }
      TestBackEnd::Settle();
    }
  }
  void Open(const std::string& scene) {
    Play(scene);
    Wait();
  }
  void Tap(const std::string& look) {
    Finger::Tap(*Finger::Find(look));
    Wait();
  }
  void Type(const std::string& field, const std::string& text) {
    Tap(field);
    Keyboard::Current().Type(text);
    Run(.1f);
  }
  void Choose(const std::string& dropdown, const std::string& option) {
    Tap(dropdown);
    Tap(option);
  }

  std::string scene() const { return app.scenes.active()->name(); }
  /// Whether these words stand anywhere on the screen.
  static bool Shows(const std::string& words) {
    return std::ranges::any_of(FindAll<Label>(), [&](const Ref<Label>& label) {
      return label->isActiveAndEnabled() && label->text().find(words) != std::string::npos;
    });
  }
};

}  // namespace TandrelBackend
