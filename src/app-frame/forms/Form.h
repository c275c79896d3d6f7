#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "foundation/Names.h"

namespace Tandrel {

/// A card with a title and fields below it, as wide as every other form. It scrolls when it is higher than
/// the screen. Return leads from field to field and presses the button that follows the last one.
class Form : public Column {
 public:
  explicit Form(const std::string& title);
  void Title(const std::string& text);  ///< Empty: there is none.
  void Error(const std::string& text);  ///< Says above the fields what is wrong; empty: nothing is.

 private:
  SceneObject& Inside() override;
  Vec2 Measure(float width) const override;
  void OnFirstFrame() override;

  Ref<ScrollView> _view;
  Ref<Label> _title, _error;
};

}  // namespace Tandrel
