#pragma once

#include <optional>

#include "engine/drawing/Visual.h"
#include "engine/text/TextLayout.h"

namespace Engine {

/// Words on a canvas or in the play field.
class Label : public Visual {
 public:
  Label(std::string text, const TextStyle& style, Align align = Align::Centre);

  const std::string& text() const { return _text; }
  void text(std::string text);
  const TextStyle& style() const { return _style; }
  void style(const TextStyle& style);

  /// One entry per character shown, for the width that the label has now.
  const TextLayout& layout() const { return Fitted(object().bounds.Width()); }
  TextLayout& layout() { return const_cast<TextLayout&>(std::as_const(*this).layout()); }

  Rect RectOf(size_t character) const;  ///< In the label's own coordinates.

  Vec2 Measure(float width) const override;
  void Draw(Painter& painter) const override;

 private:
  Vec2 TopLeft() const;
  const TextLayout& Fitted(float width) const;
  void Change();

  std::string _text;
  TextStyle _style;
  Align _align;
  mutable std::optional<TextLayout> _layout;
  mutable float _layoutWidth = 0;
  mutable std::optional<Vec2> _lineSize;  // unbroken
};

}  // namespace Engine
