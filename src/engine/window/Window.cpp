#include "engine/window/Window.h"

#include <SDL2/SDL.h>

#include "engine/core/App.h"
#include "engine/core/BootClock.h"
#include "engine/data/Text.h"
#include "engine/device/Settings.h"
#include "engine/drawing/DrawTree.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Strides.h"
#include "engine/drawing/View.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Layout.h"
#include "engine/window/InputMethod.h"

namespace Engine {

struct Window::Handles {
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  Kind kind;
  int width, height;
  InputMethod inputMethod = {};
};

/// The middle of the screen, as far as the window fits, or the quarter that the setting "window-quarter"
/// names. On a large screen the window grows, but no more than a computer without a graphics chip can draw.
static SDL_Rect PlaceOnScreen(int width, int height) {
  constexpr int titleBar = 40;
  const int quarter = ParseNumber<int>(Settings::Get("window-quarter")).value_or(0) - 1;
  SDL_Rect screen{};
  if (SDL_GetDisplayUsableBounds(0, &screen))
    return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height};
  if (quarter < 0 || quarter > 3) {
    const float growth = std::clamp(std::min(screen.w / 1920.f, screen.h / 1080.f), 1.f, 1.5f);
    width = std::min(int(width * growth), screen.w);
    height = std::min(int(height * growth), screen.h - titleBar);
    return {screen.x + (screen.w - width) / 2, screen.y + (screen.h - titleBar - height) / 2, width, height};
  }
  // Windows side by side take turns with the mouse, so the click that brings the focus counts too.
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  return {screen.x + quarter % 2 * screen.w / 2, screen.y + quarter / 2 * screen.h / 2, screen.w / 2,
          screen.h / 2 - titleBar};
}

/// Says what a person can act on. SDL's own reason is one such as "GLXBadFBConfig".
static InvalidOperationError GraphicsError() {
  return InvalidOperationError("This computer can't draw with OpenGL ES 3, which the app needs.\n" +
                               std::string(SDL_GetError()));
}

Window::Window(const std::string& title, Kind kind, int width, int height)
    : _handles(new Handles{.kind = kind, .width = width, .height = height}) {
  const bool isHidden = kind == Kind::Hidden;
  if (isHidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
  SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
  if (SDL_Init(SDL_INIT_VIDEO)) throw InvalidOperationError(SDL_GetError());
  const bool isUnseen = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
  if (!isHidden && isUnseen && !SDL_getenv("SDL_VIDEODRIVER")) {
    throw InvalidOperationError("There is no display to open a window on");
  }
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
  const Uint32 flags =
      SDL_WINDOW_OPENGL | (isHidden ? SDL_WINDOW_HIDDEN : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  const SDL_Rect place = isHidden ? SDL_Rect{0, 0, 64, 64} : PlaceOnScreen(width, height);
  _handles->window = SDL_CreateWindow(title.c_str(), place.x, place.y, place.w, place.h, flags);
  if (!_handles->window) throw GraphicsError();
  _handles->context = SDL_GL_CreateContext(_handles->window);
  if (!_handles->context) throw GraphicsError();
  Graphics graphics = Graphics::AskDriver();
  graphics.windowCount = RunState<Graphics>().windowCount + 1;
  RunState<Graphics>() = graphics;
  Keyboard::Current().isOnScreen = SDL_HasScreenKeyboardSupport();
  _painter = std::make_unique<Painter>(!isHidden);
  Resize();
}

Window::~Window() {
  _painter.reset();
  SDL_GL_DeleteContext(_handles->context);
  SDL_DestroyWindow(_handles->window);
  SDL_Quit();
}

void Window::ShowError(const std::string& title, const std::string& error) {
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), error.c_str(), nullptr);
}

void Window::Resize() {
  int width = _handles->width, height = _handles->height;
  if (_handles->kind == Kind::Shown) SDL_GL_GetDrawableSize(_handles->window, &width, &height);
  View::Resize({float(width), float(height)});
  _painter->Resize(width, height);
}

/// A number for the mouse that no finger has.
constexpr int64_t mouse = -1;

static_assert(int(Key::Up) == SDLK_UP && int(Key::KeypadEnter) == SDLK_KP_ENTER &&
              int(Key::Control) == SDLK_LCTRL && int(Key::RightControl) == SDLK_RCTRL &&
              int(Key::Back) == SDLK_AC_BACK);

static void Paste() {
  const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
  if (text) Keyboard::Current().Type(text.get());
}

