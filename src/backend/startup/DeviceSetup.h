#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Component.h"
#include "engine/device/Device.h"
#include "foundation/ILoadable.h"

namespace Tandrel {

/// Keeps the screen from going dark while it is enabled, where a child reads or listens without touching it.
/// Once nobody has touched it for ten minutes, it sleeps as the system says, until the next touch.
class SleepTimeoutHandler : public Component {
 public:
  static void SetSleepToNeverSleep() { Device::KeepScreenAwake(true); }
  static void SetSleepToSystemSettings() { Device::KeepScreenAwake(false); }

 private:
  void OnFrame() override;
  void OnDisabled() override { Keep(false); }
  void OnAppPause(bool isPaused) override;
  void Keep(bool isAwake);

  bool _isAwake = false;
};

/// Sets the app's target frame rate for the rest of the run.
class QualitySettingsManager : public Component {
 public:
  int targetFrameRate = 60;

 private:
  void OnCreate() override;
};

/// Reads the content table during the splash, so that it doesn't hold up the first scene that needs a file.
class AssetSystemInitializer : public Asset, public ILoadable {
 public:
  Task<> LoadAsync() override;
  std::string description() const override { return "Loading " + name() + "..."; }
};

}  // namespace Tandrel
