#include "engine/ui/TextField.h"

#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "engine/data/Text.h"
#include "engine/input/DoubleTap.h"
#include "engine/input/Pointers.h"
#include "engine/text/RichText.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

namespace Engine {

static constexpr float caretWidth = 4, draftLine = 3;
static float lineHeight() { return Theme::body.size * Theme::body.lineHeight; }

/// The text itself; it slides along when the caret would leave the box.
class TextField::Writing : public Visual {
 public:
  explicit Writing(int lines) : lines(lines) {
    label = Add<Label>("", Theme::body, Align::Start);
    Attach<Mask>();
  }

  const int lines;
  Ref<Label> label;
  size_t caret = 0;
  size_t draft = 0;  ///< How many characters before the caret are still being composed.
  bool hasCaret = false, isSelected = false;
  double editedAt = 0;

  /// The place in the text that is nearest to a point of the label.
  virtual size_t CaretAt(Vec2 point) const = 0;
  /// The middle of the caret.
  virtual Vec2 CaretPlace() const = 0;

 protected:
  float _slid = 0;

 private:
  /// The size doesn't depend on what is typed.
  Vec2 Measure(float) const override { return {240, lines * lineHeight()}; }

  void Draw(Painter& painter) const override {
    if (isSelected) {
      const SceneObject& text = label->object();
      painter.Draw(Theme::caret, text.bounds.Moved(text.localPosition().xy()), white.Alpha(.25f));
    }
    for (size_t i = caret - draft; i < caret; ++i) {
      const Rect letter = label->characters()[i].rect.Moved(label->object().localPosition().xy());
      painter.Draw(Theme::caret, {letter.min, {letter.max.x, letter.min.y + draftLine}});
    }
    if (!hasCaret || std::fmod(Time::unscaledNow() - editedAt, 1) > .6) return;
    painter.Draw(Theme::caret,
                 Rect::Around(CaretPlace() + Vec2{caretWidth / 2, 0}, {caretWidth, Theme::body.size * 1.2f}));
  }
};

/// It slides to the side.
class TextField::OneLine : public Writing {
 public:
  OneLine() : Writing(1) {}

  size_t CaretAt(Vec2 point) const override {
    size_t caret = 0;
    while (caret < label->characters().size() && point.x > label->characters()[caret].rect.Centre().x)
      ++caret;
    return caret;
  }

  Vec2 CaretPlace() const override { return {CaretX(), object().bounds.Centre().y}; }

 private:
  bool Arrange() override {
    const Rect& area = object().bounds;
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

  float CaretX() const {
    const float start = label->object().localPosition().x;
    return start + (caret ? label->characters()[caret - 1].rect.max.x : label->object().bounds.min.x);
  }
};

/// They break at the box's width and slide up.
class TextField::SeveralLines : public Writing {
 public:
  using Writing::Writing;

  size_t CaretAt(Vec2 point) const override {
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

  Vec2 CaretPlace() const override {
    const Rect& next = label->characters()[caret].rect;
    return label->object().localPosition().xy() + Vec2{next.min.x, next.Centre().y};
  }

 private:
  bool Arrange() override {
    const Rect& area = object().bounds;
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
};

TextField::TextField(std::string name, ContentType contentType, int lines)
    : Field(std::move(name)), _contentType(contentType) {
  box().rect().size.y += float(lines - 1) * lineHeight();
  const Spot spot = box().Grow();
  if (lines > 1)
    _writing = spot.Add<SeveralLines>(lines);
  else
    _writing = spot.Add<OneLine>();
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

size_t TextField::caret() const { return _writing->caret; }

void TextField::caret(size_t value) {
  _writing->caret = value;
  Refresh();
}

void TextField::Release() {
  if (isFocused()) Keyboard::Current().Focus(nullptr);
}

void TextField::OnFrame() {
  const Pointer& finger = Pointers::Current().latest();
  if (isFocused() && finger.wentDown() && !finger.isOn(object())) Release();
}

void TextField::OnPointerDown(Pointer& pointer) {
  if (!isFocused()) Focus();
  // A second tap leaves what the first one has selected.
  if (_writing->isSelected && Time::unscaledNow() - _writing->editedAt < longestDoubleTap) return;
  caret(_writing->CaretAt(_writing->label->object().FromWorld(pointer.worldPosition()).xy()));
}

void TextField::OnFocus(bool hasFocus) {
  _writing->hasCaret = hasFocus;
  _writing->draft = 0;
  _writing->isSelected = false;
  isInUse(hasFocus);
  if (!hasFocus) return onEndEdit(_text);
  if (_contentType == ContentType::Password) SelectAll();
  if (const Ref<ScrollView> view = GetAbove<ScrollView>()) view->Show(object());
}

void TextField::OnText(const std::string& text) {
  OnDraft(text);
  _writing->draft = 0;
}

void TextField::OnDraft(const std::string& draft) {
  // A copied address may bring any of them along, and nobody would see it.
  static constexpr std::u32string_view blanks = U" \u00A0\u200B\uFEFF";
  std::u32string typed = CodePoints(draft);
  std::erase_if(typed, [this](char32_t code) {
    return (code < U' ' && !(code == U'\n' && _writing->lines > 1)) ||
           (_contentType == ContentType::Email && blanks.find(code) != blanks.npos);
  });
  const bool isSelected = _writing->isSelected;
  Replace(isSelected ? 0 : caret() - _writing->draft, isSelected ? CodePoints(_text).size() : caret(), typed);
  _writing->draft = isFocused() ? std::min(typed.size(), caret()) : 0;  // who heard of it may have changed it
}

void TextField::SelectAll() {
  MoveToEnd();
  _writing->isSelected = !_text.empty();
}

void TextField::Replace(size_t start, size_t end, std::u32string_view with) {
  std::u32string codes = CodePoints(_text);
  codes.replace(start, end - start, with);
  _writing->caret = start + with.size();
  _writing->isSelected = false;
  text(ToUTF8(codes));
}

void TextField::OnKey(Key key) {
  const size_t here = caret(), length = CodePoints(_text).size();
  const Keyboard& keyboard = Keyboard::Current();
  if (key == Key('a') && (keyboard.isHeld(Key::Control) || keyboard.isHeld(Key::RightControl)))
    return SelectAll();
  if (_writing->isSelected && (key == Key::Backspace || key == Key::Delete)) return Replace(0, length, {});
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
      if (const Ref<TextField> field = As<TextField>(next))
        field->Focus();
      else if (As<Field>(next))
        Release();
      break;
    case Key::Up:
    case Key::Down:
      if (_writing->lines > 1) caret(CaretBeside(key == Key::Up ? -1 : 1));
      break;
    case Key::Return:
    case Key::KeypadEnter:
      if (_writing->lines > 1) {
        Replace(here, here, U"\n");
      } else if (keyboard.wentDown(key)) {  // a finger that rests on the key goes on by one field
        GoOn();
      }
      break;
    case Key::Escape: Release(); break;
    default: break;
  }
}

size_t TextField::CaretBeside(int linesBelow) const {
  const Vec2 start = _writing->label->object().localPosition().xy();
  return _writing->CaretAt(_writing->CaretPlace() - start - Vec2{0, linesBelow * lineHeight()});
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
  if (_writing->lines > 1) shown += ' ';  // the caret always stands before a character
  _writing->label->text(shown);
  _writing->label->style(_text.empty() ? Theme::placeholder : Theme::body);
  _writing->caret = std::min(_writing->caret, length);
  _writing->draft = 0;
  _writing->isSelected = false;
  _writing->editedAt = Time::unscaledNow();
  App::Current().layoutVersion++;
}

}  // namespace Engine
