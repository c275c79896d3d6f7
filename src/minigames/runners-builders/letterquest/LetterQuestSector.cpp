#include "minigames/runners-builders/letterquest/LetterQuestSector.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/View.h"
#include "minigame/framework/levels/LevelPieceProvider.h"
#include "minigames/runners-builders/letterquest/LetterQuestObstacles.h"
#include "minigames/runners-builders/letterquest/LetterQuestTarget.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::LetterQuest {

static constexpr float standSpacing = 3.2f, middleStandX = -.4f;
static constexpr Vec2 wallSize{1, 40};

static Ref<Collider> AddSolid(const Spot& spot, Vec2 size, const std::string& layer) {
  const Ref<Collider> solid = spot.Add<BoxCollider>(size);
  solid->object().layer = LayerNamed(layer);
  return solid;
}

LetterQuestSector::LetterQuestSector() {
  std::vector heights{1.7f, 2.4f, 3.1f};  // the hero can walk under each letter
  Random::Shuffle(heights);
  for (int stand = 0; stand < 3; ++stand)
    AddStand({middleStandX + standSpacing * (stand - 1), heights[stand]});
  AddObstacle();

  _barrier = AddSolid(At({5.2f, 0}), wallSize, groundLayer);
  _idol = At({6.1f, 2.55f}).Add<SkeletonAnimation>("idol", 5.3f);
  _idol->Get<SortingGroup>()->order = 3;
  _idol->SetAnimation("sleep", true);
}

void LetterQuestSector::AddStand(Vec2 top) {
  constexpr Vec2 ledge{2.3f, .06f};
  AddSolid(At(top - Vec2{0, ledge.y / 2}), ledge, standLayer);
  At(top - Vec2{0, 2.25f}).Add<Sprite>("ruin", 5.07f)->order = 2;
  const Ref<Line> stalk = At(top).Add<Line>(.16f, std::vector<Vec2>{{0, 0}, {.06f, .4f}, {0, .8f}});
  stalk->color = 0x3F9150_rgb;
  stalk->order = 3;
  const Ref<Sprite> bud = At(top + Vec2{0, .95f}).Add<Sprite>("petals", 1.05f);
  bud->object().localScale({.56f, 1, 1});
  bud->color = 0xF6B8CE_rgb;
  bud->order = 4;
  _letterPlaces.push_back(top + Vec2{0, LetterQuestTarget::heightAboveStand});
}

// The way in stays clear, so that a child can read there in peace.
void LetterQuestSector::AddObstacle() {
  _obstacles = Add("Obstacles");
  const Spot between = _obstacles->At({middleStandX + standSpacing / 2, 0});
  switch (Random::Range(0, 3)) {
    case 0: between.Add<LetterQuestSentryObstacle>()->patrolAreaWidth = 1.6f; break;
    case 1: between.Add<FireObstacle>(); break;
    default: between.Add<SpikeObstacle>();
  }
}

void LetterQuestSector::OnEnabled() {
  SetupComplexity(MinigameVariables::complexityIndex->value());
  Listen(MinigameVariables::complexityIndex->onValueChanged, &LetterQuestSector::SetupComplexity);
}

std::vector<Vec3> LetterQuestSector::letterPositions() const {
  std::vector<Vec3> positions;
  for (const Vec3& place : _letterPlaces) positions.push_back(object().position() + place);
  Random::Shuffle(positions);
  return positions;
}

void LetterQuestSector::HideBarrier() {
  _barrier->SetActive(false);
  _idol->SetAnimation("wake");
  _idol->onComplete += {this, [this](int, const std::string&) { _idol->SetActive(false); }};
  AudioChannel::Play(FindEffect("letterquest-rumble"));
}

static const AssetOf<UniqueLevelPieceProvider> nextSector("LetterQuest next sector");

TEMPLATE(jungleSector, LevelPiece& piece) {
  piece.boundsSize = {LetterQuestSector::width, 10};
  piece.neighborsToGenerate[LevelPiece::Direction::Right] = nextSector;
  piece.Attach<LetterQuestSector>();
}

Trail::Trail() {
  nextSector->pieces = {jungleSector};
  nextSector->elementsHistorySize = 0;
  rootPieces = {At({0, groundY}).Add(jungleSector)};
  generationArea = {{}, {1, 0}};
  isGenerateImmediatelyAtStart = true;

  for (const std::string& layer : {groundLayer, pathLayer}) AddSolid(At({0, groundY - 2}), {20000, 4}, layer);
  _rearWall = AddSolid(Named("Rear wall"), wallSize, groundLayer)->object();
  CloseBehind(0);
  for (int half = 0; half < 2; ++half) {
    const Ref<Sprite> floor = Add<Sprite>("jungle-floor", 4.8f);
    floor->order = 4;
    _floor.push_back(floor->object());
  }
}

Ref<LetterQuestSector> Trail::GetSector(int index) const {
  const Ref<LevelPiece> piece = GetPiece(Vec2{float(index), 0});
  return piece ? piece->Get<LetterQuestSector>() : nullptr;
}

void Trail::CloseBehind(int index) {
  _rearWall->position({LetterQuestSector::width * std::max(index - 1, 0) - 9, 0});
  if (const auto passed = GetSector(index - 3); passed && index > 3) passed->object().Destroy();
}

// Every other picture of the floor is mirrored, so that their edges meet.
void Trail::OnLateFrame() {
  constexpr float floorWidth = 26;
  int tile = int(std::floor(View::Current().centre.x / floorWidth));
  for (const Ref<SceneObject>& floor : _floor) {
    floor->position({floorWidth * tile, groundY - 1.9f});
    floor->localScale({tile++ % 2 ? -1.001f : 1.001f, 1, 1});
  }
}

}  // namespace Tandrel::LetterQuest
