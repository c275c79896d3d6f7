#include "engine/core/Asset.h"

#include <algorithm>

#include "engine/core/App.h"

#include "engine/core/Log.h"

namespace Engine {

Assets& assets() { return App::Current().assets; }

Assets::~Assets() {
  for (size_t i = _all.size(); i-- > 0;) delete _all[i];
}

static auto& definitions() {
  static std::map<std::pair<std::type_index, std::string>, std::function<void(Asset&)>> definitions;
  return definitions;
}

void Assets::Define(const std::type_info& type, std::string name, std::function<void(Asset&)> fill) {
  if (definitions().try_emplace({type, name}, std::move(fill)).second) return;
  Log::Fatal("Two assets of the type " + TypeName(type) + " are defined as \"" + name + "\"");
}

void Assets::Start(const std::string& name, Asset* asset) {
  Keep(name, asset);
  const auto found = definitions().find({typeid(*asset), name});
  if (found != definitions().end()) found->second(*asset);
  Loaded(*asset);
}

void* Assets::Find(std::string_view name, void* (*cast)(Asset*)) const {
  for (Asset* asset : _all) {
    if (asset->name() != name) continue;
    if (void* found = cast(asset)) return found;
  }
  return nullptr;
}

void Assets::Release(const Ref<Asset>& asset) {
  const auto found = std::ranges::find(_all, asset.Get());
  if (!asset || found == _all.end()) return;
  const std::unique_ptr<Asset> untilReturn(*found);
  _all.erase(found);
}

void Assets::Keep(std::string name, Asset* asset) {
  asset->_name = std::move(name);
  _all.push_back(asset);
}

}  // namespace Engine
