#pragma once

#include "app-frame/remote/RemoteVariable.h"
#include "engine/ui/Label.h"

namespace Tandrel {

/// For developers: shows a remote variable's current value in a label at the press of a button.
class RemoteConfigTester : public Component {
 public:
  Ref<FloatRemoteVariable> testVariable;
  Ref<Label> text;

  void ButtonClick() { text->text(ToText(testVariable->value())); }
};

}  // namespace Tandrel
