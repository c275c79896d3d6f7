#include "minigames/cards-memory/egg-bounce/RiziPaddle.h"

#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "engine/input/Pointer.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"
#include "foundation/movement/Sway.h"

namespace Tandrel::Rizi {

constexpr float thickness = .8f, armLength = 2.2f;
constexpr float belowTitle = -2.3f;  // where the name board doesn't cover the worm's face

RiziPaddle::RiziPaddle() : _collider(Attach<BoxCollider>(Vec2{thickness, paddleLength})) {
  _worm = At({0, belowTitle}).Add("Worm");
  const Ref<Sprite> glow = _worm->At({-.3f, 0}).Add<Sprite>("glow", 6);
  glow->color = (0xF9FF9C_rgb).Alpha(.25f);
  glow->isLight = true;
  _arm = _worm->Add("Arm");
  _arm->At({1.1f, 0}).Size(1.8f, .3f).Add<Panel>(Theme::brass);
  for (int i = 0; i < 4; ++i) _rings.push_back(_worm->Add<Sprite>("glow-worm-ring", .98f)->object());
  _rings.push_back(_worm->Add<Sprite>("glow-worm-head", 1.95f, Vec2{.5f, .36f})->object());
  _sparkle = Add<Particles>(ParticleStyles::sparkle);

  Surface green = Theme::yes.face;
  green.radius = 999;
  _greenDisk = At({armLength, 0}).Size(1.8f, 1.8f).Add<Panel>(green)->object();
  _greenDisk->Add<Sprite>("up-down", 1.1f);
  Reset();
}

void RiziPaddle::Move(Pointer& finger) {
  _finger = finger;
  _greenDisk->SetActive(true);
}

void RiziPaddle::Reset() {
  _finger = nullptr;
  _greenDisk->SetActive(false);
}

void RiziPaddle::WakeUp() {
  Animate({.seconds = .5f,
           .ease = EaseType::EaseOutCubic,
           .step = [this, from = _worm->localPosition().y](float share) {
             _worm->localPosition({0, Blend(from, 0.f, share)});
           }});
}

void RiziPaddle::OnFrame() {
  UpdatePaddleLength();
  const Vec3 place = object().localPosition();
  const float wanted = _finger && _finger->isDown() ? _finger->worldPosition().y : place.y;
  const float room = (levelLength - paddleLength) / 2;
  object().localPosition({place.x, std::clamp(wanted, -room, room - additionalCeilingHeight / 2)});
  HoldDiskBelowTheBar();
}

// Near the top the arm tilts down, so that a finger that reaches for the disk doesn't hit the HUD's buttons.
void RiziPaddle::HoldDiskBelowTheBar() {
  constexpr float highest = 2.1f;
  const float drop = std::min(0.f, highest - object().localPosition().y);
  _greenDisk->localPosition({armLength, drop});
  _arm->localAngles({0, 0, std::atan2(drop, armLength) * 180 / pi});
}

void RiziPaddle::UpdatePaddleLength() {
  _collider->size({thickness, paddleLength + colliderLengthExtension});
  const float step = (paddleLength - 1) / float(_rings.size() - 1);
  for (size_t i = 0; i < _rings.size(); ++i) {
    const float bend = _bend * .5f * std::sin(pi * float(i + 1) / 6);
    const float sway = .05f * Sway(3, i * .9f);
    if (i + 1 < _rings.size()) _rings[i]->localScale({1, std::max(1.f, step * 1.3f), 1});
    _rings[i]->localPosition({bend + sway, -paddleLength / 2 + .45f + step * i});
  }
}

void RiziPaddle::OnCollisionEnter(Collider& egg) {
  _sparkle->object().localPosition({-.6f, object().FromWorld(egg.object().position()).y});
  _sparkle->Play();
  Animate({.seconds = .5f,
           .ease = EaseType::EasePunch,
           .step = [this](float share) { _bend = share; },
           .aspect = Aspect::Look});
}

}  // namespace Tandrel::Rizi
