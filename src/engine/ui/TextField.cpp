#include "engine/ui/TextField.h"

#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "engine/data/Text.h"
#include "engine/input/Pointers.h"
#include "engine/text/RichText.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

namespace Engine {

static constexpr float caretWidth = 4;
static float lineHeight() { return Theme::body.size * Theme::body.lineHeight; }

/// The text itself; it slides along when the caret would leave the box.
class TextField::Line : public Visual {
 public:
  explicit Line(int lines) : lines(lines) {
    label = Add<Label>("", Theme::body, Align::Start);
    Attach<Mask>();
  }

  const int lines;
  Ref<Label> label;
  size_t caret = 0;
  bool hasCaret = false;
  double editedAt = 0;

  size_t CaretAt(Vec3 world) const {
    const Vec2 point = label->object().FromWorld(world).xy();
    if (lines > 1) return CaretAt(point);
    const float x = point.x;
    size_t caret = 0;
    while (caret < label->characters().size() && x > label->characters()[caret].rect.Centre().x) ++caret;
    return caret;
  }

  /// In several lines: the place above or below the caret.
  size_t CaretBeside(int linesBelow) const {
    return CaretAt(CaretPlace() - label->object().localPosition().xy() - Vec2{0, linesBelow * lineHeight()});
  }

 private:
  /// The line's size doesn't depend on what is typed.
  Vec2 Measure(float) const override { return {240, lines * lineHeight()}; }

  bool Arrange() override {
    const Rect& area = object().bounds;
    if (lines > 1) return ArrangeLines(area);
    const Vec2 size = label->Measure(0);
    Rect text = {{area.min.x, area.Centre().y - size.y / 2},
                 {area.min.x + size.x, area.Centre().y + size.y / 2}};
    Place(label->object(), text.Moved({-_slid, 0}));
    const float over = CaretX() + caretWidth - area.max.x, under = area.min.x - CaretX();
    const float slide = over > 0 ? over : under > 0 ? -under : 0;
    _slid = std::clamp(_slid + slide, 0.f, std::max(0.f, size.x + caretWidth - area.Width()));
    Place(label->object(), text.Moved({-_slid, 0}));
    return true;
  }

  bool ArrangeLines(const Rect& area) {
    const float height = label->Measure(area.Width()).y;
    const auto place = [&] {
      Place(label->object(), {{area.min.x, area.max.y + _slid - height}, {area.max.x, area.max.y + _slid}});
    };
    place();
    const float over = CaretPlace().y + lineHeight() / 2 - area.max.y,
                under = area.min.y - CaretPlace().y + lineHeight() / 2;
    const float slide = over > 0 ? -over : under > 0 ? under : 0;
    _slid = std::clamp(_slid + slide, 0.f, std::max(0.f, height - area.Height()));
    place();
    return true;
  }

  int LineOf(float y) const { return int(std::floor((label->object().bounds.max.y - y) / lineHeight())); }

  /// The place in several lines that is nearest to a point of the label.
  size_t CaretAt(Vec2 point) const {
    const std::vector<TextCharacter>& characters = label->characters();
    const auto lineOf = [&](size_t i) { return LineOf(characters[i].rect.Centre().y); };
    const size_t last = characters.size() - 1;
    const int line = std::clamp(LineOf(point.y), 0, lineOf(last));
    size_t caret = 0;
    while (caret < last && (lineOf(caret) < line ||
                            (lineOf(caret + 1) == line && point.x > characters[caret].rect.Centre().x)))
      ++caret;
    return caret;
  }

  /// The middle of the caret.
  Vec2 CaretPlace() const {
    if (lines == 1) return {CaretX(), object().bounds.Centre().y};
    const Rect& next = label->characters()[caret].rect;
    return label->object().localPosition().xy() + Vec2{next.min.x, next.Centre().y};
  }

  float CaretX() const {
    const float start = label->object().localPosition().x;
    return start + (caret ? label->characters()[caret - 1].rect.max.x : label->object().bounds.min.x);
  }

