#pragma once

#include "app-frame/scenes/LoadingOperator.h"

namespace Zelmor {

/// Adds to what a loading operator will load, as the scene comes alive.
class LoaderPopulator : public Component {
 public:
  Ref<LoadableSet> destination;
  bool populateOnAwake = true;

  virtual void PopulateLoadableSet() = 0;

 private:
  void OnCreate() override {
    if (populateOnAwake) PopulateLoadableSet();
  }
};

/// Puts every loadable component on its own object before all others.
class ComponentLoaderPopulator : public LoaderPopulator {
 public:
  void PopulateLoadableSet() override;
};

class AssetSetLoaderPopulator : public LoaderPopulator {
 public:
  std::vector<Ref<ILoadable>> loadables;
  bool autoClearDestinationOnPopulate = false;

  void PopulateLoadableSet() override;
};

}  // namespace Zelmor
