#pragma once

#include "foundation/Names.h"

namespace Zelmor {

enum class LoadingPriority { Low, BelowNormal, Normal, High };

/// Marks how urgent the loads are that run while the scope lasts. The engine doesn't order its loads by it.
class BackgroundLoadingPriorityScope {
 public:
  explicit BackgroundLoadingPriorityScope(LoadingPriority priority);
  ~BackgroundLoadingPriorityScope();
  BackgroundLoadingPriorityScope(const BackgroundLoadingPriorityScope&) = delete;

  /// The priority of the newest scope that still exists; Normal without one.
  static LoadingPriority current();

 private:
  const LoadingPriority _priority;
};

}  // namespace Zelmor
