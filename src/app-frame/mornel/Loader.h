#pragma once

#include <deque>

#include "app-frame/mornel/ILoadable.h"
#include "app-frame/mornel/LoaderUI.h"

namespace Mornel {

/// Runs loading jobs one after another behind a view that covers everything and outlasts scene changes.
///
///   Loader::With(loaderUI)->Run({std::make_shared<EngineAsyncOperationLoadable>(
///       [] { return zone->LoadScene(); }, "The zone")});
class Loader : public Component {
 public:
  Loader();

  /// The loader whose view is a copy of this template; all callers share it.
  static Ref<Loader> With(const Ref<LoaderUI>& view);

  /// Queues the jobs. If a run is under way, they join it.
  void Run(const std::vector<std::shared_ptr<ILoadable>>& loadables);
  Ref<LoaderUI> view() const { return _view; }

 private:
  Routine RunAll();
  Routine RunNext();

  Ref<LoaderUI> _view;
  std::deque<std::shared_ptr<ILoadable>> _loadables;
  bool _isRunning = false;
};

}  // namespace Mornel
