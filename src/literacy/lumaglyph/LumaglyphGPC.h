#pragma once

#include <span>

#include "engine/drawing/Sprite.h"
#include "engine/text/TextLayout.h"
#include "literacy/phonics/GraphemePhonemeCorrespondence.h"

namespace Zelmor {

class Lumaglyph;

/// The axis-aligned world rectangle around `place`, which is in the object's own coordinates.
Rect InWorld(const SceneObject& object, Rect place);

// The elements of a drawn Lumaglyph. They are reused from one text to the next, and destroyed when the
// Lumaglyph needs fewer or is disabled, so hold them by Ref. A `place` is in the Lumaglyph's own coordinates.

/// What becomes of the colours of a cue's picture.
struct PhonemeMaterial {
  float grey = 0;        ///< How far they are turned to grey, from 0 to 1.
  bool isLight = false;  ///< They add to the colours behind the cue, as a lamp's do.
  bool operator==(const PhonemeMaterial&) const = default;
};

/// A cue: the picture of a phoneme's character.
class LumaglyphPhoneme : public Sprite {
 public:
  enum class VisibilityMode {
    Visible,
    Hidden,   ///< Keeps its room.
    Exclude,  ///< Takes no room.
  };

  PhonemeKey phonemeKey() const { return _phonemeKey; }
  /// Silent letters and blanks have a cue too, which never shows.
  bool isPhonemeKeyValid() const { return _phonemeKey != PhonemeKey::NONE; }
  void Initialize(PhonemeKey phonemeKey, PictureRef pose);

  VisibilityMode visibility() const { return _visibility; }
  void visibility(VisibilityMode value);
  float scale() const { return object().localScale().x; }
  void scale(float value);
  /// The cue's size when it isn't excluded.
  Vec2 fullSize() const { return size() * _scale; }
  float alpha() const { return color.a; }
  void alpha(float value) { color.a = value; }
  const PhonemeMaterial& material() const { return _material; }
  void material(const PhonemeMaterial& value);

  /// The cue's resting place, also while an animation moves its object.
  Rect place() const { return Rect::Around(_centre, size() * scale()); }
  void PlaceAt(Vec2 centre);
  Rect worldRect() const;
  Vec3 worldPosition() const { return object().position(); }
  Vec3 worldScale() const { return object().lossyScale(); }

  /// Whether both show the same sound.
  bool operator==(const LumaglyphPhoneme& other) const { return _phonemeKey == other._phonemeKey; }

 private:
  PhonemeKey _phonemeKey = PhonemeKey::NONE;
  VisibilityMode _visibility = VisibilityMode::Visible;
  PhonemeMaterial _material;
  float _scale = 1;
  Vec2 _centre;
};

/// The letters that spell one sound.
class LumaglyphGrapheme : public Object {
 public:
  explicit LumaglyphGrapheme(Lumaglyph& lumaglyph) : _lumaglyph(lumaglyph) {}
  void Initialize(const std::string& graphemeStr, int startIndex, int length);

  Lumaglyph& lumaglyph() const { return _lumaglyph; }
  const std::string& graphemeStr() const { return _graphemeStr; }
  /// The indices of the grapheme's first and last character in the text.
  int startIndex() const { return _startIndex; }
  int endIndex() const { return _startIndex + _length - 1; }

  Color color() const;
  /// Without a value, the letters take the Lumaglyph's colour again.
  void color(std::optional<Color> value);
  float alpha() const { return color().a; }
  void alpha(float value);
  bool isVisible() const;
  void isVisible(bool value);

  Rect place() const;
  /// For an empty grapheme, a rectangle without width where its letters would begin.
  Rect placeOfFirstLetter() const;
  Rect worldRect() const;
  Vec3 worldPosition() const;
  Vec3 worldScale() const;

  /// Whether both are spelt alike.
  bool operator==(const LumaglyphGrapheme& other) const { return _graphemeStr == other._graphemeStr; }

 private:
  std::span<TextCharacter> characters() const;

  Lumaglyph& _lumaglyph;
  std::string _graphemeStr;
  int _startIndex = 0, _length = 0;
};

/// A grapheme with its cues: one in a word, up to three around a lone letter.
class LumaglyphGPC : public Object {
 public:
  explicit LumaglyphGPC(Lumaglyph& lumaglyph) : grapheme(lumaglyph) {}

  GPC gpc;  ///< Empty in the LumaglyphLetterDrawMode.
  LumaglyphGrapheme grapheme;
  std::vector<Ref<LumaglyphPhoneme>> phonemes;

  void Initialize(const GPC& rawGPC, int graphemeStartIndex);
  void Initialize(const PhonemeSequence& phonemeKeys, const std::string& graphemeStr, int startIndex);
  /// Destroys its cues and gives its letters their plain look.
  void Deinitialize();

  void SetColor(Color color);
  void SetAlpha(float alpha);

  // Where the middle of a cue stands on each side of the first letter.
  Vec2 GetTopPhonemeContainerPosition(const LumaglyphPhoneme& phoneme) const {
    return Beside(phoneme, {0, 1});
  }
  Vec2 GetBottomPhonemeContainerPosition(const LumaglyphPhoneme& phoneme) const {
    return Beside(phoneme, {0, -1});
  }
  Vec2 GetLeftPhonemeContainerPosition(const LumaglyphPhoneme& phoneme) const {
    return Beside(phoneme, {-1, 0});
  }
  Vec2 GetRightPhonemeContainerPosition(const LumaglyphPhoneme& phoneme) const {
    return Beside(phoneme, {1, 0});
  }

  /// The rectangle around the grapheme and its cues.
  Rect place() const;
  Rect worldRect() const;
  Vec3 worldPosition() const;
  Vec3 worldScale() const { return grapheme.worldScale(); }

  /// Whether both have the same letters and sounds.
  bool operator==(const LumaglyphGPC& other) const;

 private:
  void InitializePhonemes(std::span<const PhonemeKey> keys);
  Vec2 Beside(const LumaglyphPhoneme& phoneme, Vec2 side) const;
};

}  // namespace Zelmor
