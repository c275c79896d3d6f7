#pragma once

#include <variant>

#include "foundation/variables/GenericCustomVariable.h"
#include "foundation/variables/GenericVariable.h"

namespace Zelmor {

/// A setting that a scene gives as a constant, a shared variable or a computed value. The code that reads it
/// needn't know which.
///
///   FloatReference speed = 2;
///   speed = playerSpeed;  // an asset
template <class T>
class GenericReference {
 public:
  GenericReference(T constant = {}) : _source(std::move(constant)) {}
  GenericReference(const char* text)
    requires std::same_as<T, std::string>
      : _source(text) {}
  template <std::convertible_to<Ref<ValueAsset<T>>> Variable>
  GenericReference(const Variable& variable) : _source(Ref<ValueAsset<T>>(variable)) {}

  T value() const {
    if (const T* constant = std::get_if<T>(&_source)) return *constant;
    return std::get<Ref<ValueAsset<T>>>(_source)->value();
  }
  /// Replaces the constant, or writes the variable, which notifies its listeners.
  void value(const T& value) {
    if (T* constant = std::get_if<T>(&_source)) {
      *constant = value;
    } else if (const auto variable = std::get<Ref<ValueAsset<T>>>(_source)) {
      variable->value(value);
    } else {
      throw InvalidOperationError("Variable not set!");
    }
  }
  operator T() const { return value(); }

 private:
  std::variant<T, Ref<ValueAsset<T>>> _source;
};

using BoolReference = GenericReference<bool>;
using IntReference = GenericReference<int>;
using FloatReference = GenericReference<float>;
using DoubleReference = GenericReference<double>;
using StringReference = GenericReference<std::string>;
using Vector2Reference = GenericReference<Vec2>;
using Vector3Reference = GenericReference<Vec3>;

}  // namespace Zelmor
