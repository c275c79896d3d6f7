#include "minigame/framework/spawning/Killzone.h"

#include "engine/physics/Collider.h"

namespace Tandrel {

void Killzone::OnTriggerEnter(Collider& other) { _spawner->Despawn(other.Get<Killable>()); }

}  // namespace Tandrel
