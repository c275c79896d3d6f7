#pragma once

#include <optional>

#include "foundation/collections/UniqueRandomizer.h"
#include "foundation/variables/GenericReference.h"
#include "minigame/framework/levels/LevelPiece.h"

namespace Tandrel {

/// Chooses the template of the next piece.
class LevelPieceProvider : public Asset {
 public:
  virtual Ref<LevelPiece> GetLevelPiece() = 0;
};

/// Chooses at random, but none of the last `elementsHistorySize` pieces.
class UniqueLevelPieceProvider : public LevelPieceProvider {
 public:
  std::vector<Ref<LevelPiece>> pieces;
  int elementsHistorySize = 3;

  Ref<LevelPiece> GetLevelPiece() override;

 private:
  std::optional<UniqueRandomizer<Ref<LevelPiece>>> _uniqueRandomizer;
};

/// Asks the provider that is listed for the present value of `index`, such as the round or the complexity.
class IndexBasedLevelPieceProvider : public LevelPieceProvider {
 public:
  IntReference index;
  OrderedMap<int, Ref<LevelPieceProvider>> pieces;

  Ref<LevelPiece> GetLevelPiece() override { return pieces.At(index)->GetLevelPiece(); }
};
using ComplexityBasedLevelPieceProvider = IndexBasedLevelPieceProvider;

/// Pieces sorted by kind.
class LevelPieceSet : public Asset {
 public:
  struct LevelPieceType {
    StringReference type;
    std::vector<Ref<LevelPiece>> pieces;
  };
  std::vector<LevelPieceType> types;

  /// Nothing for a type that the set doesn't have.
  Ref<LevelPiece> GetRandomPiece(const std::string& type) const;
};

}  // namespace Tandrel
