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

/// Takes over the log and shows it on the screen, for devices without another way to read it.
class ScreenConsole : public Component {
 public:
  explicit ScreenConsole(int maxLogCount = 100, float windowWidth = 800);

  /// Makes a console that stays through every change of scene.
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
  std::vector<Message> _news;  // shown in OnLateFrame, since any code may log at any moment
  LogHandler _defaultLogHandler;
  float _deltaTime = 0;
  bool _isMinimized = false;
  Ref<Column> _window;
  Ref<Label> _speed;
  Ref<ScrollView> _log;
  Ref<Button> _button;
};

/// Opens a ScreenConsole at its creation if `activateConsole` is set.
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
