#pragma once

#include <optional>

#include "app-frame/mornel/ISettable.h"
#include "engine/ui/Button.h"

namespace Mornel {

struct ImageButtonSetting {
  std::optional<PictureRef> backgroundImage = {}, mainImage = {};
  std::optional<std::string> mainLabel = {}, mainDescription = {};
  /// If not empty, replaces the earlier action. It runs before the button's `onClicked`.
  Event<> onPressed = {};
};

/// A large picture to press, with a word below it.
class ImageButton : public PictureButton, public ISettable<ImageButtonSetting> {
 public:
  ImageButton() : PictureButton("", ""), mainImage(GetBelow<Image>()) {}

  Ref<Image> mainImage;
  // A template may add these two; without them, their settings are ignored.
  Ref<Image> backgroundImage;
  Ref<Label> mainDescription;

  void Set(const ImageButtonSetting& setting) override;

 private:
  void OnClick() override { _onPressed(); }

  Event<> _onPressed;
};

}  // namespace Mornel
