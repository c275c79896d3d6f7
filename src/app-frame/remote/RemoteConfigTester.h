#pragma once

#include "app-frame/remote/RemoteVariable.h"
#include "engine/ui/Label.h"

namespace Tandrel {

/// Shows a developer what a remote number reads now, at the press of a button.
class RemoteConfigTester : public Component {
 public:
  Ref<FloatRemoteVariable> testVariable;
  Ref<Label> text;

  void ButtonClick() { text->text(ToText(testVariable->value())); }
};

}  // namespace Tandrel
