#pragma once

#include <string>

#include "engine/core/Error.h"
#include "engine/core/Math.h"
#include "foundation/variables/ValueAsset.h"

namespace Zelmor {

/// A value that is computed anew at each read. Writing `value` does nothing unless a class overrides
/// `isReadonly`.
template <class T>
class GenericCustomVariable : public ValueAsset<T> {
 public:
  virtual bool isReadonly() const { return true; }
  virtual T GetValue() = 0;
  virtual void SetValue(const T&) { throw NotImplementedError(this->name() + " can't be written"); }

  T value() final { return GetValue(); }
  void value(const T& value) final {
    if (!isReadonly()) SetValue(value);
  }
};

using BoolCustomVariable = GenericCustomVariable<bool>;
using IntCustomVariable = GenericCustomVariable<int>;
using FloatCustomVariable = GenericCustomVariable<float>;
using DoubleCustomVariable = GenericCustomVariable<double>;
using StringCustomVariable = GenericCustomVariable<std::string>;
using Vector2CustomVariable = GenericCustomVariable<Vec2>;
using Vector3CustomVariable = GenericCustomVariable<Vec3>;

}  // namespace Zelmor
