#include "app-frame/forms/NameLabel.h"

#include "engine/data/Text.h"
#include "engine/text/RichText.h"
#include "engine/ui/Theme.h"

namespace Tandrel {

constexpr float leastLegibleSize = 23;
const TextStyle nameInList{.size = 36, .bold = true, .color = Theme::ink};

NameLabel::NameLabel(std::string name, TextStyle style, Align align) : Label("", style, align) {
  style.leastSize = leastLegibleSize;
  style.lineHeight = 1.15f;
  this->style(style);
  Show(std::move(name));
}

void NameLabel::Show(std::string name, std::string lastName) {
  _name = std::move(name);
  _lastName = std::move(lastName);
  _isFitted = false;
  text(RichText());
}

std::string NameLabel::RichText() const {
  if (_lastName.empty()) return Verbatim(_name);
  // A first name that needs escaping can't be bold: Verbatim turns tags off for the rest of the text.
  if (Verbatim(_name) != _name) return Verbatim(_name + " " + _lastName);
  return "<b>" + _name + "</b> " + Verbatim(_lastName);
}

void NameLabel::OnLateFrame() {
  if (std::exchange(_isFitted, true)) return;
  LayoutNow();
  const Vec2 room = object().bounds.Size();
  std::string shown = text();
  while (!_name.empty() && SizeOf(shown, room.x).y > room.y + 1) {
    std::string& end = _lastName.empty() ? _name : _lastName;
    std::u32string letters = CodePoints(end);
    letters.pop_back();
    end = ToUTF8(letters);
    shown = RichText() + "…";
  }
  text(shown);
}

}  // namespace Tandrel
