#include "engine/physics/Solver.h"

#include <box2d/box2d.h>

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

namespace Engine {

namespace {

constexpr float radians = pi / 180;
const b2Vec2 gravity{0, -9.81f};
/// Box2D treats lengths below this as a point.
constexpr float tiny = .01f;

b2Vec2 ToBox(Vec2 v) { return {v.x, v.y}; }
Vec2 FromBox(b2Vec2 v) { return {v.x, v.y}; }

ColliderPair Touching(b2Contact& contact) {
  auto collider = [](b2Fixture* fixture) {
    return reinterpret_cast<Collider*>(fixture->GetUserData().pointer);
  };
  return {collider(contact.GetFixtureA()), collider(contact.GetFixtureB())};
}

bool IsAlike(const ColliderShape& a, const ColliderShape& b) {
  constexpr float tolerance = 1e-4f;
  return std::abs(a.radius - b.radius) < tolerance &&
         std::ranges::equal(a.points, b.points, [](Vec2 a, Vec2 b) { return Length(a - b) < tolerance; });
}

/// The outline counter-clockwise and without points that lie in one place.
std::vector<b2Vec2> LoopAlong(const std::vector<Vec2>& points) {
  std::vector<b2Vec2> loop;
  float area = 0;
  for (size_t i = 0; i < points.size(); ++i) {
    const Vec2 before = points[i > 0 ? i - 1 : points.size() - 1];
    area += before.x * points[i].y - before.y * points[i].x;
    if (Length(points[i] - before) > tiny) loop.push_back(ToBox(points[i]));
  }
  if (area < 0) std::ranges::reverse(loop);
  return loop;
}

bool IsConvex(const std::vector<b2Vec2>& loop) {
  const size_t count = loop.size();
  for (size_t i = 0; i < count; ++i) {
    const b2Vec2 corner = loop[(i + 1) % count];
    if (b2Cross(corner - loop[i], loop[(i + 2) % count] - corner) < 0) return false;
  }
  return true;
}

b2Fixture* AddFixture(b2Body& body, const Collider& collider, const ColliderShape& shape) {
  b2CircleShape disc;
  b2PolygonShape polygon;
  b2ChainShape chain;
  b2FixtureDef definition;
  if (std::min(shape.bounds.Width(), shape.bounds.Height()) < tiny) return nullptr;
  if (shape.points.size() == 1) {
    disc.m_p = ToBox(shape.points.front());
    disc.m_radius = shape.radius;
    definition.shape = &disc;
  } else {
    const std::vector<b2Vec2> loop = LoopAlong(shape.points);
    if (loop.size() < 3) return nullptr;
    if (loop.size() <= b2_maxPolygonVertices && IsConvex(loop)) {
      polygon.Set(loop.data(), int(loop.size()));
      definition.shape = &polygon;
    } else {
      chain.CreateLoop(loop.data(), int(loop.size()));
      definition.shape = &chain;
    }
  }
  definition.userData.pointer = reinterpret_cast<uintptr_t>(&collider);
  definition.density = 1;
  return body.CreateFixture(&definition);
}

void WeighOne(b2Body& body) {
  body.ResetMassData();
  b2MassData mass;
  body.GetMassData(&mass);
  if (mass.mass > 0) mass.I /= mass.mass;
  mass.mass = 1;
  body.SetMassData(&mass);
}

/// Under mirrored parents an object turns the other way round.
float TurningSense(const SceneObject& object) {
  const Matrix& world = object.ToWorld();
  const Vec3 own = object.localScale();
  return (world.x.x * world.y.y - world.x.y * world.y.x) * own.x * own.y < 0 ? -1 : 1;
}

}  // namespace

/// Hears of every new touch, also of one that ends within the same step.
class Solver::TouchRecorder : public b2ContactListener {
 public:
  std::vector<ColliderPair> begun;

