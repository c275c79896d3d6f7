#pragma once

#include <string>

#include "foundation/Names.h"

namespace Mornel {

/// Something to load while a loader shows how far it is.
class ILoadable {
 public:
  virtual ~ILoadable() = default;

  virtual void Load() = 0;
  virtual bool isDone() const = 0;
  // What the loader shows until then.
  virtual std::string progress() const = 0;
  virtual std::string details() const = 0;
};

}  // namespace Mornel
