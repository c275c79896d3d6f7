#include "engine/core/Asset.h"

#include "engine/core/App.h"

namespace Engine {

Assets& assets() { return App::Current().assets; }

Assets::~Assets() {
  for (size_t i = _all.size(); i-- > 0;) Guard("asset " + _all[i]->name(), [&] { _all[i]->OnUnloaded(); });
  for (size_t i = _all.size(); i-- > 0;) delete _all[i];
}

void Assets::Keep(std::string name, Asset* asset) {
  asset->_name = std::move(name);
  _all.push_back(asset);
}

}  // namespace Engine
