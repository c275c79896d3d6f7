#pragma once

#include "engine/drawing/Visual.h"
#include "foundation/Names.h"

namespace Tandrel {

/// A card, piece or slot of the builder games: a rectangle that is sized to what it holds.
class BuilderPiece : public Component {
 public:
  Vec2 minimumRectSize{2, 2}, rectSizePadding{1, 1};
  /// They are sized with the piece and take its opacity.
  std::vector<Ref<Visual>> backgrounds;

  Event<float> alphaEvent;  ///< With each new opacity.

  float alpha() const { return _alpha; }
  void alpha(float value);
  /// In its own coordinates.
  Vec2 size() const { return object().bounds.Size(); }
  /// Makes the piece and its backgrounds large enough for content of that size.
  void SetRectValues(Vec2 contentSize);

  /// A golden rim shows a child who is stuck that this is the answer.
  bool isGlowing() const { return bool(_glow); }
  void isGlowing(bool value);

 private:
  Ref<Visual> _glow;
  float _alpha = 1;
};

/// Where pieces stand side by side; all of them shrink until the row fits its room.
struct BuilderRow {
  template <std::derived_from<BuilderPiece> Piece>
  BuilderRow(const std::vector<Ref<Piece>>& pieces, float spacing, float room, float largestScale = 1) {
    for (const Ref<Piece>& piece : pieces) {
      offsets.push_back(width + piece->size().x / 2);
      width += piece->size().x + spacing;
    }
    width -= spacing;
    if (!pieces.empty()) scale = std::min(largestScale, room / width);
    for (float& offset : offsets) offset = (offset - width / 2) * scale;
    width *= scale;
  }

  std::vector<float> offsets;  ///< From the row's middle to that of each piece.
  float scale = 1, width = 0;
};

}  // namespace Tandrel
