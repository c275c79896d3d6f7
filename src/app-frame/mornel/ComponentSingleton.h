#pragma once

#include "engine/core/App.h"
#include "foundation/Names.h"

namespace Mornel {

/// A component of which the run has only one; a second one destroys itself.
///
///   class Harbour : public ComponentSingleton<Harbour> {};
///   Harbour::instance()->Open();
template <class T>
class ComponentSingleton : public Component {
 public:
  /// The one at work, or a new one that outlives all scenes.
  static Ref<T> instance() {
    if (!current()) current() = App::Current().scenes.persistent().Add<T>();
    return current();
  }

 protected:
  void OnEnabled() override {
    if (current() && current() != self()) return Destroy();
    current() = self();
  }
  void OnDisabled() override {
    if (current() == self()) current() = nullptr;
  }

 private:
  T* self() { return static_cast<T*>(this); }

  struct Current {
    Ref<T> instance;
  };
  static Ref<T>& current() { return RunState<Current>().instance; }
};

}  // namespace Mornel
