#include "minigame/framework/levels/LevelGenerator.h"

#include "engine/core/Template.h"
#include "engine/drawing/View.h"
#include "engine/ui/Layout.h"
#include "minigame/framework/levels/LevelPieceProvider.h"

namespace Tandrel {

using Direction = LevelPiece::Direction;

/// The step on the grid for each `Direction`.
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
  for (size_t i = 0; i < _generatedPieces.size(); ++i) {  // the list grows during the loop
    if (_generatedPieces[i]) GenerateNeighbors(*_generatedPieces[i], false);
  }
}

void LevelGenerator2D::OnFrame() {
  std::erase(_generatedPieces, Ref<LevelPiece>());  // a game may destroy pieces that it has passed
  Pieces pieces = _roots;
  pieces.insert(pieces.end(), _generatedPieces.begin(), _generatedPieces.end());
  std::erase(pieces, Ref<LevelPiece>());
  if (pieces.empty()) return;

  // When no piece is in view, the nearest counts as seen, so that the field catches up with a camera that has
  // jumped.
  const Rect shown = view();
  const Ref<LevelPiece> nearest = std::ranges::min(pieces, {}, [&](const Ref<LevelPiece>& piece) {
    return shown.Overlaps(piece->bounds()) ? 0 : Length(piece->bounds().Centre() - shown.Centre());
  });
  const auto isSeen = [&](const Ref<LevelPiece>& piece) {
    return piece && (piece == nearest || shown.Overlaps(piece->bounds()));
  };
  for (const Ref<LevelPiece>& piece : pieces) {
    if (isSeen(piece)) {
      piece->SetActive(true);
      GenerateNeighbors(*piece, isInfiniteAtRuntime);
    } else if (piece->object().activeSelf() && !isPiecesAlwaysActive && !IsRootPiece(piece)) {
      piece->SetActive(std::ranges::any_of(piece->neighbors | std::views::values, isSeen));
    }
  }
}

Rect LevelGenerator2D::view() const { return View::Current().area(); }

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

Rect LevelGenerator3D::view() const { return WorldBounds(*bounds); }

}  // namespace Tandrel
