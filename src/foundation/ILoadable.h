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
  /// Tells the user what is loading.
  virtual std::string description() const = 0;

  std::function<void(int step, int total)> progress;  ///< Whoever loads it listens here.
};

}  // namespace Zelmor
