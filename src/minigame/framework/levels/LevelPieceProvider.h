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

/// At random, and none that has come up lately.
class UniqueLevelPieceProvider : public LevelPieceProvider {
 public:
  std::vector<Ref<LevelPiece>> pieces;
  int elementsHistorySize = 3;

  Ref<LevelPiece> GetLevelPiece() override;

 private:
  std::optional<UniqueRandomizer<Ref<LevelPiece>>> _uniqueRandomizer;
};

/// Leaves it to the provider for a variable's present value: the round, say, or the complexity.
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

  /// Nothing for a kind that it lacks.
  Ref<LevelPiece> GetRandomPiece(const std::string& type) const;
};

}  // namespace Tandrel
