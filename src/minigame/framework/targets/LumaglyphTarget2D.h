#pragma once

#include "minigame/framework/targets/SpriteTarget2D.h"

namespace Zelmor {
class Lumaglyph;
}

namespace Tandrel {

/// A target that shows its element's word, on a sprite group that grows with it.
///
///   TEMPLATE(wordCard, LumaglyphTarget2D& card) {
///     card.Attach<SpriteGroup>()->sizeTargets = {card.Add<Panel>(Theme::page)};
///     card.Attach<BoxCollider>();
///     card.lumaglyph(card.Add<Lumaglyph>());
///   }
class LumaglyphTarget2D : public SpriteTarget2D {
 public:
  /// How the group is sized. A side that neither follows the word nor has limits stays as it is.
  struct Sizing {
    /// An auto-sized side is the word's size plus one unit; any other starts from 0.
    bool isAutoSizeWidth = true, isAutoSizeHeight = false;
    Vec2 padding;  ///< Added to both sides, before the limits apply.
    bool isConstraintWidth = true, isConstraintHeight = true;
    Vec2 minSize{1.75f, 2.8f}, maxSize{10, 10};
  };

  const Ref<Lumaglyph>& lumaglyph() const { return _lumaglyph; }
  void lumaglyph(const Ref<Lumaglyph>& value);
  const Sizing& sizing() const { return _sizing; }
  void sizing(const Sizing& value);
  /// The word that the target shows. A word that is set here shows only while the target has no element.
  GPCText gPCText() const;
  void gPCText(GPCText value);

  void Refresh() override;

 private:
  void FitToWord(SpriteGroup& group) const;

  Ref<Lumaglyph> _lumaglyph;
  Sizing _sizing;
};

}  // namespace Tandrel
