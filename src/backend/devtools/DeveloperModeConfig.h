#pragma once

#include "foundation/tools/ScriptableConfigBase.h"

namespace Tandrel {

/// Whether the app shows what is meant for developers and testers. That lasts for the run.
class DeveloperModeConfig : public ScriptableConfigBase<DeveloperModeConfig> {
 public:
  using ScriptableConfigBase::Instance;

  bool isDeveloperModeEnabled = false;
};

}  // namespace Tandrel
