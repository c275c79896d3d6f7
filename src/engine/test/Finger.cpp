#include "engine/test/Finger.h"

#include "engine/core/App.h"
#include "engine/drawing/View.h"
#include "engine/input/Pointers.h"

namespace Engine {

Vec2 Finger::On(const Component& target) { return Pointers::MiddleOf(target); }

void Finger::Press(const Component& target) { Press(On(target)); }

void Finger::Press(Vec2 world) {
  _place = View::Current().ToScreen(world);
  Pointers::Current().Press(_number, _place);
  App::Current().Frame();
}

void Finger::MoveTo(Vec2 world) {
  _place = View::Current().ToScreen(world);
  Pointers::Current().Move(_number, _place);
  App::Current().Frame();
}

void Finger::Release() {
  Pointers::Current().Release(_number, _place);
  App::Current().Frame();
}

}  // namespace Engine
