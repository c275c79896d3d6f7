#include "app-frame/scenes/BackgroundLoadingPriorityScope.h"

#include <algorithm>

#include "engine/core/App.h"

namespace Zelmor {

using Scopes = std::vector<const BackgroundLoadingPriorityScope*>;

BackgroundLoadingPriorityScope::BackgroundLoadingPriorityScope(LoadingPriority priority)
    : _priority(priority) {
  RunState<Scopes>().push_back(this);
}

BackgroundLoadingPriorityScope::~BackgroundLoadingPriorityScope() { std::erase(RunState<Scopes>(), this); }

LoadingPriority BackgroundLoadingPriorityScope::current() {
  const Scopes& scopes = RunState<Scopes>();
  return scopes.empty() ? LoadingPriority::Normal : scopes.back()->_priority;
}

}  // namespace Zelmor
