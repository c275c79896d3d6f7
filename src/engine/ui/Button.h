#pragma once

#include <optional>

#include "engine/input/Pointer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Engine {

/// Something to press, on a canvas or in the play field. Attached by itself it has no look of its own:
/// its object looks a little smaller under the finger.
class Button : public Visual, public IPointerHandler {
 public:
  Button() = default;
  explicit Button(std::string text, const ButtonStyle& style = Theme::primary);

  Event<> onClicked;
  Ref<Label> label;
  Ref<Image> icon;

  /// The button's own flag. A `CanvasGroup` above can close it to fingers too, without changing its look.
  bool interactable() const { return _interactable; }
  void interactable(bool value);
  /// The button's colour while it isn't `interactable`; code may animate it.
  void disabledColor(Color value);
  /// Raises `onClicked` as a tap would; does nothing while the button can't be pressed.
  void Click();

  void OnPointerDown(Pointer& pointer) override;
  void OnPointerUp(Pointer& pointer) override;
  void OnPointerClick(Pointer&) override { Click(); }
  Vec2 Measure(float width) const override;

 protected:
  explicit Button(const ButtonStyle& style);
  Row& content() { return *_content; }
  void Refresh();
  virtual void OnClick() {}
  /// A chosen button stays down, in its style's colours for that.
  void isChosen(bool value);

 private:
  void Appear(Appearance& appearance) const override;
  void Press(bool value);
  void Tint();

  const ButtonStyle* _style = nullptr;
  Ref<Panel> _face;
  Ref<Row> _content;
  std::optional<Color> _disabledColor;
  bool _interactable = true, _isPressed = false, _isChosen = false;
};

/// A round button with a picture and no words.
class IconButton : public Button {
 public:
  explicit IconButton(const std::string& picture, const ButtonStyle& style = Theme::round);
};

/// A large picture with a word below it: a choice that needs no reading.
class PictureButton : public Button {
 public:
  PictureButton(std::string text, const std::string& picture, const ButtonStyle& style = Theme::tile);
};

}  // namespace Engine
