#include "minigame/framework/MinigameLoadablesLoader.h"

#include "app-frame/windows/LoadingModalWindow.h"
#include "engine/core/Task.h"
#include "minigame/models/rounds/MinigameContentProvider.h"

namespace Tandrel {

static const AssetOf<LoadingModalWindowBuilder> loadingWindow("Minigame loading window");

void MinigameLoadablesLoader::OnEnableModule() {
  loadingOperator->goesOnAfterFailure = true;
  Listen(_flow->loadLoadables->onVisit, [this] { StartRoutine(Load()); });
  Listen(loadingOperator->onFailedWithMessage,
         [](const std::string& message) { Log::Error("A minigame couldn't load its content: " + message); });
}

Routine MinigameLoadablesLoader::Load() {
  co_await NextFrame();  // a lesson tells its step what to play with at the end of the first frame
  if (const auto provider = minigameBehaviour().GetModel<MinigameContentProviderBase>()) {
    std::erase(loadingOperator->loadables, Ref<ILoadable>(provider));
    loadingOperator->loadables.push_back(provider);
  }
  const Task<> loading = loadingOperator->LoadLoadablesAsync();
  co_await loadingWindow->ShowWhile([loading] { return !loading.isDone(); });
  _flow->loadLoadables->Next();
}

}  // namespace Tandrel
