#pragma once

#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Builder.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Where the pieces of a row stand in the play field, such as the cards of a word.
class HorizontalLayout : public Asset {
 public:
  float spacing = 0;
  Anchor alignment = Left;  ///< With Centre the row's middle lies on the pivot, otherwise the first piece's.

  /// Returns where the middle of each piece goes.
  std::vector<Vec3> GetPositions(const std::vector<Rect>& pieces, Vec3 pivot) const;
};

}  // namespace Zelmor
