#pragma once

#include <memory>
#include <string>

namespace Engine {

class Painter;

/// What a person sees and touches: the app's window, or without a display a picture of it.
class Window {
 public:
  enum class Kind { Shown, Hidden };

  explicit Window(const std::string& title, Kind kind = Kind::Shown, int width = 1280, int height = 720);
  ~Window();

  /// Tells in a window of its own why the app can't open, since an icon has no terminal that would show it.
  static void ShowError(const std::string& title, const std::string& error);
  /// Frames a second that `Run` keeps to at most; 60 until it is set.
  static void SetTargetFrameRate(int rate);
  /// Runs the app until it ends.
  void Run();
  /// Draws the app as it stands; answers no when it looks as it did.
  bool Draw();
  /// Draws even when nothing has changed, and waits until the picture is there; for measurements.
  void DrawAnew();
  void SavePicture(const std::string& path);

 private:
  void TakeEvents();
  void TakeWindowEvent(int kind);
  void Pause(bool value);
  void Resize();

  struct Handles;
  std::unique_ptr<Handles> _handles;
  std::unique_ptr<Painter> _painter;
  bool _isPaused = false;
};

}  // namespace Engine
