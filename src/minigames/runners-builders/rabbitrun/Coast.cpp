#include "minigames/runners-builders/rabbitrun/Coast.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenery/Moving.h"
#include "engine/core/App.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/View.h"
#include "engine/physics/Collider.h"
#include "foundation/movement/Gestures.h"
#include "minigame/framework/levels/LevelPieceProvider.h"
#include "minigames/runners-builders/rabbitrun/InteractableSpawner.h"
#include "minigames/runners-builders/rabbitrun/Interactables.h"
#include "minigames/runners-builders/rabbitrun/Layouts.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunMinigameData.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunPlayer.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::RabbitRun {

// A piece has its place at the upper left corner of its ledge.
constexpr float pieceLength = 20, ledgeLength = 17, waterMiddle = (ledgeLength + pieceLength) / 2;

static const AssetOf<IndexBasedLevelPieceProvider> nextPiece("RabbitRun next piece");
static const AssetOf<PoolHolder> interactablePool("RabbitRun pool");
static const AssetOf<InteractableSpawnerSet> interactableTemplates("RabbitRun interactables");

static void AddCarrots(Item& item, const std::vector<float>& angles, float height) {
  item.Attach<CircleCollider>(height / 2)->isTrigger = true;
  item.Attach<SortingGroup>(Layer::Field, 15);
  item.myCarrotJuice->look->Add<Sprite>("glow", 2 * height);  // sets it off from the ship
  for (const float angle : angles) {
    item.myCarrotJuice->look->Add<Sprite>("carrot", height)->object().localAngles({0, 0, angle});
  }
}

TEMPLATE(oneCarrot, Carrot& carrot) { AddCarrots(carrot, {12}, 1.1f); }

TEMPLATE(carrotsWithBow, CarrotBundle& bundle) {
  AddCarrots(bundle, {38, -14, 12}, 1.4f);
  bundle.myCarrotJuice->look->At({.02f, .14f}).Add<Sprite>("ribbon-bow", .7f);
}

// Its place is half a cell above the ground. Only its middle hurts, so that a near miss is none.
TEMPLATE(strollingTortoise, Obstacle& tortoise) {
  tortoise.Attach<BoxCollider>(Vec2{.5f, .5f}, Vec2{0, -.25f})->isTrigger = true;
  tortoise.platformCollider = tortoise.At({0, .25f}).Add<BoxCollider>(Vec2{1.4f, .06f});
  tortoise.platformCollider->object().layer = LayerNamed(platformLayer);
  tortoise.jumpCollider = tortoise.At({.7f, 3.5f}).Add<ObstacleJump>()->Attach<BoxCollider>(Vec2{.2f, 6});
  tortoise.jumpCollider->isTrigger = true;

  tortoise.At({.1f, -.48f}).Add<Sprite>("soft-shadow", .36f)->order = 9;
  tortoise.mySkeleton = tortoise.At({.1f, .08f}).Add<SkeletonAnimation>("tortoise", 1.25f);
  tortoise.mySkeleton->Get<SortingGroup>()->order = 10;
  tortoise.idleAnimation = "stroll";
  tortoise.hitAnimation = "hide";
}

/// The tile that stands for copies of the template.
static Ref<Tile> TileFor(const Ref<SceneObject>& original) {
  const Ref<PlatformPlaceholderTile> tile = AssetOf<PlatformPlaceholderTile>(original->name());
  const Ref<SceneObjectArray> templates = AssetOf<SceneObjectArray>(original->name());
  templates->items = {original};
  tile->type = AssetOf<InteractableType>(original->name());
  interactableTemplates->items[tile->type] = templates;
  return tile;
}

namespace {

/// What the letters of a layout stand for.
struct Legend {
  const std::map<char, Ref<Tile>> tiles{
      {'c', TileFor(oneCarrot)}, {'B', TileFor(carrotsWithBow)}, {'T', TileFor(strollingTortoise)}};
};

}  // namespace

