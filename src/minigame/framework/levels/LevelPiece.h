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
  OrderedMap<Direction, Ref<LevelPieceProvider>> neighborsToGenerate;  ///< Who chooses what lies on a side.

  // Its generator sets these, before the first hook of a new piece.
  Vec2 generatorPosition;  ///< On the grid around its root, y up.
  int index = 0;           ///< A root's place among the roots; else its parent's and one.
  Ref<LevelPiece> root, parent;
  std::map<Direction, Ref<LevelPiece>> neighbors;

  Rect bounds() const { return Rect::Around(object().position().xy() + boundsOffset, boundsSize); }
};

}  // namespace Tandrel
