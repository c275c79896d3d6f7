#pragma once

#include "engine/core/Component.h"
#include "minigame/framework/spawning/Spawner.h"

namespace Tandrel {

/// Marks what a kill zone may take away.
class Killable : public Component {};

/// Despawns each `Killable` object that enters this object's trigger.
class Killzone : public Component {
 public:
  explicit Killzone(Ref<Spawner> spawner) : _spawner(spawner) {}

 private:
  void OnTriggerEnter(Collider& other) override;

  const Ref<Spawner> _spawner;
};

}  // namespace Tandrel
