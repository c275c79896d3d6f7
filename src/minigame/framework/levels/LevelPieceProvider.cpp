#include "minigame/framework/levels/LevelPieceProvider.h"

namespace Tandrel {

Ref<LevelPiece> UniqueLevelPieceProvider::GetLevelPiece() {
  if (!_uniqueRandomizer) _uniqueRandomizer.emplace(pieces, elementsHistorySize);
  return _uniqueRandomizer->GetUniqueItem();
}

Ref<LevelPiece> LevelPieceSet::GetRandomPiece(const std::string& type) const {
  for (const LevelPieceType& kind : types) {
    if (kind.type.value() == type) return RandomItem(kind.pieces);
  }
  return {};
}

}  // namespace Tandrel
