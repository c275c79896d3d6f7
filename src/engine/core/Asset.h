#pragma once

#include <functional>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/core/Ref.h"

namespace Engine {

/// A named object that lives for the whole run and that scenes share.
class Asset : public Object {
 public:
  const std::string& name() const { return _name; }
  void name(std::string value) { _name = std::move(value); }

 protected:
  /// Called once the asset's fields have their starting values.
  virtual void OnLoaded() {}

 private:
  friend class Assets;
  std::string _name;
};

/// Every asset of this run, in the order in which they were made. Several may share a name, one of each type.
class Assets {
 public:
  ~Assets();

  const std::vector<Asset*>& all() const { return _all; }
  void Keep(std::string name, Asset* asset);
  /// Destroys an asset from `MakeAsset` before the run ends.
  void Release(const Ref<Asset>& asset);
  /// Says how the asset of that type and name starts in every run.
  static void Define(const std::type_info& type, std::string name, std::function<void(Asset&)> fill);
  /// Takes ownership of a new asset and gives it the starting values that `Define` has set.
  void Start(const std::string& name, Asset* asset);
  static void Loaded(Asset& asset) { asset.OnLoaded(); }

  template <class T>
  T* Find(std::string_view name) const {
    return static_cast<T*>(Find(name, [](Asset* asset) -> void* { return dynamic_cast<T*>(asset); }));
  }

 private:
  void* Find(std::string_view name, void* (*cast)(Asset*)) const;

  std::vector<Asset*> _all;
};

Assets& assets();

/// Makes an asset at run time.
template <class T, class... Args>
Ref<T> MakeAsset(std::string name, Args&&... args) {
  T* made = new T(std::forward<Args>(args)...);
  assets().Keep(std::move(name), made);
  Assets::Loaded(*made);
  return made;
}

/// Names an asset; everybody who names it gets the same one. One place also says how it starts; a second one
/// stops the program. In a header, write `inline` before it.
///
///   const AssetOf<IntVariable> lives("Lives", [](IntVariable& lives) { lives.initialValue = 3; });
template <class T>
class AssetOf {
 public:
  explicit AssetOf(std::string name) : _name(std::move(name)) {}
  AssetOf(std::string name, void (*fill)(T&)) : AssetOf(std::move(name)) {
    Assets::Define(typeid(T), _name, [fill](Asset& asset) { fill(static_cast<T&>(asset)); });
  }

  T* operator->() const { return &Get(); }
  T& operator*() const { return Get(); }
  template <class U>
    requires std::convertible_to<T*, U*>
  operator Ref<U>() const {
    return Ref<U>(Get());
  }

 private:
  T& Get() const {
    if (!_found) _found = assets().Find<T>(_name);
    if (!_found) {
      _found = new T;
      assets().Start(_name, _found.Get());
    }
    return *_found;
  }

  std::string _name;
  mutable Ref<T> _found;
};

}  // namespace Engine
