#pragma once

#include "engine/core/Asset.h"
#include "foundation/Names.h"

namespace Zelmor {

/// What a GenericReference can point to: an asset that stores a value or computes one.
template <class T>
class ValueAsset : public Asset {
 public:
  virtual T value() = 0;
  virtual void value(const T& value) = 0;
  operator T() { return value(); }
};

}  // namespace Zelmor
