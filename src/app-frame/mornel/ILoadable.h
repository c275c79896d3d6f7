#pragma once

#include <string>

#include "foundation/Names.h"

namespace Mornel {

/// A job that the Loader runs while its view shows the progress.
class ILoadable {
 public:
  virtual ~ILoadable() = default;

  virtual void Load() = 0;
  virtual bool isDone() const = 0;
  // The texts that the Loader's view shows until the job is done.
  virtual std::string progress() const = 0;
  virtual std::string details() const = 0;
};

}  // namespace Mornel
