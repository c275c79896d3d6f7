#pragma once

#include "app-frame/windows/ModalWindowUI.h"

namespace Zelmor {

/// A message with a picture for its InfoType.
class InfoModalWindow : public ModalWindowUI {
 public:
  enum class InfoType { Info, Warning, Error, Success };
  using enum InfoType;

  InfoModalWindow();
  void infoType(InfoType value);

 private:
  Ref<Image> _sign;
};

class InfoModalWindowBuilder : public ModalWindowBuilder<InfoModalWindow> {
 public:
  InfoModalWindow::InfoType infoType = InfoModalWindow::Info;

 private:
  void SetContent(InfoModalWindow& window) override {
    ModalWindowBuilder::SetContent(window);
    window.infoType(infoType);
  }
};

}  // namespace Zelmor
