#include "backend/startup/StartingSceneLoader.h"

#include "app-frame/mornel/RouteToAppStore.h"
#include "app-frame/windows/InfoModalWindow.h"
#include "backend/account/calls/AccountVariables.h"
#include "backend/lms/LMSManager.h"
#include "backend/startup/DeviceSetup.h"
#include "backend/startup/ForceUpdateBlocker.h"

namespace Tandrel {

using namespace AccountVariables;

static const AssetOf<InfoModalWindowBuilder> forceUpdateModal(
    "Force Update", [](InfoModalWindowBuilder& modal) {
      modal.header = "Time for an update";
      modal.body = "This version is too old to sail on. Please get the new one; all progress is kept.";
      modal.shouldUseOnTintPressedEvent = false;
      modal.confirmButton.label = "Update";
      modal.confirmButton.hideWindowOnPress = false;
      modal.confirmButton.actions += {&modal, [] { Mornel::RouteToAppStore(); }};
    });

void StartingSceneLoader::OnFirstFrame() {
  SleepTimeoutHandler::SetSleepToSystemSettings();
  if (startLoadSceneTimeOnAwake) After(timeBeforeSceneLoad, [this] { LoadStartingScene(); });
}

Routine StartingSceneLoader::CheckAndGoOn() {
  const Task<bool> isUpdateNeeded = ForceUpdateBlocker::CheckIfForceUpdateNeeded();
  while (!isUpdateNeeded.isDone()) co_await NextFrame();

  if (isUpdateNeeded.Result()) {
    forceUpdateModal->Show();
  } else if (firstAppLaunch->value()) {
    firstAppLaunchScene->LoadScene();
  } else if (!rememberMe->value() || !userId->value() || IsBlank(authToken->value())) {
    defaultScene->LoadScene();
  } else {
    LMSManager::InitializeAuth(userId->value(), authToken->value());
    rememberMeScene->LoadScene();
  }
}

}  // namespace Tandrel
