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
    bool isAutoSizeWidth = true, isAutoSizeHeight = false;  ///< The word's and one unit more; else 0.
    Vec2 padding;                                           ///< On top of that.
    bool isConstraintWidth = true, isConstraintHeight = true;
    Vec2 minSize{1.75f, 2.8f}, maxSize{10, 10};
  };

  const Ref<Lumaglyph>& lumaglyph() const { return _lumaglyph; }
  void lumaglyph(const Ref<Lumaglyph>& value);
  const Sizing& sizing() const { return _sizing; }
  void sizing(const Sizing& value);
  /// The word that it shows. One that is written here holds only while it has no element.
  GPCText gPCText() const;
  void gPCText(GPCText value);

  void Refresh() override;

 private:
  void FitToWord(SpriteGroup& group) const;

  Ref<Lumaglyph> _lumaglyph;
  Sizing _sizing;
};

}  // namespace Tandrel
