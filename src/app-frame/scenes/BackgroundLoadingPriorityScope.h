#pragma once

#include "foundation/Names.h"

namespace Zelmor {

enum class LoadingPriority { Low, BelowNormal, Normal, High };

/// Says how urgent it is what is loaded while the scope lasts.
class BackgroundLoadingPriorityScope {
 public:
  explicit BackgroundLoadingPriorityScope(LoadingPriority priority);
  ~BackgroundLoadingPriorityScope();
  BackgroundLoadingPriorityScope(const BackgroundLoadingPriorityScope&) = delete;

  /// What the latest scope says of those that last still.
  static LoadingPriority current();

 private:
  const LoadingPriority _priority;
};

}  // namespace Zelmor
