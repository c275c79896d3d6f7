#include "app-frame/scenes/LoadingOperator.h"

#include "app-frame/scenes/BackgroundLoadingPriorityScope.h"

namespace Zelmor {

namespace {

/// Listens to a loadable's progress while it loads.
class ProgressScope {
 public:
  ProgressScope(const Ref<ILoadable>& loadable, std::function<void(int, int)> progress)
      : _loadable(loadable) {
    loadable->progress = std::move(progress);
  }
  ~ProgressScope() {
    if (_loadable) _loadable->progress = nullptr;
  }
  ProgressScope(const ProgressScope&) = delete;

 private:
  const Ref<ILoadable> _loadable;
};

}  // namespace

std::vector<Ref<ILoadable>> LoadingOperator::All() const {
  std::vector<Ref<ILoadable>> all = loadables;
  if (loadableSet) all.insert(all.end(), loadableSet->items.begin(), loadableSet->items.end());
  std::erase_if(all, [](const Ref<ILoadable>& loadable) {
    // A loadable that went with its scene is skipped; one that was never set stays and fails the run.
    return !loadable && loadable.wasSet();
  });
  return all;
}

Task<> LoadingOperator::Load(Ref<LoadingOperator> self) {
  const auto tell = [self](int step, int total) {
    if (self) self->onProgress(total > 0 ? float(step) / float(total) : 0);
  };
  try {
    self->onStarted();
    const std::vector<Ref<ILoadable>> all = self->All();
    for (size_t i = 0; i < all.size(); ++i) {
      tell(int(i), int(all.size()));
      const ProgressScope scope(all[i], tell);
      const BackgroundLoadingPriorityScope urgent(LoadingPriority::High);
      self->onDescriptionUpdate(all[i]->description());
      try {
        co_await all[i]->LoadAsync();
      } catch (const std::exception& error) {
        if (!self || !self->goesOnAfterFailure) throw;
        self->onFailedWithMessage(error.what());
      }
      if (!self) co_return;  // the operator's scene was unloaded meanwhile
    }
    tell(1, 1);
    if (self->clearLoadablesOnFinish && self->loadableSet) self->loadableSet->items.clear();
    self->onFinished();
  } catch (const std::exception& error) {
    if (self) self->onFailedWithMessage(error.what());
  }
}

}  // namespace Zelmor
