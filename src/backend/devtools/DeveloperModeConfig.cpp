#include "backend/devtools/DeveloperModeConfig.h"

#include "engine/core/App.h"
#include "engine/core/Template.h"

namespace Tandrel {

void DeveloperModeConfig::ToggleDeveloperMode() {
  DeveloperModeConfig& mode = Instance();
  const bool isOn = mode.isDeveloperModeEnabled = !mode.isDeveloperModeEnabled;
  if (isOn && mode._instances.empty()) {
    for (const Ref<SceneObject>& original : mode.templates)
      mode._instances.push_back(Copy(original, App::Current().scenes.persistent().root()));
  }
  for (const Ref<SceneObject>& instance : mode._instances) instance->SetActive(isOn);
}

void DeveloperModeActivator::RegisterNudge() {
  if (++_nudgeCounter < nudgeActivationCount) return;
  _nudgeCounter = 0;
  DeveloperModeConfig::ToggleDeveloperMode();
  if (DeveloperModeConfig::Instance().isDeveloperModeEnabled) {
    onDeveloperModeEnabled();
  } else {
    onDeveloperModeDisabled();
  }
}

}  // namespace Tandrel