static void AddLayouts(LevelPiece& piece, const std::vector<Layouts::Rows>& layouts) {
  const Ref<InteractableSpawner> spawner = piece.Attach<InteractableSpawner>();
  spawner->interactableSpawnerSet = interactableTemplates;
  spawner->poolHolder = interactablePool;
  for (const Layouts::Rows& rows : layouts) {
    const Ref<Tilemap> map = piece.Add<Tilemap>();
    map->SetTiles(rows, RunState<Legend>().tiles);
    map->Attach<HideRendererOnStart>();
    spawner->placeholders.push_back(map->Attach<InteractablePlaceholder>());
  }
}

static void AddGround(LevelPiece& piece, std::vector<Vec2> outline) {
  piece.Add<PolygonCollider>(std::move(outline))->object().layer = LayerNamed(groundLayer);
}

/// Something to see in the soil.
static void AddBurrow(LevelPiece& piece) {
  const float x = Random::Range(4.f, 9.f);
  if (Random::Range(0, 3) == 0) {
    piece.At({x, -2.2f}).Add<Sprite>("mole-den", 2.55f)->order = 2;
    const auto mole = piece.At({x - .15f, -2.25f}).Add<SkeletonAnimation>("mole", 1.75f);
    mole->Get<SortingGroup>()->order = 3;
    mole->SetAnimation("happy", true);
  }
  const Ref<Sprite> fossil = piece.At({x + 4.5f, Random::Range(-2.9f, -2.f)}).Add<Sprite>("spiral-shell", 1);
  fossil->object().localAngles({0, 0, Random::Range(0.f, 360.f)});
  fossil->order = 2;
  fossil->color = 0xC99A86_rgb;
}

/// Gives the piece its cliff. `firmLength` is how far the ground holds: across the water, if that is bridged.
static void AddLedge(LevelPiece& piece, float firmLength) {
  constexpr float depth = 8;
  piece.boundsSize = {pieceLength, 2 * depth};
  piece.boundsOffset = {pieceLength / 2, 0};
  piece.neighborsToGenerate[LevelPiece::Direction::Right] = nextPiece;
  piece.At({ledgeLength / 2, -3.38f}).Add<Sprite>("coast-ledge", 7.8f)->order = 1;
  AddGround(piece, {{0, 0}, {0, -depth}, {firmLength, -depth}, {firmLength, 0}});
  AddBurrow(piece);
}

static void BuildMeadow(LevelPiece& piece, const std::vector<Layouts::Rows>& layouts) {
  AddLedge(piece, pieceLength);
  piece.At({waterMiddle, .25f}).Add<Sprite>("coast-bridge", 1.7f)->order = 4;
  AddLayouts(piece, layouts);
}

static void BuildInlet(LevelPiece& piece, const std::vector<Layouts::Rows>& layouts) {
  AddLedge(piece, ledgeLength);
  piece.At({waterMiddle, 0}).Add<Whale>();
  AddLayouts(piece, layouts);
}

TEMPLATE(bareMeadow, LevelPiece& piece) { BuildMeadow(piece, {}); }
TEMPLATE(tutorialMeadow, LevelPiece& piece) { BuildMeadow(piece, Layouts::tutorial); }
TEMPLATE(carrotMeadow, LevelPiece& piece) { BuildMeadow(piece, Layouts::carrots); }
TEMPLATE(tortoiseMeadow, LevelPiece& piece) { BuildMeadow(piece, Layouts::oneTortoise); }
TEMPLATE(busyMeadow, LevelPiece& piece) { BuildMeadow(piece, Layouts::twoTortoises); }
TEMPLATE(calmInlet, LevelPiece& piece) { BuildInlet(piece, Layouts::water); }
TEMPLATE(busyInlet, LevelPiece& piece) { BuildInlet(piece, Layouts::tortoiseAndWater); }

TEMPLATE(hillMeadow, LevelPiece& piece) {
  BuildMeadow(piece, Layouts::hill);
  piece.At({8.5f, .55f}).Add<Sprite>("coast-hill", 1.9f)->order = 4;
  AddGround(piece, {{4, 0}, {13, 0}, {12, 1}, {5, 1}});
}

/// A provider that picks among these pieces at random, and avoids the latest ones.
static Ref<LevelPieceProvider> AnyOf(const std::string& name, std::vector<Ref<LevelPiece>> pieces) {
  const Ref<UniqueLevelPieceProvider> provider = AssetOf<UniqueLevelPieceProvider>("RabbitRun " + name);
  provider->elementsHistorySize = int(pieces.size()) / 2;
  provider->pieces = std::move(pieces);
  return provider;
}

