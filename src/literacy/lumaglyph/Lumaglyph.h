#pragma once

#include <deque>

#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "literacy/lumaglyph/LumaglyphDrawMode.h"
#include "literacy/lumaglyph/LumaglyphGPC.h"
#include "literacy/lumaglyph/LumaglyphModifier.h"
#include "literacy/phonics/GPCTextObject.h"

namespace Zelmor {

class LumaglyphCharacterSet;

/// A label, on a canvas or in the play field, that shows a cue above each grapheme: the character of its
/// phoneme. After a change it refreshes itself late in the frame; `Refresh` does so at once.
///
///   card->Add<Lumaglyph>("sh-sh/i-i1/p-p");
///   word->gpcTextObject(element->gPCText);
///
/// Its letters are centred as a label's are. A LumaglyphLayoutContainer centres letters and cues together.
class Lumaglyph : public Label {
 public:
  Lumaglyph(GPCText words, const TextStyle& style, Align align = Align::Centre);
  explicit Lumaglyph(GPCText words = {}, float letterSize = Theme::reading.size);
  explicit Lumaglyph(std::string_view gpcs, float letterSize = Theme::reading.size)
      : Lumaglyph(GPCText::Parse(gpcs), letterSize) {}

  /// The defaults are `soundFriends`, cues above the words, and everything visible. No cues are drawn while
  /// one of these three is missing.
  Ref<LumaglyphCharacterSet> characterSet;
  Ref<LumaglyphDrawMode> drawMode = LumaglyphDrawModes::words;
  Ref<LumaglyphModifier> modifier = LumaglyphModifiers::visible;
  /// The gap between letters and cues, in units of the play field.
  float phonemeContainerSpacingFactor = .09f;
  /// A cue's scale is this factor times the width of the base character.
  float phonemeContainerScaleFactor = .34f;
  char32_t phonemeContainerScaleBaseCharacter = 'a';
  /// Whether graphemes of several letters, and silent letters, get colours of their own.
  bool coloursGraphemes = true;

  Event<> onRefresh;

  /// The text with its phonemes. While it is empty and there is no `gpcTextObject`, the label's plain `text`
  /// is shown.
  const GPCText& gPCText() const { return _gpcTextObject ? _gpcTextObject->gPCText : _gPCText; }
  void gPCText(GPCText value);
  /// The Lumaglyph follows changes of this object's text, and keeps the last text when the object is
  /// released.
  const Ref<GPCTextObject>& gpcTextObject() const { return _gpcTextObject; }
  void gpcTextObject(const Ref<GPCTextObject>& value);
  /// The whole text at the last refresh, of which a draw mode may show less.
  const std::string& rawText() const { return _rawText; }

  // Colour, alpha and material reach the cues at once, without a refresh.
  Color phonemeContainerColor() const { return _phonemeColor; }
  void phonemeContainerColor(Color value);
  float phonemeContainerAlpha() const { return _phonemeAlpha; }
  void phonemeContainerAlpha(float value);
  const PhonemeMaterial& phonemeContainerMaterial() const { return _phonemeMaterial; }
  void phonemeContainerMaterial(const PhonemeMaterial& value);
  /// `SetColor` and `SetAlpha` apply to both letters and cues.
  void SetColor(Color value);
  void SetAlpha(float value);

  /// The GPCs of the last refresh, in the order of the text. The next refresh resets their colours and
  /// visibility.
  std::deque<LumaglyphGPC>& gpcs() { return _gpcs; }
  const std::deque<LumaglyphGPC>& gpcs() const { return _gpcs; }
  /// The rectangle around all GPCs, in the Lumaglyph's own coordinates and in the world; zero when there are
  /// none.
  Rect place() const;
  Rect worldRect() const;
  float phonemeContainerScale() const {
    return _baseWidth * fontSize() * unit() * phonemeContainerScaleFactor;
  }
  float phonemeContainerSpacing() const;
  /// The room that each line has for its cues.
  float phonemeRowHeight() const { return _phonemeRow * fontSize() * unit(); }

  bool canDraw() const { return characterSet && drawMode && modifier; }
  bool isDrawn() const { return _isDrawn; }
  bool isDirty() const;
  void SetDirtyFlag() { _isDirty = true; }
  void Refresh();
  /// Removes the cues and the graphemes' colours, which leaves a plain label.
  void Cleanup();

  // For draw modes, modifiers and elements.
  void ResizeGPCList(size_t count);
  Ref<LumaglyphPhoneme> AddPhoneme();
  PictureRef PoseOf(PhonemeKey key) const;
  /// Draws `character` in place of every character of the text, until the next refresh.
  void DisguiseAs(char32_t character);

  bool Arrange() override;
  void Draw(Painter& painter) const override;

 private:
  /// All that the drawing depends on, apart from the text.
  struct Settings {
    ObjectId characterSet, drawMode, modifier;
    uint32_t drawModeVersion, modifierVersion;
    float spacing, scale;
    char32_t baseCharacter;
    bool coloursGraphemes;
    bool operator==(const Settings&) const = default;
  };

  void OnEnabled() override { Refresh(); }
  void OnLateFrame() override;
  void OnDisabled() override { Cleanup(); }

  Settings settings() const;
  bool hasOtherContent() const;
  void UpdateTextContent();
  void MakeRoomForPhonemes();
  void ColourGraphemes();
  void UpdatePhonemeValues();

  Ref<GPCTextObject> _gpcTextObject;
  GPCText _gPCText;
  std::string _rawText, _shownText;
  Color _phonemeColor = white;
  float _phonemeAlpha = 1;
  PhonemeMaterial _phonemeMaterial;
  std::deque<LumaglyphGPC> _gpcs;
  Ref<SceneObject> _phonemes;
  std::pair<Layer, int> _phonemeOrder{layer, order};
  mutable std::optional<TextLayout> _disguise;

  float _baseWidth = 0, _phonemeRow = 0, _lineHeight = 0;  // in font sizes
  Settings _drawnWith{};
  uint32_t _drawnVersion = 0;
  bool _isDirty = true, _isDrawn = false;
};

}  // namespace Zelmor
