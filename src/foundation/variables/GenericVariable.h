#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "foundation/variables/ValueAsset.h"

namespace Zelmor {

/// Something whose changes can be followed without knowing its type.
class IValueChangeObservable {
 public:
  virtual ~IValueChangeObservable() = default;
  virtual Event<>& onChanged() = 0;
};

template <class T>
concept Summable =
    (std::is_arithmetic_v<T> && !std::same_as<T, bool>) || std::same_as<T, Vec2> || std::same_as<T, Vec3>;

/// A value that components of all scenes share. Writing `value` and the methods ending in `WithNotification`
/// raise `onValueChanged`; the other writes are silent.
template <class T>
class GenericVariable : public ValueAsset<T>, public IValueChangeObservable {
 public:
  T initialValue{};
  Event<T> onValueChanged;

  GenericVariable() = default;
  explicit GenericVariable(T initialValue) : initialValue(std::move(initialValue)) {}

  T value() override { return _runtimeValue; }
  /// Always notifies, also for an equal value. It bypasses `Store`, so a TweakableVariable doesn't clamp it.
  void value(const T& value) override {
    _runtimeValue = value;
    SendNotification();
  }

  void SetValue(const T& value) { Store(value); }
  void SetValueWithNotification(const T& value) {
    Store(value);
    SendNotification();
  }
  void AddValue(const T& value)
    requires Summable<T>
  {
    Store(_runtimeValue + value);
  }
  void AddValueWithNotification(const T& value)
    requires Summable<T>
  {
    Store(_runtimeValue + value);
    SendNotification();
  }
  void Reset() { _runtimeValue = initialValue; }
  void SendNotification() { onValueChanged(_runtimeValue); }

  /// The change event without the value. Its handlers run together, as one handler of `onValueChanged` that
  /// was added with the first of them.
  Event<>& onChanged() override {
    if (_onChanged.isEmpty()) {
      onValueChanged -= {this, &GenericVariable::TellChanged};
      onValueChanged += {this, &GenericVariable::TellChanged};
    }
    return _onChanged;
  }

 protected:
  void OnLoaded() override { Reset(); }
  virtual void Store(const T& value) { _runtimeValue = value; }

 private:
  void TellChanged() { _onChanged(); }

  T _runtimeValue{};
  Event<> _onChanged;
};

using BoolVariable = GenericVariable<bool>;
using IntVariable = GenericVariable<int>;
using FloatVariable = GenericVariable<float>;
using DoubleVariable = GenericVariable<double>;
using StringVariable = GenericVariable<std::string>;
using Vector2Variable = GenericVariable<Vec2>;
using Vector3Variable = GenericVariable<Vec3>;

}  // namespace Zelmor
