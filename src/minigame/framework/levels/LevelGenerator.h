#pragma once

#include "minigame/framework/levels/LevelPiece.h"

namespace Tandrel {

/// Grows a play field from root pieces that stand in the scene. A piece in view gets the neighbours that it
/// asks for; one that is out of view with all its neighbours is switched off until they come back.
class LevelGenerator2D : public Component {
 public:
  std::vector<Ref<LevelPiece>> rootPieces;
  Rect generationArea;              ///< The grid cells that may be filled, edges included.
  bool isInfiniteAtRuntime = true;  ///< Pieces in view get neighbours beyond `generationArea` too.
  bool isPiecesAlwaysActive = false;
  bool isGenerateImmediatelyAtStart = false;

  /// Makes the root pieces ready; no piece is generated before this call.
  void InitializeRootPieces();
  /// Initializes the root pieces and fills the whole `generationArea`.
  void GenerateImmediately();
  /// Destroys all generated pieces; the roots stay.
  void Clear();

  // Both return the earliest generated piece that matches, else a matching root, else nothing.
  Ref<LevelPiece> GetPiece(Vec2 generatorPosition) const;
  Ref<LevelPiece> GetPiece(int index) const;
  bool IsRootPiece(const Ref<LevelPiece>& piece) const;
  /// The replacement takes over a generated piece's place on the grid and its neighbours.
  void ReplacePiece(Ref<LevelPiece> toReplace, const Ref<LevelPiece>& replacement);

 protected:
  void OnFirstFrame() override;

 private:
  using Pieces = std::vector<Ref<LevelPiece>>;

  void OnFrame() override;
  virtual Rect view() const;
  void GenerateNeighbors(LevelPiece& piece, bool isInfinite);
  Ref<LevelPiece> Generate(LevelPiece& parent, Vec2 step, const Ref<LevelPiece>& original);
  Ref<LevelPiece> Find(const std::function<bool(const LevelPiece&)>& fits) const;

  Pieces _roots, _generatedPieces;
};

/// Grows a field that is seen through a window of its own, not by the whole camera. Pieces below the window
/// are cut off at its edges.
class LevelGenerator3D : public LevelGenerator2D {
 public:
  Ref<SceneObject> bounds;  ///< The window; the size of its visual is the area in view.

 private:
  void OnFirstFrame() override;
  Rect view() const override;
};

}  // namespace Tandrel
