#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Engine {
class Button;
class Column;
class Label;
class ScrollView;
}  // namespace Engine

namespace Zelmor {

/// Shows the log on the screen instead of where it went before, for devices without another way to see it.
class ScreenConsole : public Component {
 public:
  explicit ScreenConsole(int maxLogCount = 100, float windowWidth = 800);

  /// One that stays through every scene.
  static Ref<ScreenConsole> Create(int maxLogCount = 100, float windowWidth = 800);

 private:
  struct Message {
    LogKind kind;
    std::string text;
  };

  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateFrame() override;
  void Minimize(bool value);
  void Show(const Message& message);

  const int _maxLogCount;
  const float _windowWidth;
  std::vector<Message> _news;  // shown in the next frame, since anything may log at any moment
  LogHandler _defaultLogHandler;
  float _deltaTime = 0;
  bool _isMinimized = false;
  Ref<Column> _window;
  Ref<Label> _speed;
  Ref<ScrollView> _log;
  Ref<Button> _button;
};

/// Opens the console with the app while developers want it.
class ScreenConsoleActivator : public Component {
 public:
  bool activateConsole = false;
  int consoleLineCount = 100;
  float windowWidth = 800;

 private:
  void OnCreate() override {
    if (activateConsole) ScreenConsole::Create(consoleLineCount, windowWidth);
  }
};

}  // namespace Zelmor
