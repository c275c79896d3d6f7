#include "minigames/runners-builders/island-hop/Archipelago.h"

#include "app-frame/scenery/Moving.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"
#include "foundation/collections/ListExtensions.h"
#include "foundation/movement/Gestures.h"
#include "minigames/runners-builders/island-hop/Route.h"

namespace Tandrel::VadodErorodude {

static constexpr float islandHeight = 4.3f, landRadius = 1.55f, portDistance = 2.85f;
static constexpr Color shade = 0x0F5468_rgb;

static Vec2 Towards(float degrees) { return {std::cos(degrees * pi / 180), std::sin(degrees * pi / 180)}; }

static Ref<Sprite> AddDecoration(const Spot& spot, const char* picture, float height, int order) {
  const auto sprite = spot.Add<Sprite>(picture, height);
  sprite->order = order;
  sprite->takesTouch = false;
  return sprite;
}

IslandPort::IslandPort(Ref<Island> island) : _island(island) {
  constexpr int dots = 10;
  _circleCollider->isTrigger = true;
  for (int dot = 0; dot < dots; ++dot) {
    At(Vec3(Towards(360.f * dot / dots) * .7f))
        .Size(.16f, .16f)
        .Add<Panel>(Surface{.top = white.Alpha(.85f), .radius = 99})
        ->order = 2;
  }
}

bool IslandPort::Contains(Vec2 place) const {
  return Length(place - object().position().xy()) <= _circleCollider->radius();
}

const GameElementRef& IslandPort::GetIslandGameElement() const { return _island->gameElement(); }

Island::Island(Drawing drawing, float portDegrees)
    : port(At(Vec3(Towards(portDegrees) * portDistance)).Add<IslandPort>(Ref(this))) {
  object().layer = LayerNamed(landLayer);
  Attach<CircleCollider>(landRadius)->isTrigger = true;
  AddDecoration(_look->At({0, 0, 0}), drawing.picture, islandHeight, 1)
      ->object()
      .localAngles({0, 0, portDegrees - drawing.pierDegrees});
}

void Island::SetupIsland(GameElementRef gameElement, float portRadius, HUDType hudType) {
  _gameElement = std::move(gameElement);
  port->SetPortRadius(portRadius);
  _board = _look->At({0, -port->object().localPosition().y / 3}).Add("Board");
  _board->Attach<SortingGroup>(Layer::Field, 8);
  if (hudType == HUDType::Image) {
    SetupIslandImage();
  } else {
    SetupIslandName();
  }
  Gestures::PopUp(*_look, .5f);
}

void Island::Cheer() {
  Gestures::Bump(*_look, .6f, .08f);
  const auto sparkle = Add<Particles>(ParticleStyles::sparkle);
  sparkle->order = 20;
  sparkle->Play();
}

void Island::SetupIslandName() {
  constexpr float room = 4.3f, margin = .5f;
  const std::string text = _gameElement->gPCText.text() + " <color=\"#A3909F\">island</color>";
  const float width =
      TextLayout(text, true).Measure(Theme::title, 0, Align::Centre).x / canvasUnitsPerFieldUnit;
  const float scale = std::min(1.f, room / width);
  _board->Size(width * scale + margin, 1.2f).Add<Panel>(Theme::board);
  _board->Add<Label>(text, Theme::title)->object().localScale(scale);
}

void Island::SetupIslandImage() {
  _board->Size(2.1f, 2.1f).Add<Panel>(Theme::board);
  _board->Add<Sprite>(_gameElement->image, 1.65f)->color = _gameElement->imageColor;
}

void Island::Close() {
  port->SetActive(false);
  if (_board) _board->Destroy();
}

// A finger that has missed the ship or the lifebuoy in a port doesn't mean the island.
void Island::OnPointerClick(Pointer& pointer) {
  if (!pointer.isOn(port->object())) onIslandClicked(_gameElement);
}

Archipelago::Archipelago() {
  boundsSize = size;
  const auto sea = AddDecoration(At({0, 0, 0}), "sea-above", size.y, -1);
  sea->size(size + Vec2(.04f, 0));  // no hairline shows between two pieces
  _sea = sea->object();
  const float side = Random::Range(0, 2) == 0 ? 1 : -1;
  AddIslands(side);
  AddObstacles(side);
  AddSky();
}

// The sea's drawing meets its neighbour's without a seam only when every second one is mirrored.
void Archipelago::OnCreate() { _sea->localScale({index % 2 == 0 ? 1.f : -1.f, 1, 1}); }

// The ports lie too far apart for the ship to be in two at once, and no island under a button.
void Archipelago::AddIslands(float side) {
  std::vector<Island::Drawing> drawings{
      {"isle-palms", 28}, {"isle-volcano", -6}, {"isle-village", 152}, {"isle-lighthouse", 208}};
  Random::Shuffle(drawings);
  const std::pair<Vec2, float> places[] = {
      {{-3.1f, -3.3f}, 50}, {{3.2f, 3.2f}, 250}, {{-3.4f, 3.2f}, 235}, {{3.3f, -3.3f}, 45}};
  for (const auto& [place, portDegrees] : places) {
    const auto island =
        At({place.x, place.y * side}).Add<Island>(drawings[_islands.size()], portDegrees * side);
    island->SetActive(false);
    _islands.push_back(island);
  }
}

void Archipelago::AddObstacles(float side) {
  const auto add = [&](Vec2 place, const char* picture, float height, int order) {
    const auto obstacle = At({place.x, place.y * side}).Add<Obstacle>();
    obstacle->Attach<CircleCollider>(.5f)->isTrigger = true;
    AddDecoration(obstacle->At({0, 0, 0}), picture, height, order);
    obstacle->SetActive(false);
    return obstacle;
  };
  for (const Vec2 place : {Vec2{-2.5f, 1}, {4.9f, 1}, {-6, -2}})
    _staticObstacles.push_back(add(place, "rocks-above", 1.6f, 2));

  _whale = add({.3f, 0}, "whale-above", 1.4f, 6);
  const auto spout =
      _whale->At({.45f, 0}).Add<Particles>(ParticleStyle{.colors = {white.Alpha(.9f), 0xD6F7F2_rgb},
                                                         .size = .17f,
                                                         .growth = 1.8f,
                                                         .count = 12,
                                                         .isEndless = true,
                                                         .life = .7f,
                                                         .speed = .9f});
  spout->order = 7;
  spout->Play();
}

void Archipelago::AddSky() {
  const Vec2 cloud{-.4f, Random::Range(0, 2) == 0 ? 6.3f : -6.3f};
  AddDecoration(At(Vec3(cloud - Vec2(.7f, 1.2f))), "cloud-above", 3, 3)->color = shade.Alpha(.16f);
  AddDecoration(At(Vec3(cloud)), "cloud-above", 3.3f, 14)->color.a = .94f;

  const auto gull = At({-8, -cloud.y * .6f}).Add("Gull");
  gull->localAngles({0, 0, -62});
  gull->Attach<Moving>(Moving::Way{.turn = 10, .seconds = 3});
  AddDecoration(gull->At({-.5f, -.75f}), "gull-above", .7f, 3)->color = shade.Alpha(.3f);
  AddDecoration(gull->At({0, 0, 0}), "gull-above", .85f, 15);
}

// The whale swims across the channel and back on a narrow oval, and leaves it free most of the time.
void Archipelago::OnPhysicsStep() {
  constexpr float lapSeconds = 18;
  constexpr Vec2 oval{.25f, 4.6f};
  if (!_whale->isActiveAndEnabled()) return;
  if (_areObstaclesMoving) _lap = std::fmod(_lap + Time::fixedDelta / lapSeconds, 1.f);
  const float degrees = 90 + 360 * _lap;
  _whale->object().localPosition(Vec2(.2f, 0) + Towards(degrees) * oval);
  Face(_whale->object(), Towards(degrees + 90) * Vec2(4 * oval.x, oval.y));
}

void Archipelago::SetupIslands(const RoundElements& roundElements) {
  const auto& [target, decoys] = First(roundElements.targets);
  GameElementSet elements{target};
  elements.insert(elements.end(), decoys.begin(), decoys.end());
  elements.resize(std::min(elements.size(), _islands.size()));
  const bool arePictures = std::ranges::all_of(elements, [](const auto& each) { return bool(each->image); });

  _activeIslands.assign(_islands.begin(), _islands.begin() + std::ssize(elements));
  Random::Shuffle(_activeIslands);
  for (size_t i = 0; i < elements.size(); ++i) {
    Island& island = *_activeIslands[i];
    island.SetActive(true);
    island.SetupIsland(elements[i], i == 0 ? correctIslandPortRadius : decoyIslandPortRadius,
                       arePictures ? Island::HUDType::Image : Island::HUDType::IslandName);
    // A picture's word would tell which island is the right one, and a decoy has none.
    if (!arePictures)
      island.onIslandClicked += {this, [this](GameElementRef element) { onIslandSelected(element); }};
  }
}

void Archipelago::CleanupIslands() {
  for (const Ref<Island>& island : _activeIslands) {
    island->Close();
    island->onIslandClicked = {};
  }
}

void Archipelago::ToggleStaticObstacles(bool isActive) {
  for (const Ref<Obstacle>& obstacle : _staticObstacles) obstacle->SetActive(isActive);
}

}  // namespace Tandrel::VadodErorodude
