#include "app-frame/scenes/LoaderPopulator.h"

#include <algorithm>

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
  std::ranges::copy_if(loadables, std::back_inserter(destination->items), &Ref<ILoadable>::operator bool);
}

}  // namespace Zelmor
