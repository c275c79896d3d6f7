#include "app-frame/mornel/Loader.h"

#include "app-frame/mornel/SceneContainer.h"
#include "engine/ui/Layout.h"
#include "foundation/collections/ListExtensions.h"

namespace Mornel {

Loader::Loader() { Attach<Canvas>(Layer::Modal, 1'000'000); }

Ref<Loader> Loader::With(const Ref<LoaderUI>& view) {
  const Ref<Loader> loader =
      SceneContainer::Create("Loader with " + view->object().name(), true)->GetOrAttach<Loader>();
  if (!loader->_view) {
    loader->_view = Copy<LoaderUI>(view, loader->object(), [](LoaderUI& copy) { copy.SetActive(false); });
  }
  return loader;
}

void Loader::Run(const std::vector<std::shared_ptr<ILoadable>>& loadables) {
  _loadables.insert(_loadables.end(), loadables.begin(), loadables.end());
  if (!_loadables.empty() && !std::exchange(_isRunning, true)) StartRoutine(RunAll());
}

Routine Loader::RunAll() {
  while (!_loadables.empty()) {
    _view->Show();
    _view->Set("0%", "Loading!");
    co_await While([this] { return _view->visibility() == VisibilityStatus::Showing; });
    while (!_loadables.empty()) co_await RunNext();
    _view->Hide();
    co_await While([this] { return _view->visibility() == VisibilityStatus::Hiding && _loadables.empty(); });
  }
  _isRunning = false;
}

/// A job that throws is logged, and the run goes on with the next.
Routine Loader::RunNext() {
  const std::shared_ptr<ILoadable> loadable = TakeFirst(_loadables);
  try {
    loadable->Load();
    while (!loadable->isDone()) {
      _view->Set(loadable->progress(), loadable->details());
      co_await NextFrame();
    }
  } catch (...) {
    Log::CaughtIn("loader");
  }
  if (_loadables.empty()) co_await RealSeconds(.1);  // jobs that are added right away still join this run
  co_await NextFrame();
}

}  // namespace Mornel
