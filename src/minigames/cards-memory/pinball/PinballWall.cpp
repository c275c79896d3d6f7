#include "minigames/cards-memory/pinball/PinballWall.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigames/cards-memory/pinball/PinballBall.h"

namespace Tandrel::Pinball {

static const ParticleStyle gasp{
    .colors = {white.Alpha(.6f)}, .size = .16f, .growth = 1.5f, .count = 9, .life = .7f, .gravity = -2};

PinballWall::PinballWall(PinballWallType type, Vec2 size) : wallType(type) { Attach<BoxCollider>(size); }

void PinballWall::Initialize(int lives, bool isDestructible) {
  _currentLives = lives;
  _isDestructible = isDestructible && wallType == PinballWallType::Floor;
  _glowAlpha = 0;
  if (_isDestructible) onLivesChanged(lives);
}

void PinballWall::OnFrame() {
  if (glowSprite) glowSprite->color = white.Alpha(_glowAlpha);
  if (_glowAlpha > 0) _glowAlpha = Clamp01(_glowAlpha - Time::delta() / glowDuration);
}

void PinballWall::OnCollisionEnter(Collider& other) {
  if (!other.Get<PinballBall>()) return;
  onWallHit(wallType);
  if (glowDuration > 0) _glowAlpha = 1;
  if (_isDestructible) DeductLives();
}

void PinballWall::DeductLives() {
  onLivesChanged(--_currentLives);
  if (_currentLives > 0) return;
  onWallDisable();
  SetActive(false);
}

Ref<PinballWall> PinballMinigameWalls::AddWall(PinballWallType type, Rect area) {
  return walls.emplace_back(At(area.Centre()).Add<PinballWall>(type, area.Size()));
}

void PinballMinigameWalls::SetupWalls() {
  const int level = _complexity->index();
  _isWallDestructible = level > MinigameComplexity::Fun;
  if (_isWallDestructible) _wallLives = level == MinigameComplexity::Tricky ? trickyLives : crazyLives;
  for (const Ref<PinballWall>& wall : walls) wall->Initialize(_wallLives, _isWallDestructible);
}

void PinballMinigameWalls::EnableWalls() {
  for (const Ref<PinballWall>& wall : walls) {
    if (wall->object().activeSelf()) continue;
    wall->SetActive(true);
    wall->Initialize(_wallLives, _isWallDestructible);
  }
}

PinballPin::PinballPin() : SkeletonAnimation("puffer", 1.75f), _bumpVFX(Add<Particles>(gasp)) {
  Attach<CircleCollider>(.43f);
  timeScale = Random::Range(.85f, 1.15f);  // so that the pins don't all breathe in step
  SetAnimation("asleep", true);
}

void PinballPin::OnCollisionEnter(Collider& other) {
  if (!other.Get<PinballBall>()) return;
  _bumpVFX->Play();
  SetAnimation("bump");
  AddAnimation("asleep", true);
}

}  // namespace Tandrel::Pinball
