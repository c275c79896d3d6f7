#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Theme.h"

namespace Engine {

/// Something to press, on a canvas or in the play field. Attached by itself it has no look of its own:
/// whatever lies on its object shrinks a little under the finger.
class Button : public Visual {
 public:
  Button() = default;
  explicit Button(std::string text, const ButtonStyle& style = Theme::primary);

  Event<> onClicked;
  Ref<Label> label;
  Ref<Image> icon;

  bool interactable() const { return _interactable; }
  void interactable(bool value);
  void pressed(bool value);
  void Click();
  Vec2 Measure(float width) const override;

 protected:
  explicit Button(const ButtonStyle& style);
  Row& content() { return *_content; }
  void Refresh();

 private:
  const ButtonStyle* _style = nullptr;
  Ref<Panel> _face;
  Ref<Row> _content;
  bool _interactable = true, _pressed = false;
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

/// A choice that is on or off, with its words beside it.
class Toggle : public Button {
 public:
  explicit Toggle(std::string text, bool isOn = false);

  Event<bool> onValueChanged;
  bool isOn() const { return _isOn; }
  void isOn(bool value);

 private:
  Ref<Panel> _box;
  Ref<Image> _tick;
  bool _isOn = false;
};

}  // namespace Engine
