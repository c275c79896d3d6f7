#pragma once

#include "engine/core/Component.h"
#include "foundation/tools/ScriptableConfigBase.h"

namespace Tandrel {

/// Whether the app shows what is meant for developers and testers. That lasts for the run.
class DeveloperModeConfig : public ScriptableConfigBase<DeveloperModeConfig> {
 public:
  using ScriptableConfigBase::Instance;

  bool isDeveloperModeEnabled = false;
  /// Copied the first time that the mode comes on; the copies outlive every scene, and show while it is on.
  std::vector<Ref<SceneObject>> templates;

  static void ToggleDeveloperMode();

 private:
  std::vector<Ref<SceneObject>> _instances;
};

/// Toggles developer mode at every fifth nudge, however long they take.
class DeveloperModeActivator : public Component {
 public:
  int nudgeActivationCount = 5;
  Event<> onDeveloperModeEnabled, onDeveloperModeDisabled;

  void RegisterNudge();

 private:
  void OnEnabled() override { _nudgeCounter = 0; }

  int _nudgeCounter = 0;
};

/// Tells whether developer mode is on, whenever it is enabled.
class DeveloperModeHandler : public Component {
 public:
  Event<bool> onEnableDeveloperModeCheck;

 private:
  void OnEnabled() override {
    onEnableDeveloperModeCheck(DeveloperModeConfig::Instance().isDeveloperModeEnabled);
  }
};

}  // namespace Tandrel
