#pragma once

#include "engine/ui/Button.h"

namespace Engine {

enum class ContentType { Text, Email, Password };

/// A line of text to fill in, with its name above and what is wrong with it below.
class TextField : public Column {
 public:
  explicit TextField(std::string name, ContentType contentType = ContentType::Text);

  Event<std::string> onValueChanged;
  const std::string& name() const { return _name->text(); }
  const std::string& text() const { return _text; }
  void text(std::string value);
  void focused(bool value);
  void Error(const std::string& text);  ///< Empty: nothing is wrong.

 private:
  void Refresh();
  std::string _text;
  ContentType _contentType;
  bool _focused = false;
  Ref<Panel> _box;
  Ref<Label> _name, _shown, _error;
  Ref<Panel> _caret;
};

}  // namespace Engine
