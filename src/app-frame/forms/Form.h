#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "foundation/Names.h"

namespace Tandrel {

/// A card with a title and fields below it, as wide as every other form. It scrolls when it is higher than
/// the screen. The Return key leads from field to field and presses the button that follows the last one.
class Form : public Column {
 public:
  explicit Form(const std::string& title);
  void Title(const std::string& text);  ///< An empty text hides the title.
  void Error(const std::string& text);  ///< Shows what is wrong above the fields; an empty text hides it.

 private:
  SceneObject& Inside() override;
  Vec2 Measure(float width) const override;
  void OnFirstFrame() override;

  Ref<ScrollView> _view;
  Ref<Label> _title, _error;
};

}  // namespace Tandrel
