#include "minigames/search-shooters/balloons/Balloon.h"

#include "engine/drawing/Camera.h"
#include "engine/physics/Physics3D.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"
#include "foundation/movement/EaseMachine.h"
#include "foundation/movement/Gestures.h"

namespace Tandrel::RezivurArazide {

static constexpr float bubbleSize = 6, faceScale = 1.15f, appearSeconds = .6f;
static constexpr int overBalloon = 20;
static constexpr Vec2 balloonMiddle{0, -.77f};  // the object itself stands in the middle of the band

Balloon::Balloon() : _body(Add("Body")) {
  Attach<SortingGroup>();
  Attach<SphereCollider3D>(2.2f, Vec3{0, -.3f});
  Attach<ConveyorObject>()->moveSpeed = 1.7f;

  _envelope = _body->At({0, -.11f}).Add<Sprite>("air-balloon", 4);
  _body->At(balloonMiddle).Add<Sprite>("air-balloon-band", 5.3f);
  _badge = _body->Size(3.1f, 3.1f).Add<Panel>(Surface{.top = white, .bottom = Theme::paper, .radius = 999});
  _face = _body->Add<Aiming::TargetFace>(Vec2{3.1f, 1.95f});
  _face->object().localScale(faceScale);
  _suds = Add<Particles>(ParticleStyle{.colors = {white.Alpha(.8f), 0xFFD3EE_rgb, 0xC9F3FF_rgb},
                                       .size = .5f,
                                       .count = 16,
                                       .life = .7f,
                                       .speed = 9});
  _suds->order = overBalloon;
  AddGlow(7);
}

void Balloon::Refresh() {
  _face->Show(gameElement());
  _badge->SetActive(gameElement() && gameElement()->image);
}

void Balloon::OnEnabled() {
  ConveyorTarget::OnEnabled();
  Get<Collider3D>()->enabled(true);
  _body->localScale(0);
  Gestures::PopUp(*_body, appearSeconds);
}

void Balloon::OnPhysicsStep() { object().rotation(Camera::main()->object().rotation()); }

void Balloon::Giggle() {
  _suds->Play();
  Gestures::Bump(*_body, .7f, .15f);
}

Routine Balloon::FloatTo(Vec3 home) {
  Get<Collider3D>()->enabled(false);
  const auto bubble = _body->At(balloonMiddle * .8f).Add<Sprite>("soap-bubble", bubbleSize);
  bubble->order = overBalloon;
  Gestures::Bump(bubble->object(), .8f, .12f);
  co_await Seconds(1.1f);

  const Vec3 from = object().position();
  co_await EaseMachine{EaseType::EaseInOutSine, 1.1f}.Play([&](float share) {
    object().position(Gestures::Arc(from, home, 1.5f, share));
    object().localScale(Blend(1.f, .2f, share));
  });
}

Bubble::Bubble() : PaintballBullet("soap-bubble", bubbleSize) {
  mode = Mode::ThreeD;
  colorGradient = {{{0, white}}};
  splatSpawner = {};
  hitRadius = .1f;
  lifetime = 1.1f;
  sprite->takesTouch = false;
}

void Bubble::Fire() {
  PaintballBullet::Fire();
  const auto swell = [this](float share) { object().localScale(Blend(.15f, .9f, share)); };
  swell(0);
  Animate({.seconds = .6f, .step = swell});
  if (target) return;
  Animate({.seconds = .4f,
           .step = [this](float share) { sprite->color.a = 1 - share; },
           .delay = lifetime - .4f});
}

}  // namespace Tandrel::RezivurArazide
