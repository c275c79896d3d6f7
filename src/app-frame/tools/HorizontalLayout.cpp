#include "app-frame/tools/HorizontalLayout.h"

namespace Zelmor {

std::vector<Vec3> HorizontalLayout::GetPositions(const std::vector<Rect>& pieces, Vec3 pivot) const {
  if (pieces.empty()) return {};
  std::vector<Vec3> positions{pivot};
  for (size_t i = 1; i < pieces.size(); ++i) {
    if (alignment == Centre) positions[0].x -= (pieces[i].Width() + spacing) / 2;
  }
  for (size_t i = 1; i < pieces.size(); ++i) {
    const float step = pieces[i - 1].Width() / 2 + spacing + pieces[i].Width() / 2;
    positions.push_back({positions[i - 1].x + step, pivot.y});
  }
  return positions;
}

}  // namespace Zelmor
