#include "teamplay/prototype/DOvaPlayerBehaviour.h"

#include "engine/core/App.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Physics3D.h"

namespace Tandrel::Multiplayer::DOva {

static float Axis(Key less, Key more) {
  return Keyboard::Current().isHeld(more) - Keyboard::Current().isHeld(less);
}

Event<DOvaPlayerBehaviour&>& DOvaPlayerBehaviour::onCreate() {
  return RunState<Event<DOvaPlayerBehaviour&>>();
}

void DOvaPlayerBehaviour::DestroySelectedObject(int id) {
  roomService().RaiseEvent(destroyEventCode, ToWire(id));
}

void DOvaPlayerBehaviour::OnCreate() {
  color.emplace(*_view, "color");
  color->AddOnUpdateListener({this, [this](Vec3 value) { sail->color = {value.x, value.y, value.z, 1}; }});
  selectedObjectId.emplace(*_view, "selectedObjectId");
  _position.emplace(*_view, "position");
  onCreate()(*this);
}

void DOvaPlayerBehaviour::OnFirstFrame() {
  if (_view->isMine()) {
    color->value({Random::Value(), Random::Value(), Random::Value()});
    StartRoutine(TellPosition());
  } else {
    camera->SetActive(false);
    const Vec3 known = color->value();
    sail->color = {known.x, known.y, known.z, 1};
  }
}

void DOvaPlayerBehaviour::OnFrame() {
  if (!_view->isMine()) return;
  _moveDirection = {Axis(Key::Left, Key::Right), 0, Axis(Key::Down, Key::Up)};
  Point();
}

void DOvaPlayerBehaviour::Point() {
  const Pointer& mouse = Pointers::Current().primary();
  const auto hits = Physics3D::SphereCastAll(Ray::Through(mouse.position), 0, 9999);
  const Ref<DOvaObject> pointed = hits.empty() ? nullptr : hits.front().collider->Get<DOvaObject>();
  if (!pointed) return;
  if (mouse.wentDown()) {
    selectedObjectId->value(pointed->id);
    Log::Info("Selected at: " + pointed->object().name());
  }
  if (Keyboard::Current().wentDown(Key('e'))) DestroySelectedObject(pointed->id);
}

void DOvaPlayerBehaviour::OnPhysicsStep() {
  const Vec3 here = object().position();
  if (_view->isMine()) return object().position(here + _moveDirection * speed * Time::fixedDelta);
  constexpr float shareOfTheWay = .2f;
  if (_position->isExisting()) object().position(Blend(here, _position->value(), shareOfTheWay));
}

Routine DOvaPlayerBehaviour::TellPosition() {
  for (std::optional<Vec3> told;; co_await Seconds(.1)) {
    if (told != object().position()) _position->value(*(told = object().position()));
  }
}

}  // namespace Tandrel::Multiplayer::DOva