  void Draw(Painter& painter) const override {
    if (!hasCaret || std::fmod(Time::unscaledNow() - editedAt, 1) > .6) return;
    painter.Draw(Theme::caret,
                 Rect::Around(CaretPlace() + Vec2{caretWidth / 2, 0}, {caretWidth, Theme::body.size * 1.2f}));
  }

  float _slid = 0;
};

TextField::TextField(std::string name, ContentType contentType, int lines)
    : Field(std::move(name)), _contentType(contentType) {
  box().rect().size.y += float(lines - 1) * lineHeight();
  _line = box().Grow().Add<Line>(lines);
  Refresh();
}

void TextField::text(std::string value) {
  if (value == _text) return;
  _text = std::move(value);
  Refresh();
  onValueChanged(_text);
}

void TextField::placeholder(std::string value) {
  _placeholder = std::move(value);
  Refresh();
}

void TextField::contentType(ContentType value) {
  _contentType = value;
  Refresh();
}

size_t TextField::caret() const { return _line->caret; }

void TextField::caret(size_t value) {
  _line->caret = value;
  Refresh();
}

void TextField::Release() {
  if (isFocused()) Keyboard::Current().Focus(nullptr);
}

void TextField::OnFrame() {
  const Pointer& finger = Pointers::Current().primary();
  if (isFocused() && finger.wentDown() && !finger.isOn(object())) Release();
}

void TextField::OnPointerDown(Pointer& pointer) {
  Focus();
  caret(_line->CaretAt(pointer.worldPosition()));
}

void TextField::OnFocus(bool hasFocus) {
  _line->hasCaret = hasFocus;
  isInUse(hasFocus);
  if (!hasFocus) return onEndEdit(_text);
  if (const Ref<ScrollView> view = GetAbove<ScrollView>()) view->Show(object());
}

void TextField::OnText(const std::string& text) {
  std::u32string typed = CodePoints(text);
  std::erase_if(typed, [this](char32_t code) {
    return (code < U' ' && !(code == U'\n' && _line->lines > 1)) ||
           (_contentType == ContentType::Email && code == U' ');
  });
  Replace(caret(), caret(), typed);
}

void TextField::Replace(size_t start, size_t end, std::u32string_view with) {
  std::u32string codes = CodePoints(_text);
  codes.replace(start, end - start, with);
  _line->caret = start + with.size();
  text(ToUTF8(codes));
}

void TextField::OnKey(Key key) {
  const size_t here = caret(), length = CodePoints(_text).size();
  switch (key) {
    case Key::Backspace:
      if (here > 0) Replace(here - 1, here, {});
      break;
    case Key::Delete:
      if (here < length) Replace(here, here + 1, {});
      break;
    case Key::Left: caret(here - (here > 0)); break;
    case Key::Right: caret(here + 1); break;
    case Key::Home: caret(0); break;
    case Key::End: MoveToEnd(); break;
    case Key::Tab:
      if (const Ref<TextField> field = As<TextField>(next)) field->Focus();
      break;
    case Key::Up:
    case Key::Down:
      if (_line->lines > 1) caret(_line->CaretBeside(key == Key::Up ? -1 : 1));
      break;
    case Key::Return:
    case Key::KeypadEnter:
      if (_line->lines == 1) return GoOn();
      Replace(here, here, U"\n");
      break;
    case Key::Escape: Release(); break;
    default: break;
  }
}

void TextField::GoOn() {
  Release();
  if (Keyboard::Current().isOnScreen) onKeyboardDone();
  if (const Ref<TextField> field = As<TextField>(next)) field->Focus();
  if (const Ref<Button> button = As<Button>(next)) button->Click();
}

void TextField::Refresh() {
  const size_t length = CodePoints(_text).size();
  std::string shown = _text.empty() ? _placeholder : Verbatim(_text);
  if (_contentType == ContentType::Password && length > 0) shown = ToUTF8(std::u32string(length, U'•'));
  if (_line->lines > 1) shown += ' ';  // the caret always stands before a character
  _line->label->text(shown);
  _line->label->style(_text.empty() ? Theme::placeholder : Theme::body);
  _line->caret = std::min(_line->caret, length);
  _line->editedAt = Time::unscaledNow();
  App::Current().layoutVersion++;
}

}  // namespace Engine
