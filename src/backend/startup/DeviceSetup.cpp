#include "backend/startup/DeviceSetup.h"

#include "engine/core/Time.h"
#include "engine/device/ContentTable.h"
#include "engine/input/Pointers.h"
#include "engine/window/Window.h"

namespace Tandrel {

void SleepTimeoutHandler::OnFrame() {
  constexpr double longestStillness = 600;
  Keep(Time::unscaledNow() - Pointers::Current().latest().downTime() < longestStillness);
}

void SleepTimeoutHandler::OnAppPause(bool isPaused) {
  if (isPaused) Keep(false);  // until the next frame
}

void SleepTimeoutHandler::Keep(bool isAwake) {
  if (std::exchange(_isAwake, isAwake) == isAwake) return;
  (isAwake ? SetSleepToNeverSleep : SetSleepToSystemSettings)();
}

void QualitySettingsManager::OnCreate() { Window::SetTargetFrameRate(targetFrameRate); }

Task<> AssetSystemInitializer::LoadAsync() {
  ContentTable::Current();
  co_return;
}

}  // namespace Tandrel
