#include "minigame/framework/levels/LevelGenerator.h"

#include "engine/core/Template.h"
#include "engine/drawing/View.h"
#include "engine/ui/Layout.h"
#include "minigame/framework/levels/LevelPieceProvider.h"

namespace Tandrel {

using Direction = LevelPiece::Direction;

/// On the grid, for each direction.
constexpr std::array<Vec2, 8> steps{{{0, 1}, {0, -1}, {-1, 0}, {1, 0}, {-1, 1}, {1, 1}, {-1, -1}, {1, -1}}};

static void Link(LevelPiece& piece, Direction side, LevelPiece& neighbor) {
  piece.neighbors[side] = neighbor;
  neighbor.neighbors[Direction(IndexOf(steps, -steps[int(side)]))] = piece;
}

void LevelGenerator2D::OnFirstFrame() {
  if (isGenerateImmediatelyAtStart) GenerateImmediately();
}

void LevelGenerator2D::InitializeRootPieces() {
  _roots.clear();
  for (const Ref<LevelPiece>& root : rootPieces) {
    if (!root->object().isInScene()) {
      Log::Error("A root piece must not be a template object: " + root->object().name());
      continue;
    }
    root->root = root;
    root->index = int(_roots.size());
    _roots.push_back(root);
    root->SetActive(true);
  }
}

void LevelGenerator2D::GenerateImmediately() {
  InitializeRootPieces();
  for (const Ref<LevelPiece>& root : _roots) GenerateNeighbors(*root, false);
  for (size_t i = 0; i < _generatedPieces.size(); ++i) {  // it grows meanwhile
    if (_generatedPieces[i]) GenerateNeighbors(*_generatedPieces[i], false);
  }
}

void LevelGenerator2D::OnFrame() {
  Pieces awake;
  for (const Pieces* pieces : {&_roots, &_generatedPieces}) {
    std::ranges::copy_if(*pieces, std::back_inserter(awake),
                         [](const Ref<LevelPiece>& piece) { return piece && piece->isActiveAndEnabled(); });
  }
  for (const Ref<LevelPiece>& piece : awake) {
    if (IsInView(piece->bounds())) {
      GenerateNeighbors(*piece, isInfiniteAtRuntime);
    } else if (!isPiecesAlwaysActive && !IsRootPiece(piece) && !IsAnyNeighborInView(*piece)) {
      piece->SetActive(false);
    }
  }
}

bool LevelGenerator2D::IsInView(Rect area) const { return View::Current().area().Overlaps(area); }

bool LevelGenerator2D::IsAnyNeighborInView(const LevelPiece& piece) const {
  return std::ranges::any_of(piece.neighbors | std::views::values, [this](const Ref<LevelPiece>& other) {
    return other && IsInView(other->bounds());
  });
}

void LevelGenerator2D::GenerateNeighbors(LevelPiece& piece, bool isInfinite) {
  for (const auto& [side, neighbor] : piece.neighbors) {
    if (neighbor) neighbor->SetActive(true);
  }
  for (const auto& [side, provider] : piece.neighborsToGenerate) {
    const Vec2 step = steps[int(side)], cell = piece.generatorPosition + step;
    if (piece.neighbors[side] || !(isInfinite || generationArea.Contains(cell))) continue;
    const Ref<LevelPiece> present = Find(
        [&](const LevelPiece& other) { return other.root == piece.root && other.generatorPosition == cell; });
    Link(piece, side, present ? *present : *Generate(piece, step, provider->GetLevelPiece()));
  }
}

Ref<LevelPiece> LevelGenerator2D::Generate(LevelPiece& parent, Vec2 step, const Ref<LevelPiece>& original) {
  const Ref<LevelPiece> made =
      Copy<LevelPiece>(original, parent.root->object().parent(), [&](LevelPiece& piece) {
        piece.object().name(original->object().name());
        piece.object().position(parent.object().position() +
                                step * (parent.boundsSize + piece.boundsSize) / 2);
        piece.generatorPosition = parent.generatorPosition + step;
        piece.index = parent.index + 1;
        piece.root = parent.root;
        piece.parent = parent;
      });
  _generatedPieces.push_back(made);
  return made;
}

void LevelGenerator2D::Clear() {
  for (const Ref<LevelPiece>& root : _roots) root->neighbors.clear();
  for (const Ref<LevelPiece>& piece : std::exchange(_generatedPieces, {})) {
    if (piece) piece->object().Destroy();
  }
}

Ref<LevelPiece> LevelGenerator2D::Find(const std::function<bool(const LevelPiece&)>& fits) const {
  for (const Pieces* pieces : {&_generatedPieces, &rootPieces}) {
    for (const Ref<LevelPiece>& piece : *pieces) {
      if (piece && fits(*piece)) return piece;
    }
  }
  return {};
}

Ref<LevelPiece> LevelGenerator2D::GetPiece(Vec2 generatorPosition) const {
  return Find([=](const LevelPiece& piece) { return piece.generatorPosition == generatorPosition; });
}

Ref<LevelPiece> LevelGenerator2D::GetPiece(int index) const {
  return Find([=](const LevelPiece& piece) { return piece.index == index; });
}

bool LevelGenerator2D::IsRootPiece(const Ref<LevelPiece>& piece) const { return Contains(rootPieces, piece); }

void LevelGenerator2D::ReplacePiece(Ref<LevelPiece> toReplace, const Ref<LevelPiece>& replacement) {
  const auto listed = std::ranges::find(_generatedPieces, toReplace);
  if (listed == _generatedPieces.end()) return;
  *listed = replacement;
  replacement->boundsOffset = toReplace->boundsOffset;
  replacement->boundsSize = toReplace->boundsSize;
  replacement->neighborsToGenerate = toReplace->neighborsToGenerate;
  replacement->generatorPosition = toReplace->generatorPosition;
  replacement->index = toReplace->index;
  replacement->root = toReplace->root;
  replacement->parent = toReplace->parent;
  for (const auto& [side, neighbor] : std::exchange(toReplace->neighbors, {})) {
    if (neighbor) Link(*replacement, side, *neighbor);
  }
}

void LevelGenerator3D::OnFirstFrame() {
  if (!bounds->Get<Visual>()) return Log::Error("Bounds renderer is missing");
  bounds->GetOrAttach<Mask>();
  LevelGenerator2D::OnFirstFrame();
}

bool LevelGenerator3D::IsInView(Rect area) const { return WorldBounds(*bounds).Overlaps(area); }

}  // namespace Tandrel
