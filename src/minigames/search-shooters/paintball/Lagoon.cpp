#include "minigames/search-shooters/paintball/Lagoon.h"

#include "engine/physics/Collider.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "minigames/search-shooters/paintball/Boat.h"

namespace Tandrel::Paintball {

static constexpr int onBeach = 100;
static constexpr int roomOnHorizon = 13;

Lagoon::Lagoon() {
  const auto view = Add<Canvas>(Layer::Backdrop);
  view->At(Centre).Add<Image>("lagoon", 1500);
  view->At(Centre, {-830, 346}).Add<Image>("harbour-town", 120);
  view->At(Centre, {830, 322}).Add<Image>("island", 90);

  _elephant = At({-4.5f, -3.3f}).Add<SkeletonAnimation>("elephant", 4);
  _elephant->Get<SortingGroup>()->order = onBeach;
  _elephant->SetAnimation("aim", true);
  At({-1.9f, -4.7f}).Add<Sprite>("paint-pots", 1.1f)->order = onBeach;

  // The crab has brought an umbrella against stray paint.
  At({-8.2f, .9f}).Add<Sprite>("lagoon-rock", 1.4f)->order = Boat::OrderAt(.3f);
  At({-7.85f, 2.f}).Add<Sprite>("umbrella", 1.2f)->order = Boat::OrderAt(.3f);
  At({-8.3f, 1.5f}).Add<Sprite>("crab", .85f)->order = Boat::OrderAt(.3f);
}

void Lagoon::OnEnableModule() {
  Listen(_logic->onDiskUp, [this] { _elephant->Act("squirt", "aim"); });
  Listen(_logic->onSailPainted, [this](Color paint) {
    _elephant->Act("cheer", "aim");
    JoinFleet(paint);
  });
}

// The fleet grows from the middle outwards.
void Lagoon::JoinFleet(Color paint) {
  if (_fleetSize == roomOnHorizon) return;
  const int place = (_fleetSize + 1) / 2 * (_fleetSize % 2 ? 1 : -1);
  ++_fleetSize;

  const auto boat = At({float(place), 3.52f}).Add<Boat>();
  boat->Get<Collider>()->enabled(false);
  boat->Dye(paint);
  boat->object().localScale(0);
  boat->Animate({.seconds = .6f,
                 .ease = EaseType::EaseOutBack,
                 .step = [=](float share) { boat->object().localScale(.3f * share); },
                 .delay = 1.5f});
}

}  // namespace Tandrel::Paintball
