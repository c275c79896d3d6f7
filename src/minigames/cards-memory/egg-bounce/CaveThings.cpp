#include "minigames/cards-memory/egg-bounce/CaveThings.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenery/Moving.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "foundation/movement/Gestures.h"
#include "minigames/cards-memory/egg-bounce/RiziEgg.h"

namespace Tandrel::Rizi {

void Spin::OnFrame() { object().localAngles(object().localAngles() + Vec3(0, 0, _speed * Time::delta())); }

Bumper::Bumper(const std::string& picture, float height) : _look(Add<Sprite>(picture, height, Vec2{.5f, 0})) {
  Attach<CircleCollider>(height * .56f, Vec2{0, height * .34f});
}

void Bumper::OnCollisionEnter(Collider&) {
  _look->Animate(
      {.seconds = .6f,
       .ease = EaseType::EasePunch,
       .step = [this](float share) { _look->object().localScale({1 + .2f * share, 1 - .25f * share, 1}); },
       .aspect = Aspect::Size});
}

RiziPortal::RiziPortal() {
  Attach<CircleCollider>(.35f)->isTrigger = true;
  const Ref<Sprite> glow = Add<Sprite>("glow", 3.6f);
  glow->color = (0x8FF5EC_rgb).Alpha(.4f);
  glow->isLight = true;
  glow->Attach<Moving>(Moving::Way{.swell = .3f, .seconds = 1.2f});
  const Ref<Sprite> swirl = Add<Sprite>("portal", 2.1f)->Add<Sprite>("swirl", 1.3f);
  swirl->color = white.Alpha(.8f);
  swirl->Attach<Spin>(-70.f);
}

void RiziPortal::OnTriggerEnter(Collider& other) {
  const Ref<RiziEgg> egg = other.Get<RiziEgg>();
  if (!egg) return;
  bool& isUnderWay = egg->rigidbody2D()->isKinematic;
  isUnderWay = !isUnderWay;
  if (!isUnderWay) return;
  AudioChannel::Play(_whoosh);
  egg->Teleport(portalExit);
}

RiziBlackhole::RiziBlackhole() {
  Attach<CircleCollider>(.7f)->isTrigger = true;
  Add<Sprite>("glow", 3.4f)->color = 0x2F2152_rgb;
  const Ref<Sprite> swirl = Add<Sprite>("swirl", 1.9f);
  swirl->color = (0xD9C4FF_rgb).Alpha(.8f);
  swirl->Attach<Spin>(90.f);
}

void RiziBlackhole::OnTriggerStay(Collider& other) {
  if (const Ref<RiziEgg> egg = other.Get<RiziEgg>()) {
    egg->rigidbody2D()->AddForce(egg->object().up().xy() * egg->speed() * forceMultiplier);
  }
}

Hatchery::Hatchery() {
  for (const Vec2 place : {Vec2{0, -.08f}, {-.76f, -.12f}, {.76f, -.12f}}) {
    const Ref<Sprite> puffling = At(Vec3(place)).Add<Sprite>("puffling", 1.3f, Vec2{.5f, 0});
    puffling->Attach<Moving>(Moving::Way{.turn = 7, .seconds = .7f + .15f * _seats.size()});
    const Ref<Sprite> egg = Add<Sprite>("spotted-egg", RiziEggJuice::height);
    egg->order = 1;
    egg->edge = RiziEggJuice::edge;
    _seats.push_back({egg->object(), puffling->object()});
    egg->SetActive(false);
    puffling->SetActive(false);
  }
  At({0, -.1f}).Add<Sprite>("nest", 1.2f);
  _puff = At({0, .5f}).Add<Particles>(ParticleStyles::puff);
  _puff->style.size *= .4f;
}

// When the nest is full, the oldest seat is used again.
void Hatchery::Hatch(const RiziEgg& egg) {
  const Seat seat = _seats[_hatched++ % _seats.size()];
  const Vec3 from = object().FromWorld(egg.lastPlace()), to = seat.puffling->localPosition() + Vec3(0, .5f);
  const float size = egg.object().localScale().y;
  const auto tumble = [=](float share) {
    seat.egg->localPosition(Gestures::Arc(from, to, 1.5f, share));
    seat.egg->localAngles({0, 0, -360 * share});
    seat.egg->localScale(Blend(size, .8f, share));
  };
  tumble(0);
  seat.egg->SetActive(true);
  Animate({.seconds = .8f, .step = tumble, .onComplete = [=, this] { Welcome(seat); }});
}

void Hatchery::Welcome(const Seat& seat) {
  seat.egg->SetActive(false);
  seat.puffling->SetActive(true);
  _puff->Play();
  AudioChannel::Play(_cheep);
  Gestures::PopUp(*seat.puffling, .4f, .4f);
}

}  // namespace Tandrel::Rizi
