#pragma once

#include "foundation/Names.h"

namespace Mornel {

/// Shows and does what a record of settings says. What the record leaves out stays as it is.
template <class TSetting>
class ISettable {
 public:
  virtual void Set(const TSetting& setting) = 0;

 protected:
  ~ISettable() = default;
};

}  // namespace Mornel
