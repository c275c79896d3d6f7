#pragma once

#include "engine/input/Pointer.h"
#include "engine/ui/Field.h"
#include "engine/ui/Image.h"

namespace Engine {

/// One choice of many, in a list that opens over the screen.
class Dropdown : public Field, public IPointerHandler {
 public:
  struct Option {
    Option(std::string text, std::string picture = {}) : text(std::move(text)), picture(std::move(picture)) {}
    std::string text, picture;
  };

  explicit Dropdown(std::string name, std::vector<Option> options = {});

  Event<int> onValueChanged;
  const std::vector<Option>& options() const { return _options; }
  void options(std::vector<Option> value);
  /// The index of the chosen option; it is kept within the list.
  int value() const { return _value; }
  void value(int value);
  void SetWithoutNotice(int value);

 private:
  void OnPointerClick(Pointer&) override { Open(); }
  void OnLateFrame() override;
  void OnDisabled() override { Close(); }
  void Open();
  void PutBesideBox();
  void Choose(int option);
  void Close();

  std::vector<Option> _options;
  int _value = 0;
  Ref<Label> _caption;
  Ref<Image> _picture;
  Ref<Canvas> _list;
  Ref<Column> _card;
};

}  // namespace Engine
