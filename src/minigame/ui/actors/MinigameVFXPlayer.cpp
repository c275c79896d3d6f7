#include "minigame/ui/actors/MinigameVFXPlayer.h"

#include "engine/drawing/Particles.h"
#include "minigame/framework/spawning/Spawner.h"

namespace Tandrel {

namespace {

struct Stars : Particles {
  Stars() : Particles(ParticleStyles::sparkle) {}
};

TEMPLATE(stars, Stars& stars) { stars.order = 900; }

const AssetOf<SimpleSpawner> starSpawner("CorrectEventStars",
                                         [](SimpleSpawner& spawner) { spawner.templates = {stars}; });

}  // namespace

MinigameVFXPlayer::MinigameVFXPlayer() : correctEventVFX(*starSpawner) {}

Ref<SceneObject> MinigameVFXPlayer::CorrectEvent(Vec3 position) {
  const Ref<SceneObject> effect = correctEventVFX->Spawn();
  effect->SetParent(object());
  effect->position(position);
  if (const Ref<Particles> particles = effect->Get<Particles>()) {
    particles->Play();
    _bursts.push_back({particles, correctEventVFX});
  }
  return effect;
}

void MinigameVFXPlayer::OnFrame() {
  for (const Burst& burst : std::exchange(_bursts, {})) {
    if (!burst.particles) continue;
    if (std::ranges::any_of(burst.particles->GetAllBelow<Particles>(),
                            [](const Ref<Particles>& each) { return each->isAlive(); })) {
      _bursts.push_back(burst);
    } else {
      burst.spawner->Despawn(burst.particles);
    }
  }
}

}  // namespace Tandrel
