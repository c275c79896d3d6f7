#include "minigames/search-shooters/balloons/Sky.h"

#include "app-frame/scenery/Sea.h"
#include "engine/core/Random.h"
#include "engine/ui/Layout.h"

namespace Tandrel::RezivurArazide {

namespace {

constexpr float horizon = -.7f;
constexpr float sceneryFarScale = .25f, balloonFarScale = .46f, nearScale = 1.6f;

/// Scenery that comes out of the haze and passes the plane.
class Passing : public ConveyorObject {
 public:
  Passing(const char* picture, float height, float speed, Layer layer, float opacity = 1)
      : _sprite(Attach<Sprite>(picture, height, Vec2{.5f, .1f})), _opacity(opacity) {
    moveSpeed = speed;
    _sprite->layer = layer;
    _sprite->takesTouch = false;
  }

 private:
  void OnEnabled() override {
    _sprite->color.a = 0;
    Animate({.seconds = 1.5f, .step = [this](float share) { _sprite->color.a = _opacity * share; }});
  }

  const Ref<Sprite> _sprite;
  const float _opacity;
};

template <class... Look>
void Carry(ConveyorLayer& stream, Look... look) {
  const Ref<ConveyorObject> rider = stream.Add<Passing>(look...);
  stream.Add(rider);
}

/// Moves each way of the stream aside by up to so much.
void Scatter(const Ref<ConveyorLayer>& stream, Vec2 most) {
  stream->onConveyorObjectSetup += {stream, [most](Ref<ConveyorObject> rider) {
                                      const Vec3 aside =
                                          most * Vec2{Random::Range(-1.f, 1.f), Random::Range(-1.f, 1.f)};
                                      rider->startPoint += aside;
                                      rider->endPoint += aside * .3f;
                                    }};
}

}  // namespace

Sky::Sky(RezivurArazideMinigameData& data) : camera(Add<PerspectiveCamera>(40.f)) {
  camera->object().position({0, 0, -camera->focalLength()});
  const auto canvas = Add<Canvas>(Layer::Backdrop);
  const auto backdrop = canvas->Fill(-100).Add<Visual>();
  Scenery::OpenSea(*backdrop, horizon * canvasUnitsPerFieldUnit);
  Scenery::Sunbeams(*canvas);
  _backdrop = backdrop->object();

  data.hillsConveyors = {AddIslands(-1, "island"), AddIslands(1, "harbour-town"), AddRipples(-1),
                         AddRipples(1)};
  data.cloudsConveyors = {AddClouds(-1), AddClouds(1)};
  data.targetConveyor = Add<ConveyorLayer>();
  data.targetConveyor->isCanSpawn = false;  // the rules say when it releases a balloon
  AddBalloonWays();
}

Vec3 Sky::SeenAt(Vec2 place, float scale) const {
  return {place / scale, camera->focalLength() * (1 / scale - 1)};
}

// The backdrop is as good as endlessly far away, so only the camera's turns move it.
void Sky::OnPhysicsStep() {
  const Vec2 ahead = View::Current().Flatten(Vec3{0, 0, 1000}).value_or(Vec2());
  _backdrop->anchoredPosition(ahead * canvasUnitsPerFieldUnit);
  _backdrop->localAngles({0, 0, -camera->object().angles().z});
}

// Two ways lead over the wing and two past its sides, clear of the buttons in the corners.
void Sky::AddBalloonWays() {
  const auto points = Add<MinigameQuadrantPoints>();
  const auto mark = [&](Vec2 place, float scale) {
    return points->At(SeenAt(place, scale)).Add<PointGenerator>(std::vector<Vec3>{Vec3()});
  };
  const auto addWay = [&](Vec2 from, Vec2 to) {
    points->quadrants.push_back({mark(from, balloonFarScale), mark(to, nearScale)});
  };
  addWay({-1.4f, .7f}, {-4.4f, 11});
  addWay({4.2f, .9f}, {16, 2.6f});
  addWay({-4.2f, .9f}, {-16, 2.6f});
  addWay({1.4f, .7f}, {4.4f, 11});
}

Ref<ConveyorLayer> Sky::AddStream(Vec2 from, Vec2 to, float minInterval, float maxInterval) {
  const auto stream = Add<ConveyorLayer>(SeenAt(from, sceneryFarScale), SeenAt(to, nearScale));
  stream->minSpawnInterval = minInterval;
  stream->maxSpawnInterval = maxInterval;
  return stream;
}

Ref<ConveyorLayer> Sky::AddIslands(float side, const char* first) {
  const auto stream = AddStream({5.4f * side, horizon - .15f}, {23 * side, -3.6f}, 9, 14);
  Carry(*stream, first, 3.2f, 1.7f, Layer::Backdrop);
  Carry(*stream, "island", 2.4f, 1.7f, Layer::Backdrop);
  Carry(*stream, "sailboat", 1.7f, 1.7f, Layer::Backdrop);
  return stream;
}

Ref<ConveyorLayer> Sky::AddRipples(float side) {
  const auto stream = AddStream({4.5f * side, horizon - .3f}, {15 * side, -7}, .7f, 1.3f);
  for (int count = 0; count < 8; ++count) Carry(*stream, "ripples", .4f, 7.f, Layer::Backdrop, .8f);
  Scatter(stream, {11, .4f});
  return stream;
}

// They overtake the balloons, and so hide none for long.
Ref<ConveyorLayer> Sky::AddClouds(float side) {
  const auto stream = AddStream({2.4f * side, 1}, {17.5f * side, 3}, 2.5f, 4);
  for (int count = 0; count < 3; ++count) Carry(*stream, "cloud", 2.f, 8.f, Layer::Field, .9f);
  Scatter(stream, {6, 4});
  return stream;
}

}  // namespace Tandrel::RezivurArazide
