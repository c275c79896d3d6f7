#pragma once

#include <map>

#include "engine/core/Component.h"
#include "engine/data/OrderedMap.h"
#include "foundation/Names.h"

namespace Tandrel {

class LevelPieceProvider;

/// A rectangle of a play field that is laid edge to edge with others.
class LevelPiece : public Component {
 public:
  enum class Direction { Up, Down, Left, Right, UpLeft, UpRight, DownLeft, DownRight };

  Vec2 boundsOffset, boundsSize;
  /// For each side, the provider that chooses the neighbour there.
  OrderedMap<Direction, Ref<LevelPieceProvider>> neighborsToGenerate;

  // The generator sets these before the first hook of a new piece.
  Vec2 generatorPosition;  ///< The piece's cell, counted from its root, with y up.
  int index = 0;  ///< For a root, its place among the roots; for any other piece, its parent's index plus 1.
  Ref<LevelPiece> root, parent;
  std::map<Direction, Ref<LevelPiece>> neighbors;

  Rect bounds() const { return Rect::Around(object().position().xy() + boundsOffset, boundsSize); }
};

}  // namespace Tandrel