static Ref<LevelPieceProvider> PiecesOfTheLevels(bool hasHills) {
  const std::string name = hasHills ? "hilly level" : "even level";
  const Ref<ComplexityBasedLevelPieceProvider> levels =
      AssetOf<ComplexityBasedLevelPieceProvider>("RabbitRun " + name);
  levels->index = MinigameVariables::complexityIndex;
  int level = 0;
  for (std::vector<Ref<LevelPiece>> pieces :
       {std::vector<Ref<LevelPiece>>{carrotMeadow, tortoiseMeadow, calmInlet},
        {tortoiseMeadow, calmInlet, busyInlet},
        {tortoiseMeadow, busyMeadow, busyInlet}}) {
    if (hasHills) pieces.push_back(hillMeadow);
    levels->pieces[level] = AnyOf(name + std::to_string(level), pieces);
    ++level;
  }
  return levels;
}

Coast::Coast(bool hasHills) : platformIndex(AssetOf<IntVariable>("RabbitRun platform index")) {
  platformIndex->SetValue(int(PlatformIndex::Start));
  nextPiece->index = platformIndex;
  const auto flat = AnyOf("flat", {bareMeadow}), obstacle = AnyOf("obstacle", {tortoiseMeadow});
  for (const auto& [index, provider] : {std::pair{PlatformIndex::Start, flat},
                                        {PlatformIndex::Game, PiecesOfTheLevels(hasHills)},
                                        {PlatformIndex::Flat, flat},
                                        {PlatformIndex::Carrot, AnyOf("tutorial", {tutorialMeadow})},
                                        {PlatformIndex::Haystack, obstacle},
                                        {PlatformIndex::Barricade, obstacle}}) {
    nextPiece->pieces[int(index)] = provider;
  }

  interactablePool->pool = Add<Pool>();
  rootPieces = {At({-14, groundY}).Add(bareMeadow)};
  generationArea = {{}, {1, 0}};
  isGenerateImmediatelyAtStart = true;
}

void Coast::OnLateFrame() {
  Discard([](Rect piece, Rect view) { return piece.max.x < view.min.x - pieceLength / 2; });
}

void Coast::DiscardPiecesAhead() {
  Discard([](Rect piece, Rect view) { return piece.min.x > view.max.x; });
}

void Coast::Discard(const std::function<bool(Rect, Rect)>& isUnwanted) {
  const Rect view = View::Current().area();
  for (const auto& child : object().children()) {
    const Ref<LevelPiece> piece = child->Get<LevelPiece>();
    if (piece && !IsRootPiece(piece) && isUnwanted(piece->bounds(), view)) child->Destroy();
  }
}

Whale::Whale() {
  constexpr float depth = 30, top = -.8f;
  Attach<BoxCollider>(Vec2{pieceLength - ledgeLength, depth}, Vec2{0, top - depth / 2})->isTrigger = true;
  _body = At({0, -1.05f}).Add<Sprite>("coast-whale", 2.5f);
  _body->order = -2;
  _body->Attach<Moving>(afloat);
  _spray = At({0, -.6f}).Add<Particles>(ParticleStyle{.colors = {white, 0xBFEFF5_rgb, 0x7CD8E6_rgb},
                                                      .size = .35f,
                                                      .count = 40,
                                                      .seconds = .2f,
                                                      .life = .8f,
                                                      .speed = 11,
                                                      .spread = 50,
                                                      .gravity = 12});
  _spray->order = 25;
}

void Whale::OnTriggerEnter(Collider& other) {
  if (!other.Get<RabbitRunPlayer>()) return;
  Gestures::Bump(_body->object(), .5f, .2f);
  _spray->Play();
  AudioChannel::Play(FindEffect("rabbitrun-spout"));
  OnTriggerStay(other);
}

void Whale::OnTriggerStay(Collider& other) {
  if (const auto rabbit = other.Get<RabbitRunPlayer>()) rabbit->Toss(groundY + .6f);
}

}  // namespace Tandrel::RabbitRun
