#include "engine/input/Pointers.h"

#include "engine/core/App.h"
#include "engine/drawing/DrawTree.h"
#include "engine/ui/TextField.h"

namespace Engine {

Pointers& Pointers::Current() { return RunState<Pointers>(); }

static Ref<Button> ButtonAt(Vec2 world) {
  const Ref<Visual> visual = TopmostAt(world);
  return visual ? visual->GetAbove<Button>() : nullptr;
}

void Pointers::Press(Vec2 world) {
  _pressed = ButtonAt(world);
  if (_pressed) _pressed->pressed(true);
}

void Pointers::Release(Vec2 world) {
  const Ref<Button> button = std::exchange(_pressed, {});
  if (!button) return;
  button->pressed(false);
  if (ButtonAt(world) == button) button->Click();
}

void Pointers::Focus(TextField* field) {
  if (_focused) _focused->focused(false);
  _focused = field;
  if (_focused) _focused->focused(true);
}

void Pointers::Type(const std::string& text) {
  if (_focused) _focused->text(_focused->text() + text);
}

void Pointers::Erase() {
  if (!_focused) return;
  std::string text = _focused->text();
  while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
  if (!text.empty()) text.pop_back();
  _focused->text(text);
}

void Pointers::Tap(const Component& target) {
  const Vec3 middle = target.object().ToWorld() * Vec3(target.object().bounds.Centre());
  Current().Press(middle.xy());
  App::Current().Frame();
  Current().Release(middle.xy());
  App::Current().Frame();
}

}  // namespace Engine
