#pragma once

#include "engine/drawing/Visual.h"
#include "engine/text/TextLayout.h"

namespace Engine {

/// Words on a canvas or in the play field, where 100 units of its style make one of the world. Its text may
/// hold <b>, <i> and <color="#RRGGBB">. In the play field it is as large as its `rect().size`, or else as its
/// text.
class Label : public Visual {
 public:
  Label(std::string text, const TextStyle& style, Align align = Align::Centre);

  Align align, verticalAlign = Align::Centre;

  const std::string& text() const { return _text; }
  void text(std::string text);
  const TextStyle& style() const { return _style; }
  /// Also takes over the style's colour.
  void style(const TextStyle& style);
  /// The size of its letters now, in the units of its style: less than the style's where they had to shrink.
  float fontSize() const;

  /// One for each character shown, blanks included and tags left out. Their rectangles are in the label's own
  /// coordinates; colours and visibility may be set and last until the text changes.
  const std::vector<TextCharacter>& characters() const { return Arranged().characters; }
  std::vector<TextCharacter>& characters();
  std::vector<TextWord> Words() const { return Arranged().Words(); }
  /// The index in `Words()` of the word under a point of the world, or -1.
  int WordAt(Vec2 world) const;

  /// The room that any text would take in this label's letters, in its own coordinates; a width of 0 lets
  /// its lines grow as long as they like.
  Vec2 SizeOf(const std::string& text, float width = 0) const;
  /// Brings its area in line with its text at once, also while it is inactive.
  void LayoutNow();
  /// Counts up whenever text, style or area have changed: keep it to tell whether characters moved.
  uint32_t version() const;

  /// Does for all labels changed since the last call what `LayoutNow` does for one.
  static void LayOutChanged();

  Vec2 Measure(float width) const override;
  void Draw(Painter& painter) const override;

 private:
  struct Arrangement {
    Rect area;
    Align across, down;
    bool operator==(const Arrangement&) const = default;
  };

  /// The sizes that the label reported when its canvas was last laid out.
  struct Sizes {
    std::optional<Vec2> unbroken;
    std::optional<std::pair<float, Vec2>> broken;  // for a width
    bool operator==(const Sizes&) const = default;
  };
  struct Changed {
    std::vector<Ref<Label>> labels;
  };

  /// In the label's own coordinates.
  TextStyle LocalStyle() const;
  Rect WantedArea() const;
  const TextLayout& Shaped() const;
  const TextLayout& Arranged() const;
  void Change();
  void Fit();

  std::string _text;
  TextStyle _style;
  bool _isChanged = false;
  Sizes _sizesBefore;
  mutable Sizes _sizes;
  mutable std::optional<TextLayout> _layout;
  mutable std::optional<Arrangement> _arranged;
  mutable uint32_t _version = 0;
};

}  // namespace Engine
