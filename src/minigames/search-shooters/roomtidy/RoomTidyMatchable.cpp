#include "minigames/search-shooters/roomtidy/RoomTidyMatchable.h"

#include "engine/core/App.h"
#include "engine/core/Random.h"
#include "engine/drawing/DrawnArea.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"
#include "foundation/movement/Gestures.h"
#include "minigames/search-shooters/roomtidy/RoomTidyBox.h"

namespace Tandrel::RoomTidy {

static constexpr float cardSize = 1.85f, thingSize = 1.35f;
/// Where a thing may be left lying: on every screen, and clear of the bar.
static constexpr Rect withinReach{{-9, -4.8f}, {9, 3.6f}};

RoomTidyMatchableJuice::RoomTidyMatchableJuice()
    : _group(Attach<SortingGroup>()), _shadow(At({0, -.92f}).Add<Sprite>("soft-shadow", .34f)) {
  _shadow->object().localScale({.62f, 1, 1});
  SetLifted(true);
}

void RoomTidyMatchableJuice::Spawn() { object().localScale(.5f); }

void RoomTidyMatchableJuice::Grab() {
  SetLifted(true);
  object().localScale(1.3f);
}

void RoomTidyMatchableJuice::Drop() {
  SetLifted(false);
  object().localScale(1);
}

void RoomTidyMatchableJuice::Move(Vec3 position, std::function<void()> onComplete) {
  Play(position, 1, 1.2f, .6f, std::move(onComplete));
}

void RoomTidyMatchableJuice::Despawn(Vec3 position, std::function<void()> onComplete) {
  Play(position, .1f, .5f, .35f, std::move(onComplete));
}

void RoomTidyMatchableJuice::Play(Vec3 to, float scale, float arc, float seconds,
                                  std::function<void()> onComplete) {
  const auto step = [=, this, from = object().position(), before = object().localScale().x](float t) {
    object().position(Gestures::Arc(from, to, arc, t));
    object().localScale(Blend(before, scale, t));
  };
  App::Current().tweens.Cancel(_movement);
  _movement = Animate({.seconds = seconds,
                       .ease = EaseType::EaseInOutQuad,
                       .step = step,
                       .onComplete = std::move(onComplete)});
}

void RoomTidyMatchableJuice::SetLifted(bool value) {
  _group->order = value ? 40 : 25;
  _shadow->SetActive(!value);
}

RoomTidyMatchable::RoomTidyMatchable()
    : _matchableJuice(Attach<RoomTidyMatchableJuice>()),
      _draggable(Attach<Draggable>()),
      _collider(Attach<BoxCollider>(Vec2{1, 1})) {
  _collider->isTrigger = true;
  // On its round card a thing can't be taken for part of the room.
  const auto card = Add<Panel>(Theme::page);
  card->surface.radius = cardSize / 2 * canvasUnitsPerFieldUnit;
  card->size({cardSize, cardSize});
  const auto tilted = Add("Tilted");
  tilted->localAngles({0, 0, Random::Range(-18.f, 18.f)});
  _picture = tilted->Add<Sprite>("soft-shadow", thingSize);
}

void RoomTidyMatchable::OnEnabled() {
  GameTarget::OnEnabled();
  Listen(_draggable->onCaptureDrag, [this] { Grab(); });
  Listen(_draggable->onDragging, [this] { OnDragging(); });
  Listen(_draggable->onReleaseDrag, [this] { OnReleaseDrag(); });
  SetFlying(true);
  _matchableJuice->Spawn();
}

void RoomTidyMatchable::Refresh() {
  if (!gameElement() || !gameElement()->image) return;
  _picture->picture(gameElement()->image);
  _picture->color = gameElement()->imageColor;
  const float scale = std::min(1.f, thingSize / _picture->size().x);
  _picture->object().localScale(scale);
  _picture->object().localPosition(-(DrawnOffset(*gameElement()->image) * _picture->size() * scale));
}

void RoomTidyMatchable::MoveTo(Vec3 position) {
  _originalPosition = position;
  _matchableJuice->Move(position, [this] {
    _matchableJuice->Drop();
    SetFlying(false);
  });
}

void RoomTidyMatchable::SetInteractable(bool value) {
  if (!value) LetGo();
  _isWanted = value;
  SetFlying(_isFlying);
}

void RoomTidyMatchable::SetFlying(bool value) {
  _isFlying = value;
  _draggable->enabled(_isWanted && !_isFlying);
  _collider->enabled(_isWanted && !_isFlying);
}

void RoomTidyMatchable::LetGo() {
  if (isHeld()) ReturnToOriginalPosition();
}

void RoomTidyMatchable::Grab() {
  _hasTriggered = _isPassing = false;
  _lastPosition = object().position();
  _heading = {};
  _matchableJuice->Grab();
  onGrab(this);
}

void RoomTidyMatchable::Drop() {
  _matchableJuice->Drop();
  SetFlying(false);
  onDrop(this);
}

void RoomTidyMatchable::OnDragging() {
  const Vec2 moved = (object().position() - _lastPosition).xy();
  if (Length(moved) < .3f) return;  // a trembling finger has no heading
  _heading = moved;
  _lastPosition = object().position();
}

void RoomTidyMatchable::OnTriggerEnter(Collider& other) {
  const Ref<RoomTidyBox> box = other.Get<RoomTidyBox>();
  if (!box || !isHeld() || _hasTriggered) return;
  _isPassing = std::abs(_heading.x) > 2 * std::abs(_heading.y);
  CheckBox(*box);
}

void RoomTidyMatchable::OnReleaseDrag() {
  if (_hasTriggered) return;
  const Vec3 place = object().position();
  const auto distance = [&](const Ref<RoomTidyDropBox>& area) {
    return Length(area->object().position() - place);
  };
  Ref<RoomTidyDropBox> nearest;
  for (const Ref<Collider>& hit : Physics::OverlapBox(place.xy(), _collider->size())) {
    const Ref<RoomTidyDropBox> area = hit->Get<RoomTidyDropBox>();
    if (area && (!nearest || distance(area) < distance(nearest))) nearest = area;
  }
  if (nearest) return CheckBox(*nearest->box);
  if (!withinReach.Contains(place.xy())) return ReturnToOriginalPosition();
  Drop();
}

void RoomTidyMatchable::CheckBox(RoomTidyBox& box) {
  _hasTriggered = true;
  _draggable->ReleaseDrag();
  if (!box.CheckMatching(*this)) return ReturnToOriginalPosition();
  SetFlying(true);
  _matchableJuice->Despawn(box.mouth(), [this] { onDespawn(this); });
}

void RoomTidyMatchable::ReturnToOriginalPosition() {
  _hasTriggered = true;
  _draggable->ReleaseDrag();
  SetFlying(true);
  _matchableJuice->Move(_originalPosition, [this] { Drop(); });
}

}  // namespace Tandrel::RoomTidy
