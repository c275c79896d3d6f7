#pragma once

#include "engine/ui/Label.h"
#include "lessons/remote/RemoteVariable.h"

namespace Tandrel {

/// Shows a developer what a remote number reads now, at the press of a button.
class RemoteConfigTester : public Component {
 public:
  Ref<FloatRemoteVariable> testVariable;
  Ref<Label> text;

  void ButtonClick() { text->text(ToText(testVariable->value())); }
};

}  // namespace Tandrel
