#include "minigames/cards-memory/grumpy-moles/ZiduZezudorBurrows.h"

#include "engine/core/Random.h"
#include "engine/drawing/Sprite.h"
#include "minigames/cards-memory/grumpy-moles/ZiduZezudorMole.h"

namespace Tandrel::ZiduZezudor {

constexpr Vec2 burrowSize{ZiduZezudorBurrow::width, ZiduZezudorBurrow::height};

ZiduZezudorBurrow::ZiduZezudorBurrow(Vec3 position) {
  object().position(position);
  Attach<SortingGroup>(Layer::Field, -int(std::nearbyint(position.y * 100)));
  Add<Sprite>("burrow-back", height);
  _hole = At({0, 1.72f}).Add("Hole");
  _hole->bounds = Rect::Around({}, {3.7f, 4.4f});
  _hole->Attach<Mask>(1.2f);
  Add<Sprite>("burrow-front", height)->order = 5;
}

void ZiduZezudorBurrow::Spawn(ZiduZezudorMole& mole) {
  if (isOccupied()) return;
  _mole = mole;
  mole.object().SetParent(*_hole);
  mole.object().localPosition({0, -.7f});
  mole.onDespawn += {this, [this] { _mole = nullptr; }};
  mole.PopOut();
}

void ZiduZezudorBurrows::Spawn(const std::vector<Vec3>& points) {
  for (const Vec3 point : points) _burrows.push_back(Add<ZiduZezudorBurrow>(point));
}

void ZiduZezudorBurrows::Despawn() {
  for (const Ref<ZiduZezudorBurrow>& burrow : std::exchange(_burrows, {})) {
    if (burrow) burrow->object().Destroy();
  }
}

Ref<ZiduZezudorBurrow> ZiduZezudorBurrows::GetVacantBurrow() {
  Random::Shuffle(_burrows);
  for (const Ref<ZiduZezudorBurrow>& burrow : _burrows) {
    if (!burrow->isOccupied()) return burrow;
  }
  return {};
}

std::vector<Vec3> ZiduZezudorBurrowGridConfig::Points() const {
  const Vec2 step = burrowSize + Vec2{gridGapX, gridGapY};
  std::vector<Vec3> points;
  for (int row = 0; row < gridHeight; ++row) {
    for (int column = 0; column < gridWidth; ++column) {
      points.push_back(
          {(column - (gridWidth - 1) / 2.f) * step.x, ((gridHeight - 1) / 2.f - row) * step.y - .5f});
    }
  }
  return points;
}

Vec2 ZiduZezudorBurrowGridConfig::contentSize() const {
  return {burrowSize.x * 1.5f * gridWidth + gridGapX * (gridWidth + 1),
          burrowSize.y * 1.5f * gridHeight + gridGapY * (gridHeight + 1)};
}

}  // namespace Tandrel::ZiduZezudor
