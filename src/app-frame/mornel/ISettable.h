#pragma once

#include "foundation/Names.h"

namespace Mornel {

/// A view that is set up by a record of settings. What the record leaves empty stays as it is.
template <class TSetting>
class ISettable {
 public:
  virtual void Set(const TSetting& setting) = 0;

 protected:
  ~ISettable() = default;
};

}  // namespace Mornel
