#include "minigames/cards-memory/grumpy-moles/ZiduZezudorMole.h"

#include "engine/core/App.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/physics/Collider.h"
#include "minigame/models/rounds/GameTarget.h"

namespace Tandrel::ZiduZezudor {

constexpr float height = 3.4f, depth = 3.1f, hitSeconds = .9f;

ZiduZezudorMole::ZiduZezudorMole()
    : _figure(Add<SkeletonAnimation>("mole", height)),
      _boxCollider(Attach<BoxCollider>(Vec2{2.4f, 2.6f})),
      _life(Attach<Tandrel::Life>()) {
  Attach<GameTarget>();
}

bool ZiduZezudorMole::isAngry() const { return Get<GameTarget>()->isRightTarget; }

void ZiduZezudorMole::PopOut() {
  _boxCollider->enabled(false);
  _life->Resetup();
  _isSinking = false;
  _figure->SetAnimation(isAngry() ? "angry" : "happy", true);
  Raise(0);
  Move({.seconds = popInPopOutDurationSeconds,
        .ease = EaseType::EaseOutBack,
        .step = [this](float share) { Raise(share); },
        .onComplete = [this] { Idle(); }});
  onPopOut(*this);
}

void ZiduZezudorMole::Idle() {
  _boxCollider->enabled(true);
  Move({.seconds = idleDurationSeconds, .onComplete = [this] {
          if (!shouldStayUp) PopIn();
        }});
}

void ZiduZezudorMole::PopIn() {
  if (std::exchange(_isSinking, true)) return;
  onPopIn(*this);
  _figure->object().localScale(1);
  Move({.seconds = popInPopOutDurationSeconds,
        .ease = EaseType::EaseInCubic,
        .step = [this, from = _raised](float share) { Raise(from * (1 - share)); },
        .onComplete =
            [this] {
              _boxCollider->enabled(false);
              onDespawn(*this);
            }});
}

void ZiduZezudorMole::Hit() {
  _life->count(_life->count() - 1);
  _figure->SetAnimation(isAngry() ? "dizzy" : "startled", true);
  if (!isAlive()) {
    _boxCollider->enabled(false);
    Squash();
  }
  onHit(*this);
}

// A mole that is struck while sinking bobs up again, so that the child sees that it was hit.
void ZiduZezudorMole::Squash() {
  _isSinking = false;
  Move({.seconds = hitSeconds,
        .step =
            [this, from = _raised](float share) {
              const float squash = .3f * std::sin(share * 5 * pi) * (1 - share) * (1 - share);
              _figure->object().localScale({1 + squash / 2, 1 - squash, 1});
              Raise(Blend(from, 1.f, std::min(1.f, share * 4)) - std::max(0.f, squash) / 2);
            },
        .onComplete = [this] { PopIn(); }});
}

void ZiduZezudorMole::OnPointerDown(Pointer&) {
  _figure->Animate({.seconds = .5f,
                    .ease = EaseType::EasePunch,
                    .step = [this](float share) { _figure->object().localAngles({0, 0, 12 * share}); },
                    .aspect = Aspect::Look});
  onPoked(*this);
}

void ZiduZezudorMole::CheerUp() { _figure->SetAnimation("happy", true); }

void ZiduZezudorMole::Move(Tween move) {
  App::Current().tweens.Cancel(_move);
  _move = Animate(std::move(move));
}

void ZiduZezudorMole::Raise(float share) {
  _raised = share;
  _figure->object().localPosition({0, (share - 1) * depth});
}

}  // namespace Tandrel::ZiduZezudor
