#include "app-frame/windows/InfoModalWindow.h"

namespace Zelmor {

InfoModalWindow::InfoModalWindow() : _sign(card->Add<Image>("", 150)) { _sign->object().SetFirst(); }

void InfoModalWindow::infoType(InfoType value) {
  static constexpr const char* signs[] = {"parrot", "warning", "ring-buoy", "party-popper"};
  _sign->picture(signs[int(value)]);
}

}  // namespace Zelmor
