#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Theme.h"

namespace Engine {

/// A box to fill in, with its name above and what is wrong with it below.
class Field : public Column {
 public:
  const std::string& name() const { return _name->text(); }
  void Error(const std::string& text);  ///< Shows the message below the box; an empty text takes it away.

 protected:
  /// Without a surface its box is only a place for more fields.
  explicit Field(std::string name, const Surface* surface = &Theme::field);
  Row& box() { return *_box; }
  void isInUse(bool value);

 private:
  void Refresh();

  Ref<Label> _name, _error;
  Ref<Row> _box;
  bool _isInUse = false;
};

}  // namespace Engine
