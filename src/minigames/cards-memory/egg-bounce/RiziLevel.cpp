#include "minigames/cards-memory/egg-bounce/RiziLevel.h"

#include "app-frame/scenery/Moving.h"
#include "engine/core/Time.h"
#include "engine/drawing/Line.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"
#include "foundation/tools/Lerp.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigames/cards-memory/egg-bounce/CaveThings.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::Rizi {

namespace {

constexpr float halfHeight = 4.35f, backWallX = -7.5f;
/// The walls are this thick so that a paddle can't squeeze an egg through one.
constexpr float wallThickness = 6;

/// Adds the view out of the cave's mouth, and returns the ship that is seen there.
Ref<SceneObject> AddWayOut(const Spot& place, float shipX) {
  const Ref<Panel> sky =
      place.Size(7.4f, 5.6f).Add<Panel>(Surface{.top = 0x8FD3F0_rgb, .bottom = 0xFFF1CF_rgb});
  sky->At({-.6f, 1.35f}).Add<Sprite>("cloud", .6f);
  sky->At({1.9f, .9f}).Add<Sprite>("cloud", .42f);
  const Ref<SceneObject> ship = sky->At({shipX, -.2f}).Add("Ship");
  ship->Add<Sprite>("boat", 1.25f)->Attach<Moving>(afloat);
  sky->At({0, -1.7f}).Add<Sprite>("waves", 1.9f)->color = 0x7FD0D6_rgb;
  sky->At({.5f, -2.1f}).Add<Sprite>("waves", 1.9f)->color = 0x4FB6C2_rgb;
  return ship;
}

Ref<SceneObject> AddPlank(const Spot& place, float degrees) {
  const Ref<Panel> plank = place.Size(2.1f, .42f).Add<Panel>(Theme::wood);
  plank->Attach<BoxCollider>(Vec2{2.1f, .42f});
  plank->Size(.3f, .3f).Add<Panel>(Theme::brass);
  plank->object().localAngles({0, 0, degrees});
  return plank->object();
}

}  // namespace

void RiziCaveColor::SetCaveColor(float value) {
  StopRoutine(_change);
  _change = StartRoutine(LerpColorRoutine(Clamp01(value)));
}

Routine RiziCaveColor::LerpColorRoutine(float value) {
  for (float t = 0; t < colorLerpTimeSeconds; t += Time::delta() * .5f) {
    _curGradientNormal = Lerp(_curGradientNormal, value, t);
    Paint();
    co_await NextFrame();
  }
}

void RiziCaveColor::Paint() {
  for (const Ref<Sprite>& sprite : caveSprites) sprite->color = caveColor.At(_curGradientNormal);
}

RiziLevel::RiziLevel(bool isOpenOnBothSides)
    : _caveColor(Attach<RiziCaveColor>()),
      _isOpenOnBothSides(isOpenOnBothSides),
      _middle(isOpenOnBothSides ? 0 : -2.2f) {
  constexpr float hottest = hottestScore / scoreAtEndOfGradient;
  _caveColor->caveColor = {{{0, 0x9CC8FF_rgb}, {hottest / 2, 0xFFE3F0_rgb}, {hottest, 0xFFC080_rgb}}};
  AddCave();
  AddRocks();
  AddMagic();
  _onboardingWall = Add("Onboarding wall");
  AddOnboardingWall(1);
  if (isOpenOnBothSides) AddOnboardingWall(-1);
  _caveColor->caveSprites.push_back(Add<Sprite>("cave-front", 14.4f));
  _eggGroup = At({_middle, 0}).Add("Eggs");
  SetupLevel(MinigameComplexity::Fun, false);
}

void RiziLevel::AddCave() {
  _ship = AddWayOut(At({-.8f, .2f}), _isOpenOnBothSides ? -1.6f : 1.2f);  // clear of the first egg
  _caveColor->caveSprites.push_back(Add<Sprite>("cave", 14.4f));
  At({-.8f, .2f}).Add<Sprite>("glow", 13)->color = (0xFFF3D6_rgb).Alpha(.16f);
  for (const float side : {-1, 1}) {
    At({0, side * (halfHeight + wallThickness / 2)}).Add<BoxCollider>(Vec2{40, wallThickness});
  }
  if (_isOpenOnBothSides) return;
  _caveColor->caveSprites.push_back(At({backWallX, 0}).Add<Sprite>("cave-wall", 12, Vec2{.9f, .5f}));
  At({backWallX - wallThickness / 2, 0}).Add<BoxCollider>(Vec2{wallThickness, 20});
}

