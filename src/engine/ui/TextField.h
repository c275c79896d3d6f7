#pragma once

#include "engine/input/Keyboard.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Field.h"

namespace Engine {

enum class ContentType { Text, Email, Password };

/// A line of text to type, or a box with several lines, in which Return begins a new one. Ctrl+A selects the
/// whole text, and what is typed then takes its place. In a password nobody sees what went wrong, so it is
/// selected whenever somebody comes back to it.
class TextField : public Field, public IPointerHandler, public IKeyHandler {
 public:
  explicit TextField(std::string name, ContentType contentType = ContentType::Text, int lines = 1);

  Event<std::string> onValueChanged;
  Event<std::string> onEndEdit;  ///< Return was pressed, or the focus is elsewhere.
  Event<> onKeyboardDone;        ///< Raised only by an on-screen keyboard.
  /// What follows it in a form: Return goes on to a field and presses a button. From several lines only Tab
  /// leads on. Where a field of another kind follows, both only leave this one.
  Ref<Component> next;

  const std::string& text() const { return _text; }
  void text(std::string value);
  const std::string& placeholder() const { return _placeholder; }
  void placeholder(std::string value);
  ContentType contentType() const { return _contentType; }
  void contentType(ContentType value);

  void Focus() { Keyboard::Current().Focus(this); }
  void Release();
  bool isFocused() const { return Keyboard::Current().focused() == this; }
  /// The caret's position, in characters from the start.
  size_t caret() const;
  void caret(size_t value);
  void MoveToEnd() { caret(SIZE_MAX); }

 private:
  class Writing;
  class OneLine;
  class SeveralLines;

  void OnFrame() override;
  void OnDisabled() override { Release(); }
  void OnPointerDown(Pointer& pointer) override;
  void OnFocus(bool hasFocus) override;
  void OnText(const std::string& text) override;
  void OnDraft(const std::string& draft) override;
  void OnKey(Key key) override;
  void SelectAll();
  void Replace(size_t start, size_t end, std::u32string_view with);
  /// The place above or below the caret.
  size_t CaretBeside(int linesBelow) const;
  void GoOn();
  void Refresh();

  std::string _text, _placeholder;
  ContentType _contentType;
  Ref<Writing> _writing;
};

}  // namespace Engine
