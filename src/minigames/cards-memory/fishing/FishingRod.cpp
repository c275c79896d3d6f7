#include "minigames/cards-memory/fishing/FishingRod.h"

#include "engine/core/MoveTowards.h"
#include "engine/core/Time.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "foundation/movement/Gestures.h"
#include "minigames/cards-memory/fishing/Motions.h"

namespace Tandrel::Fishing {

// The scale of a stored fish. A long word has small windows; the fish then overfills its window, so that its
// letters stay large.
static constexpr float fishInWindow = .76f, fishFillingWindow = 1.25f;
// The hook's position is the middle of the fish. The lifebuoy is drawn this far above it, clear of the fish
// or of the looking glass.
static constexpr float ringOverFish = .95f, ringOverGlass = 1.85f;

static const ParticleStyle drops{
    .colors = {white.Alpha(.75f)}, .size = .2f, .count = 14, .life = .6f, .speed = 4, .gravity = 5};

/// Moves the fish in an arc to `to`, which is asked anew each frame because the boat bobs.
static Routine Leap(Ref<SceneObject> fish, std::function<Vec3()> to, float endScale) {
  const Vec3 from = fish->position();
  co_await EaseMachine{{}, .5f}.Play([&](float share) {
    fish->position(Gestures::Arc(from, to(), 1.25f, share));
    fish->localScale(Blend(1.f, endScale, share));
  });
}

FishingRod::FishingRod() {
  _line = Add<Line>(.045f);
  _line->color = Theme::ink;
  _line->order = 8;
  _hook = Add("Hook");
  const auto ring = _hook->Add<Sprite>("lifebuoy", .85f);
  ring->order = 9;
  _ring = ring->object();
  _splash = Add<Particles>(drops)->object();
  _splash->Get<Particles>()->order = 20;
}

Vec3 FishingRod::rodHookStartPoint() const { return _boat->rodTip->position() - Vec3(0, 1.9f); }

bool FishingRod::isHookOnPointer() const {
  return Length(_hook->position() - hookDestinationPoint) < maxHookToPointerDelta;
}

void FishingRod::OnLateFrame() {
  if (!_boat) return;
  if (_state == State::Idle) _hook->position(rodHookStartPoint());
  const float height = _state == State::Cast ? ringOverGlass : ringOverFish;
  _ring->localPosition({0, MoveTowards(_ring->localPosition().y, height, 6 * Time::delta())});

  const Vec2 start = _boat->rodTip->position().xy(), end = _ring->position().xy();
  const Vec2 bow = Vec2{end.x - start.x, std::abs(end.x - start.x)} * .3f;
  _line->points.clear();
  for (float share = 0; share <= 1; share += 1 / 16.f) {
    _line->points.push_back(Blend(start, end, share) + bow * (share * (1 - share)));
  }
}

void FishingRod::Begin(State state, Routine motion) {
  StopRoutine(_motion);
  _state = state;
  _motion = StartRoutine(std::move(motion));
}

void FishingRod::CastHook() { Begin(State::Cast, Cast()); }
void FishingRod::ReelHook() { Begin(State::Reeling, Reel()); }

Routine FishingRod::Cast() {
  onRodCast();
  co_await Seconds(castDelay);
  for (bool hasArrived = false;;) {
    _hook->position(MoveTowards(_hook->position(), hookDestinationPoint, rodHookMoveSpeed * Time::delta()));
    if (isHookOnPointer() && !std::exchange(hasArrived, true)) onHookOnPointer();
    co_await NextFrame();
  }
}

Routine FishingRod::Reel() {
  onRodReel();
  const Vec3 from = _hook->position();
  co_await EaseMachine{EaseType::EaseInOutSine, reelDuration}.Play(
      [&](float share) { _hook->position(Blend(from, rodHookStartPoint(), share)); });
  _state = State::Idle;
  onHookBackToRodStartPoint();
}

void FishingRod::EvaluateHook() {
  const Ref<Fish> fish = isHookOnPointer() ? Fish::Under(hookDestinationPoint.xy()) : nullptr;
  if (!fish) return;
  _hookedFish = fish;
  onHookFish(fish);
  fish->isRightTarget = false;
  fish->enabled(false);
}

void FishingRod::StoreHookedFish(std::optional<int> boatPositionIndex) {
  if (_hookedFish) StartRoutine(StoreHookedFishRoutine(std::exchange(_hookedFish, {}), boatPositionIndex));
}

// Runs once for each hooked fish, so that a quick next cast doesn't leave the last one hanging in the air.
Routine FishingRod::StoreHookedFishRoutine(Ref<Fish> fish, std::optional<int> boatPositionIndex) {
  ++_fishUnderWay;
  const Vec3 home = fish->object().position();
  do {
    fish->object().position(MoveTowards(fish->object().position(), _hook->position(), 30 * Time::delta()));
    co_await NextFrame();
  } while (_state == State::Reeling);
  co_await (boatPositionIndex ? Store(fish, *boatPositionIndex) : ThrowBack(fish, home));
  --_fishUnderWay;
}

Routine FishingRod::Store(Ref<Fish> fish, int boatPositionIndex) {
  const Ref<SceneObject> window = _boat->window(boatPositionIndex);
  const float windowScale = window->lossyScale().x,
              scale = std::min(fishInWindow / windowScale, fishFillingWindow);
  co_await Leap(fish->object(), [=] { return window->position(); }, scale * windowScale);
  fish->object().SetParent(*window, false);
  fish->object().localPosition({});
  fish->object().localScale(scale);
  fish->Get<SortingGroup>()->order = 0;
  fish->orientation->Head(true);
  _boat->PointOut(boatPositionIndex);
  _boat->Rock();
  onStoreHookedFish(fish);
}

Routine FishingRod::ThrowBack(Ref<Fish> fish, Vec3 home) {
  fish->body->ShakeHead();
  co_await Seconds(.6f);
  co_await Leap(fish->object(), [=] { return home; }, 1);
  _splash->position(home);
  _splash->Get<Particles>()->Play();
  onThrowHookedFish(fish);
}

}  // namespace Tandrel::Fishing