// Obstacles stand far enough from a paddle for a child to react to an egg that bounces back off them.
void RiziLevel::AddRocks() {
  constexpr float floor = -4.5f;
  _funRocksGroup = At({_middle, 0}).Add("Fun rocks");
  _funRocksGroup->At({1.3f, floor}).Add<Bumper>("sleepy-rock", 1.8f);
  _funRocksGroup->At({-1.9f, floor}).Add<Bumper>("glow-mushrooms", 1.5f);

  _trickyRocksGroup = At({_middle, 0}).Add("Tricky rocks");
  _trickyRocksGroup->At({.2f, floor}).Add<Bumper>("crystals", 1.6f);
  _trickyRocksGroup->At({3, floor}).Add<Bumper>("sleepy-rock", 1.4f);
  _trickyRocksGroup->At({-1.9f, 4.85f}).Add<Bumper>("crystals", 1.8f)->object().localAngles({0, 0, 180});
}

void RiziLevel::AddMagic() {
  _blackholeGroup = At({_middle, 0}).Add("Black holes");
  for (const Vec2 place : {Vec2{-.4f, -1.7f}, {2.7f, 2.3f}}) {
    _blackholeGroup->At(Vec3(place)).Add<RiziBlackhole>();
  }

  // One above the other: side by side, they could pass an egg round and round for ever.
  _portalGroup = At({_middle, 0}).Add("Portals");
  const auto upper = _portalGroup->At({-2.7f, 1.7f}).Add<RiziPortal>();
  const auto lower = _portalGroup->At({-2.7f, -2.2f}).Add<RiziPortal>();
  upper->portalExit = lower->object();
  lower->portalExit = upper->object();

  _panelGroup = At({_middle, 0}).Add("Panels");
  AddPlank(_panelGroup->At({2.7f, .1f}), 0)->Attach<Spin>(25.f);
  if (!_isOpenOnBothSides) AddPlank(_panelGroup->At({-4.6f, -3.5f}), -45);
}

// The wall is a net, so close behind the paddle that no egg fits in between.
void RiziLevel::AddOnboardingWall(float side) {
  const Ref<SceneObject> net = _onboardingWall->At({side * (paddleX + .3f), 0}).Add("Net");
  net->localScale({side, 1, 1});
  net->Attach<BoxCollider>(Vec2{1, 20}, Vec2{.5f, 0});
  for (const int turn : {0, 1}) {
    const Ref<Line> mesh = net->Add<Line>(.05f);
    for (int knot = 0; knot < 21; ++knot) mesh->points.push_back({(knot + turn) % 2 * .6f, knot * .5f - 5});
    mesh->color = Theme::linen;
    net->Add<Line>(.1f, std::vector<Vec2>{{turn * .6f, -5}, {turn * .6f, 5}})->color = Theme::rope;
  }
}

void RiziLevel::SetupLevel(int complexityIndex, bool enableOnboardingWall) {
  const bool isFun = complexityIndex == MinigameComplexity::Fun;
  const bool isCrazy = complexityIndex == MinigameComplexity::Crazy;
  const bool isHarder = isCrazy || complexityIndex == MinigameComplexity::Tricky;
  _funRocksGroup->SetActive(isFun);
  _trickyRocksGroup->SetActive(isHarder);
  _blackholeGroup->SetActive(isHarder);
  _portalGroup->SetActive(isCrazy);
  _panelGroup->SetActive(isCrazy);
  _onboardingWall->SetActive(enableOnboardingWall);
  _eggSpawnPoints = {{-.6f, .4f}, {.5f, 2.3f}, {1.7f, -1.9f}};
  if (isFun) _eggSpawnPoints = {{0, .2f}};
}

void RiziGameElementsController::Flip() {
  const float side = MinigameVariables::isRightHanded->value() ? 1 : -1;
  object().localScale({side, 1, 1});
  for (const Ref<SceneObject>& exception : flipExceptions) {
    const Vec3 scale = exception->localScale();
    exception->localScale({side * std::abs(scale.x), scale.y, scale.z});
  }
}

}  // namespace Tandrel::Rizi
