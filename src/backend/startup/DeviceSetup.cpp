#include "backend/startup/DeviceSetup.h"

#include "engine/device/ContentTable.h"
#include "engine/window/Window.h"

namespace Tandrel {

void QualitySettingsManager::OnCreate() { Window::SetTargetFrameRate(targetFrameRate); }

Task<> AssetSystemInitializer::LoadAsync() {
  ContentTable::Current();
  co_return;
}

}  // namespace Tandrel
