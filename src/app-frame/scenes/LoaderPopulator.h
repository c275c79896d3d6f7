#pragma once

#include "app-frame/scenes/LoadingOperator.h"

namespace Zelmor {

/// Fills the set that a LoadingOperator will load, as a rule when the scene is created.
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

/// Puts the loadable components of its own object at the front of the set.
class ComponentLoaderPopulator : public LoaderPopulator {
 public:
  void PopulateLoadableSet() override;
};

/// Appends its `loadables` to the set.
class AssetSetLoaderPopulator : public LoaderPopulator {
 public:
  std::vector<Ref<ILoadable>> loadables;
  bool autoClearDestinationOnPopulate = false;

  void PopulateLoadableSet() override;
};

}  // namespace Zelmor
