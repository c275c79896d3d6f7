#include "minigames/search-shooters/pancakes/Pancake.h"

#include "engine/physics/Collider.h"
#include "foundation/movement/EaseMachine.h"
#include "foundation/movement/Gestures.h"
#include "minigame/framework/motion/FieldLayer.h"

namespace Tandrel::DorezEdova {

static constexpr float onItsSide = .13f;  // of its height

Pancake::Pancake() : _cake(Add("Cake")) {
  Attach<SortingGroup>(Layer::Field, 10);
  Attach<CircleCollider>(width / 2 - .1f)->isTrigger = true;
  Attach<FieldObject>()->moveSpeed = .92f;
  Attach<ConveyorObjectJuice>()->juice.flows = {
      {.duration = 2.5f,
       .repeatCount = JuiceFlow::endless,
       .actions = {{.actionType = JuiceAction::RotateAround, .axisRotationValue = {.value = 360}}}}};

  // Jam sticks to the first sprite of what it hits.
  _cake->Add<Sprite>("pancake", width);
  _cake->Add<Cutout>("pancake", width);
  _face = _cake->Add<Aiming::TargetFace>(Vec2{width - .85f, 1.7f});
  AddGlow(width * 1.5f);
}

// Each pass begins flat in the pan.
void Pancake::OnEnabled() {
  GameTarget::OnEnabled();
  const auto rise = [this](float share) {
    _cake->localScale({Blend(.45f, 1.f, share), Blend(onItsSide, 1.f, share), 1});
  };
  rise(0);
  Animate({.seconds = .7f, .ease = EaseType::EaseOutBack, .step = rise});
}

void Pancake::OnLateFrame() {
  ConveyorTarget::OnLateFrame();
  if (gameElement() && !gameElement()->image) _face->object().angles({});
}

void Pancake::Spread(Color jam) {
  _face->DarkenSilentLetters();
  const auto splat = _cake->Add<Sprite>("splat-2", width * 1.1f);
  splat->staysInCutouts = true;
  splat->color = jam;
  splat->order = 2;
  Gestures::PopUp(splat->object(), .4f, .5f);
}

void Pancake::Giggle() {
  _face->DarkenSilentLetters();
  Gestures::Bump(*_cake, .7f, .15f);
}

Routine Pancake::DropTo(Vec3 plate) {
  Get<Collider>()->enabled(false);
  Get<ConveyorObjectJuice>()->Stop();
  Get<SortingGroup>()->order = 40;
  object().angles({});
  co_await Seconds(.9f);

  const Vec3 from = object().position();
  co_await EaseMachine{EaseType::EaseInOutSine, .7f}.Play([&](float share) {
    object().position(Gestures::Arc(from, plate, 1.2f, share));
    object().localScale({Blend(1.f, .85f, share), Blend(1.f, onItsSide, share * share), 1});
  });
}

}  // namespace Tandrel::DorezEdova
