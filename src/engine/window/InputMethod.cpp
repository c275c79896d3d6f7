#include "engine/window/InputMethod.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <utility>

#include "engine/core/Component.h"
#include "engine/data/Text.h"
#include "engine/drawing/View.h"
#include "engine/input/Keyboard.h"

namespace Engine {

/// In milliseconds: how long to wait for a word, and how much longer once its draft has been taken back.
constexpr Uint32 longestWait = 1000, waitWithoutDraft = 100;
/// The keys that end a draft and type nothing themselves.
constexpr SDL_Keycode silentKeys[] = {SDLK_TAB,       SDLK_RETURN, SDLK_KP_ENTER, SDLK_ESCAPE,
                                      SDLK_BACKSPACE, SDLK_DELETE, SDLK_LEFT,     SDLK_RIGHT,
                                      SDLK_UP,        SDLK_DOWN,   SDLK_HOME,     SDLK_END};

InputMethod::InputMethod() {
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // or a long draft comes in pieces
}

static bool EndsDraft(const SDL_Event& event) {
  switch (event.type) {
    case SDL_KEYDOWN: {
      const SDL_Scancode key = event.key.keysym.scancode;
      return key != SDL_SCANCODE_CAPSLOCK && (key < SDL_SCANCODE_LCTRL || key > SDL_SCANCODE_RGUI);
    }
    case SDL_MOUSEBUTTONDOWN:
    case SDL_FINGERDOWN: return true;
    case SDL_WINDOWEVENT: return event.window.event == SDL_WINDOWEVENT_FOCUS_LOST;
    default: return false;
  }
}

static bool IsTextNext() {
  SDL_Event next;
  return SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) == 1 &&
         next.type == SDL_TEXTINPUT;
}

/// Its list of candidates stands below the field.
static void PlaceCandidates() {
  const Ref<Component> field = As<Component>(Keyboard::Current().focused());
  SDL_Window* window = SDL_GetKeyboardFocus();
  if (!field || !window) return;
  int width, height;
  SDL_GetWindowSize(window, &width, &height);
  const View view = View::Current();
  const float scale = float(height) / view.pixels.y;
  const auto place = [&](Vec2 corner) {
    return view.ToScreen(field->object().ToWorld() * Vec3(corner)) * scale;
  };
  const Vec2 min = place(field->object().bounds.min), max = place(field->object().bounds.max);
  const SDL_Rect area{int(min.x), height - int(max.y), int(max.x - min.x), int(max.y - min.y)};
  SDL_SetTextInputRect(&area);
}

void InputMethod::FollowFocus() {
  Keyboard& keyboard = Keyboard::Current();
  if (keyboard.hasLeftDraft() && !_isAwaited) {
    if (_draft.empty()) {
      keyboard.ForgetDraft();
    } else {
      Await();
    }
  }
  const bool isTyping = bool(keyboard.focused());
  if (_isAwaited || isTyping == SDL_IsTextInputActive()) return;
  if (isTyping) {
    SDL_StartTextInput();
  } else {
    SDL_StopTextInput();
  }
}

bool InputMethod::Next(SDL_Event& event) {
  while (TakeNext(event)) {
    if (event.type == SDL_TEXTEDITING) {
      TakeDraft(event.edit.text);
    } else if (event.type == SDL_TEXTEDITING_EXT) {
      TakeDraft(event.editExt.text);
      SDL_free(event.editExt.text);
    } else if (event.type == SDL_TEXTINPUT && !IsOfWaitingKey(event)) {
      TakeText(event);
      if (!std::exchange(_isAwaited, false)) continue;
      while (IsTextNext() && SDL_PollEvent(&event)) TakeText(event);  // a long word comes in pieces
      return false;  // what has waited for it reaches the scene one frame later
    } else {
      if (!_isAwaited && !_draft.empty() && EndsDraft(event)) Await();
      if (!_isAwaited) {
        ShowDraft();
        return true;
      }
      _waiting.push_back(event);
    }
  }
  ShowDraft();
  if (_isAwaited) AskForWord();
  return false;
}

bool InputMethod::TakeNext(SDL_Event& event) {
  if (_isAwaited || _waiting.empty()) return SDL_PollEvent(&event);
  event = _waiting.front();
  _waiting.pop_front();
  return true;
}

void InputMethod::TakeDraft(std::string draft) {
  if (!_isAwaited || !draft.empty()) {
    _draft = std::move(draft);
  } else {
    _end = std::min(_end, SDL_GetTicks() + waitWithoutDraft);
  }
}

void InputMethod::TakeText(const SDL_Event& event) {
  Keyboard::Current().Type(event.text.text);
  _draft.clear();
  _shown.clear();
}

// Some input methods take each draft back before they send the next.
void InputMethod::ShowDraft() {
  if (_draft == _shown) return;
  Keyboard::Current().Draft(_shown = _draft);
  PlaceCandidates();
}

void InputMethod::Await() {
  _isAwaited = true;
  _isAsked = false;
  _end = SDL_GetTicks() + longestWait;
}

void InputMethod::AskForWord() {
  if (!std::exchange(_isAsked, true)) {
    SDL_StopTextInput();  // drops text that has come but isn't taken yet, so this waits until all is
    SDL_StartTextInput();
  }
  if (!SDL_TICKS_PASSED(SDL_GetTicks(), _end)) return;
  _isAwaited = false;
  Keyboard::Current().Type(std::exchange(_draft, {}));
  _shown.clear();
}

bool InputMethod::IsOfWaitingKey(const SDL_Event& text) const {
  return _isAwaited && !_waiting.empty() && _waiting.back().type == SDL_KEYDOWN &&
         std::ranges::find(silentKeys, _waiting.back().key.keysym.sym) == std::end(silentKeys) &&
         text.text.text != _draft && CodePoints(text.text.text).size() == 1;
}

}  // namespace Engine
