#pragma once

#include "engine/core/Asset.h"
#include "foundation/Names.h"

namespace Zelmor {

/// An asset through which code outside a scene reaches one thing in it. The last `Register` wins, and a thing
/// that has been replaced can't deregister its successor.
template <class T>
class SceneName : public Asset {
 public:
  void Register(const Ref<T>& thing) { _named = thing; }
  void Deregister(const Ref<T>& thing) {
    if (_named != thing) return;
    _named = nullptr;
    OnDeregistered();
  }

 protected:
  const Ref<T>& named() const { return _named; }
  virtual void OnDeregistered() {}

 private:
  Ref<T> _named;
};

}  // namespace Zelmor
