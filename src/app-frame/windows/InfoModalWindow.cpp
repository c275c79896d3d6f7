#include "app-frame/windows/InfoModalWindow.h"

#include "app-frame/scenery/PressedBySlides.h"

namespace Zelmor {

InfoModalWindow::InfoModalWindow() : _sign(card->Add<Image>("", 150)) {
  _sign->object().SetFirst();
  confirmButton->Attach<Tandrel::PressedBySlides>();
}

void InfoModalWindow::infoType(InfoType value) {
  static constexpr const char* signs[] = {"parrot", "warning", "ring-buoy", "party-popper"};
  _sign->picture(signs[int(value)]);
}

}  // namespace Zelmor
