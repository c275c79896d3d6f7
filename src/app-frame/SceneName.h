#pragma once

#include "engine/core/Asset.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Names one thing of a scene for code outside it. Whoever registers last has the name, and can give back
/// only what is still its own.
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
