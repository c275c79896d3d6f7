#pragma once

#include "engine/core/Component.h"
#include "foundation/tools/ScriptableConfigBase.h"

namespace Tandrel {

/// Developer mode shows the tools for developers and testers. It is not saved, so every run starts without
/// it.
class DeveloperModeConfig : public ScriptableConfigBase<DeveloperModeConfig> {
 public:
  using ScriptableConfigBase::Instance;

  bool isDeveloperModeEnabled = false;
  /// The developer-only objects. They are copied when the mode first comes on; the copies outlive every
  /// scene, and are active only while the mode is on.
  std::vector<Ref<SceneObject>> templates;

  static void ToggleDeveloperMode();

 private:
  std::vector<Ref<SceneObject>> _instances;
};

/// Toggles developer mode at every fifth nudge. There is no time limit between nudges.
class DeveloperModeActivator : public Component {
 public:
  int nudgeActivationCount = 5;
  Event<> onDeveloperModeEnabled, onDeveloperModeDisabled;

  void RegisterNudge();

 private:
  void OnEnabled() override { _nudgeCounter = 0; }

  int _nudgeCounter = 0;
};

/// Raises its event whenever it is enabled, so that a scene can show or hide its developer controls.
class DeveloperModeHandler : public Component {
 public:
  Event<bool> onEnableDeveloperModeCheck;

 private:
  void OnEnabled() override {
    onEnableDeveloperModeCheck(DeveloperModeConfig::Instance().isDeveloperModeEnabled);
  }
};

}  // namespace Tandrel