void Window::TakeEvents() {
  int width = 1, height = 1;
  SDL_GetWindowSize(_handles->window, &width, &height);
  Pointers& pointers = Pointers::Current();
  Keyboard& keyboard = Keyboard::Current();
  auto screen = [&](float x, float y) { return Vec2{x, 1 - y} * View::Current().pixels; };
  auto underMouse = [&](int x, int y) { return screen(float(x) / width, float(y) / height); };
  _handles->inputMethod.FollowFocus();
  for (SDL_Event event; _handles->inputMethod.Next(event);) {
    const SDL_TouchFingerEvent& finger = event.tfinger;
    switch (event.type) {
      case SDL_QUIT: App::Current().Quit(); break;
      case SDL_WINDOWEVENT: TakeWindowEvent(event.window.event); break;
      case SDL_APP_WILLENTERBACKGROUND: Pause(true); break;
      case SDL_APP_DIDENTERFOREGROUND: Pause(false); break;
      case SDL_MOUSEBUTTONDOWN: pointers.Press(mouse, underMouse(event.button.x, event.button.y)); break;
      case SDL_MOUSEMOTION: pointers.Move(mouse, underMouse(event.motion.x, event.motion.y)); break;
      case SDL_MOUSEBUTTONUP: pointers.Release(mouse, underMouse(event.button.x, event.button.y)); break;
      case SDL_MOUSEWHEEL:
        pointers.Roll(underMouse(event.wheel.mouseX, event.wheel.mouseY), -event.wheel.y);
        break;
      case SDL_FINGERDOWN: pointers.Press(finger.fingerId, screen(finger.x, finger.y)); break;
      case SDL_FINGERMOTION: pointers.Move(finger.fingerId, screen(finger.x, finger.y)); break;
      case SDL_FINGERUP: pointers.Release(finger.fingerId, screen(finger.x, finger.y)); break;
      case SDL_KEYDOWN:
        keyboard.Press(Key(event.key.keysym.sym));
        if (event.key.keysym.sym == SDLK_v && event.key.keysym.mod & KMOD_CTRL) Paste();
        break;
      case SDL_KEYUP: keyboard.Release(Key(event.key.keysym.sym)); break;
    }
  }
}

void Window::TakeWindowEvent(int kind) {
  switch (kind) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: Resize(); break;
    case SDL_WINDOWEVENT_EXPOSED: _painter->Forget(); break;
    case SDL_WINDOWEVENT_MINIMIZED: Pause(true); break;
    case SDL_WINDOWEVENT_RESTORED: Pause(false); break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: App::Current().TellFocus(true); break;
    case SDL_WINDOWEVENT_FOCUS_LOST: App::Current().TellFocus(false); break;
  }
}

void Window::Pause(bool value) {
  if (std::exchange(_isPaused, value) != value) App::Current().TellPause(value);
}

namespace {
struct Pace {
  double frameSeconds = 1 / 60.;
};
}  // namespace

void Window::SetTargetFrameRate(int rate) { RunState<Pace>() = rate > 0 ? Pace{1. / rate} : Pace(); }

void Window::Run() {
  const double& frameSeconds = RunState<Pace>().frameSeconds;
  SDL_GL_SetSwapInterval(1);
  double before = BootClock::now();
  while (!App::Current().isQuitting()) {
    TakeEvents();
    if (_isPaused) {
      SDL_WaitEventTimeout(nullptr, 500);  // a signal to quit wakes nobody
      before = BootClock::now();
      continue;
    }
    const double start = BootClock::now();
    if (start - before > 10) {  // the computer has slept
      Pause(true);
      Pause(false);
    }
    App::Current().Frame(std::min(float(start - before), .1f), [this] {
      if (Draw()) SDL_GL_SwapWindow(_handles->window);
    });
    before = start;
    // Waiting for the screen sets the pace, except when nothing was drawn or the screen is faster than the
    // target rate.
    const double left = start + frameSeconds - BootClock::now();
    if (left > .002) SDL_Delay(Uint32(left * 1000));
  }
}

bool Window::Draw() {
  LayOutCanvases();
  _painter->Begin(Strides::Current().view());
  DrawTree::Current().Draw(*_painter);
  return _painter->End();
}

void Window::DrawAnew() {
  _painter->Forget();
  Draw();
  Graphics::AwaitDriver();
}

void Window::SavePicture(const std::string& path) {
  Draw();
  _painter->SavePicture(path);
}

}  // namespace Engine
