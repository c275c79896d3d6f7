#pragma once

#include <deque>

#include "app-frame/mornel/ILoadable.h"
#include "app-frame/mornel/LoaderUI.h"

namespace Mornel {

/// Loads one thing after another behind a view that lies over everything, whatever scenes come and go.
///
///   Loader::With(loaderUI)->Run({std::make_shared<EngineAsyncOperationLoadable>(
///       [] { return zone->LoadScene(); }, "The zone")});
class Loader : public Component {
 public:
  Loader();

  /// The one with a view from this template; everybody who asks for it shares it.
  static Ref<Loader> With(const Ref<LoaderUI>& view);

  /// What is given while it loads comes after the rest.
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
