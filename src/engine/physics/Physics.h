#pragma once

#include <limits>

#include "engine/core/Layers.h"
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

namespace Engine {

class Collider;

/// What a ray met; reads as false when it met nothing.
struct RayHit {
  Ref<Collider> collider;
  Vec2 point, normal;
  float distance = 0;

  explicit operator bool() const { return bool(collider); }
};

/// Finds colliders as they lie at this very moment. Overlaps come in the order in which the colliders were
/// first switched on, hits from the nearest to the furthest.
struct Physics {
  static std::vector<Ref<Collider>> OverlapPoint(Vec2 point, LayerMask layers = rayCastLayers);
  static std::vector<Ref<Collider>> OverlapCircle(Vec2 centre, float radius,
                                                  LayerMask layers = rayCastLayers);
  static std::vector<Ref<Collider>> OverlapBox(Vec2 centre, Vec2 size, float degrees = 0,
                                               LayerMask layers = rayCastLayers);

  static constexpr float noLimit = std::numeric_limits<float>::infinity();
  /// A ray that starts in or on a collider meets it at distance 0.
  static RayHit RayCast(Vec2 origin, Vec2 direction, float distance = noLimit,
                        LayerMask layers = rayCastLayers);
  static RayHit LineCast(Vec2 from, Vec2 to, LayerMask layers = rayCastLayers);
  static std::vector<RayHit> RayCastAll(Vec2 origin, Vec2 direction, float distance = noLimit,
                                        LayerMask layers = rayCastLayers, size_t most = SIZE_MAX);

  /// Whether queries find triggers; they do unless told otherwise.
  static bool queriesHitTriggers();
  static void queriesHitTriggers(bool value);
};

}  // namespace Engine
