#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Log.h"
#include "foundation/Names.h"

namespace Zelmor {

/// The base of a configuration of which the app has one instance. A `ConfigOf` fills it; without one, its
/// fields keep their defaults.
///
///   const ConfigOf<LMSConfig> config([](LMSConfig& config) { config.timeOut = 10; });
template <class T>
class ScriptableConfigBase : public Asset {
 protected:
  static T& Instance();
};

/// Defines the asset that holds the configuration T, and the function that fills it.
template <class T>
class ConfigOf : public AssetOf<T> {
 public:
  ConfigOf() : AssetOf<T>(TypeName(typeid(T))) {}
  explicit ConfigOf(void (*fill)(T&)) : AssetOf<T>(TypeName(typeid(T)), fill) {}
};

template <class T>
T& ScriptableConfigBase<T>::Instance() {
  static const ConfigOf<T> config;
  return *config;
}

}  // namespace Zelmor
