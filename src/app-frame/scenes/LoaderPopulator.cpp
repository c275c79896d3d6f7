#include "app-frame/scenes/LoaderPopulator.h"

namespace Zelmor {

void ComponentLoaderPopulator::PopulateLoadableSet() {
  std::vector<Ref<ILoadable>> own;
  for (const auto& component : object().components()) {
    if (const auto loadable = dynamic_cast<ILoadable*>(component.get())) own.push_back(loadable);
  }
  destination->items.insert(destination->items.begin(), own.begin(), own.end());
}

void AssetSetLoaderPopulator::PopulateLoadableSet() {
  if (autoClearDestinationOnPopulate) destination->items.clear();
  destination->items.insert(destination->items.end(), loadables.begin(), loadables.end());
}

}  // namespace Zelmor
