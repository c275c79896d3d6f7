#include "engine/physics/Physics.h"

#include <benchmark/benchmark.h>

#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

namespace Engine {

/// A runner's level: rows of tiles with something to take above each, and one body.
static void BuildLevel(App& app, int tiles) {
  const Ref<Scene> scene = app.scenes.Create("Level");
  for (int i = 0; i < tiles; ++i) {
    scene->At(Vec3(float(i), 0)).Add<BoxCollider>(Vec2{1, 1});
    scene->At(Vec3(float(i), 2)).Add<CircleCollider>()->isTrigger = true;
  }
  const auto ball = scene->At(Vec3(5, 3)).Add<CircleCollider>();
  ball->Attach<RigidBody>();
  app.Frame();
}

static void PhysicsStep(benchmark::State& state) {
  App app;
  BuildLevel(app, int(state.range(0)));
  for (auto _ : state) app.Frame(Time::fixedDelta);
}
BENCHMARK(PhysicsStep)->Name("physics/step")->Arg(50)->Arg(200);

static void RayCast(benchmark::State& state) {
  App app;
  BuildLevel(app, int(state.range(0)));
  for (auto _ : state) benchmark::DoNotOptimize(Physics::RayCast({20, 9}, {0, -1}));
}
BENCHMARK(RayCast)->Name("physics/ray")->Arg(50)->Arg(200);

}  // namespace Engine
