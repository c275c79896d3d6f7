#pragma once

#include "engine/data/Format.h"
#include "engine/ui/Label.h"
#include "foundation/variables/GenericVariable.h"

namespace Zelmor {

/// Shows a variable in a label and follows its changes.
template <class T>
class GenericVariableDisplay : public Component {
 public:
  Ref<GenericVariable<T>> variable;
  Ref<Label> label;         ///< Unset: the Label on the same object.
  std::string labelFormat;  ///< A format with the value as {0}. Blank: the value alone.
  bool loadOnCreate = true;

 private:
  void OnCreate() override {
    if (!label) label = Get<Label>();
    if (loadOnCreate) Show(variable->value());
  }
  void OnEnabled() override { Listen(variable->onValueChanged, &GenericVariableDisplay::Show); }

  void Show(T value) { label->text(Format(IsBlank(labelFormat) ? "{0}" : labelFormat, value)); }
};

using FloatVariableDisplay = GenericVariableDisplay<float>;
using IntVariableDisplay = GenericVariableDisplay<int>;
using StringVariableDisplay = GenericVariableDisplay<std::string>;

}  // namespace Zelmor
