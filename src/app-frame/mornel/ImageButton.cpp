#include "app-frame/mornel/ImageButton.h"

namespace Mornel {

void ImageButton::Set(const ImageButtonSetting& setting) {
  const auto show = [](const Ref<Image>& image, const std::optional<PictureRef>& picture) {
    if (image && picture) image->picture(*picture);
  };
  const auto write = [](const Ref<Label>& label, const std::optional<std::string>& text) {
    if (label && text) label->text(*text);
  };
  show(backgroundImage, setting.backgroundImage);
  show(mainImage, setting.mainImage);
  write(label, setting.mainLabel);
  write(mainDescription, setting.mainDescription);
  if (!setting.onPressed.isEmpty()) _onPressed = setting.onPressed;
}

}  // namespace Mornel