 private:
  void BeginContact(b2Contact* contact) override { begun.push_back(Touching(*contact)); }
};

Solver::Solver() : _touches(std::make_unique<TouchRecorder>()), _world(std::make_unique<b2World>(gravity)) {
  // A sleeping body would not notice that the wall under it has been moved away.
  _world->SetAllowSleeping(false);
  _world->SetContactListener(_touches.get());
  const b2BodyDef ground;
  _ground = _world->CreateBody(&ground);
}

Solver::~Solver() = default;

void Solver::Add(RigidBody& rigid) {
  b2BodyDef definition;
  definition.bullet = true;
  _bodies.push_back({&rigid, _world->CreateBody(&definition)});
}

void Solver::Remove(RigidBody& rigid) {
  const auto leaving = std::ranges::find(_bodies, &rigid, &Body::rigid);
  std::erase_if(_parts, [&](const auto& part) { return part.second.body == leaving->body; });
  _world->DestroyBody(leaving->body);
  _bodies.erase(leaving);
}

void Solver::Remove(Collider& collider) {
  const auto part = _parts.find(&collider);
  if (part == _parts.end()) return;
  if (part->second.fixture) part->second.body->DestroyFixture(part->second.fixture);
  _parts.erase(part);
}

std::vector<ColliderPair> Solver::Step(const std::vector<Collider*>& colliders) {
  if (_bodies.empty()) return {};
  for (Body& body : _bodies) Place(body);
  for (Collider* collider : colliders) Fit(*collider);
  for (Body& body : _bodies) Drive(body);
  _touches->begun.clear();
  _world->Step(Time::fixedDelta, 8, 3);
  for (Body& body : _bodies) TakeBack(body);

  std::vector<ColliderPair> touching = std::move(_touches->begun);
  for (b2Contact* contact = _world->GetContactList(); contact; contact = contact->GetNext()) {
    if (contact->IsTouching()) touching.push_back(Touching(*contact));
  }
  return touching;
}

void Solver::Place(Body& body) {
  const SceneObject& object = body.rigid->object();
  if (body.placeSeen == object.placeVersion()) return;
  const Matrix& world = object.ToWorld();
  body.position = world.origin.xy();
  body.angle = std::atan2(world.x.y, world.x.x);
  body.body->SetTransform(ToBox(body.position), body.angle);
}

void Solver::Fit(Collider& collider) {
  if (collider.isTrigger) return Remove(collider);
  const auto carrier =
      std::ranges::find(_bodies, &collider.object(), [](const Body& body) { return &body.rigid->object(); });
  b2Body* const body = carrier == _bodies.end() ? _ground : carrier->body;
  ColliderShape shape = collider.shape();
  for (Vec2& point : shape.points) point = FromBox(body->GetLocalPoint(ToBox(point)));
  shape.Measure();

  Part& part = _parts[&collider];
  if (part.body != body || !IsAlike(part.shape, shape)) {
    if (part.fixture) part.body->DestroyFixture(part.fixture);
    part = {body, AddFixture(*body, collider, shape), std::move(shape)};
  }
  if (!part.fixture) return;
  part.fixture->SetFriction(collider.friction);
  part.fixture->SetRestitution(collider.bounciness);
  // What falls must come to rest at last; what floats never loses its bounce.
  const bool floats = carrier != _bodies.end() && carrier->rigid->gravityScale == 0;
  part.fixture->SetRestitutionThreshold(floats ? 0 : 1);
}

void Solver::Drive(Body& body) {
  RigidBody& rigid = *body.rigid;
  b2Body& driven = *body.body;
  driven.SetType(rigid.isKinematic ? b2_kinematicBody : b2_dynamicBody);
  WeighOne(driven);
  driven.SetGravityScale(rigid.gravityScale);
  const bool isMoved = rigid.velocity != Vec2() || rigid.angularVelocity != 0 || rigid._torque != 0;
  driven.SetAwake(isMoved || !rigid._isAsleep);
  driven.SetLinearVelocity(ToBox(rigid.velocity));
  driven.SetAngularVelocity(rigid.angularVelocity * radians);
  driven.ApplyTorque(std::exchange(rigid._torque, 0), false);
}

void Solver::TakeBack(Body& body) {
  RigidBody& rigid = *body.rigid;
  const b2Body& moved = *body.body;
  rigid.velocity = FromBox(moved.GetLinearVelocity());
  rigid.angularVelocity = moved.GetAngularVelocity() / radians;
  rigid._isAsleep = !moved.IsAwake();

  SceneObject& object = rigid.object();
  const Vec2 position = FromBox(moved.GetPosition());
  if (position != body.position) object.position({position, object.position().z});
  if (moved.GetAngle() != body.angle) {
    const float turn = (moved.GetAngle() - body.angle) / radians * TurningSense(object);
    object.localAngles(object.localAngles() + Vec3(0, 0, turn));
  }
  body.position = position;
  body.angle = moved.GetAngle();
  body.placeSeen = object.placeVersion();
}

}  // namespace Engine
