#pragma once

#include <functional>
#include <string>

#include "engine/core/Task.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Something that must be loaded before it is used.
class ILoadable {
 public:
  virtual ~ILoadable() = default;

  virtual Task<> LoadAsync() = 0;
  /// What a loading screen says while this is loading.
  virtual std::string description() const = 0;

  /// Set by the LoadingOperator for the time of a load; empty otherwise.
  std::function<void(int step, int total)> progress;
};

}  // namespace Zelmor
