#include "minigames/search-shooters/paintball/Boat.h"

#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Theme.h"
#include "foundation/movement/Sway.h"
#include "minigame/framework/motion/SimpleAI.h"

namespace Tandrel::Paintball {

static constexpr Vec2 sailSize{2.7f, 2}, mastSize{2.82f, 3.3f};
static constexpr float hem = .3f;

Boat::Boat() : _group(Attach<SortingGroup>()), _rig(Add("Rig")), _phase(Random::Range(0.f, 2 * pi)) {
  Attach<SimpleAIAgent2D>();
  Attach<BoxCollider>(Vec2{sailSize.x, 3}, Vec2{0, -.5f})->isTrigger = true;

  // Paint sticks to the first sprite of what it hits.
  _sail = _rig->Add<Sprite>("white-sail", sailSize.y);
  _cutout = _rig->Add<Cutout>("white-sail", sailSize.y);
  _mast = _rig->At({0, .03f}).Add<Sprite>("toy-mast", mastSize.y);
  _mast->order = -1;
  _face = _rig->Add<Aiming::TargetFace>(Vec2{widest - 2 * hem, 1.6f});

  const Color hull = Theme::bright[Random::Range(0, int(Theme::bright.size()))];
  _rig->At({.22f, 1.49f}).Add<Sprite>("pennant", .3f)->color = hull;
  _rig->At({0, waterline + .3f}).Add<Sprite>("toy-hull", 1.12f)->color = hull;
  _rig->At({0, waterline}).Add<Sprite>("toy-foam", .43f);
}

void Boat::Refresh() {
  _rig->SetActive(opacity() > 0);
  const float stretch = std::max(1.f, (_face->Show(gameElement()) + 2 * hem) / sailSize.x);
  _sail->size({sailSize.x * stretch, sailSize.y});
  _cutout->size(_sail->size());
  _mast->size({mastSize.x * stretch, mastSize.y});
}

void Boat::OnFrame() {
  _group->order = OrderAt(object().position().y + waterline * object().localScale().y);
  _rig->localPosition({0, .05f * Sway(1.7f, _phase)});
}

void Boat::Soak(Color paint) {
  _face->DarkenSilentLetters();
  const auto splat = _rig->Add<Sprite>("splat-1", 1.7f);
  splat->staysInCutouts = true;
  splat->color = paint;
  splat->order = 2;
  Animate({.seconds = 1.1f, .ease = EaseType::EaseOutCubic, .step = [=, this](float share) {
             splat->object().localScale(.6f + 2.4f * share);
             Dye(Blend(white, paint, share * share));
           }});
}

void Boat::Giggle() {
  _face->DarkenSilentLetters();
  Animate({.seconds = .8f, .step = [this](float share) {
             _rig->localAngles({0, 0, 8 * (1 - share) * std::sin(6 * pi * share)});
           }});
}

}  // namespace Tandrel::Paintball
