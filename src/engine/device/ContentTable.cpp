#include "engine/device/ContentTable.h"

#include <algorithm>
#include <filesystem>

#include "engine/core/App.h"
#include "engine/data/JSONNode.h"
#include "engine/device/Content.h"
#include "engine/device/Files.h"

namespace Engine {

ContentTable& ContentTable::Current() {
  struct Own : ContentTable {
    Own() { Read(ContentFile("")); }
  };
  return RunState<Own>();
}

void ContentTable::Read(const std::string& folder) {
  for (const auto& inner : std::filesystem::directory_iterator(folder)) {
    const std::filesystem::path file = inner.path() / "addresses.json";
    if (!std::filesystem::exists(file)) continue;
    const JSONNode table = JSONNode::Parse(ReadFile(file));
    for (const auto& [address, place] : table.members()) {
      Entry entry{inner.path() / (place.isText() ? place : place["file"]).text(), {}};
      for (const JSONNode& label : place["labels"].elements()) entry.labels.push_back(label.text());
      _entries.emplace(address, std::move(entry));
    }
  }
}

std::string ContentTable::FileAt(const std::string& address, std::string_view ending) const {
  for (auto [entry, end] = _entries.equal_range(address); entry != end; ++entry) {
    if (entry->second.file.ends_with(ending)) return entry->second.file;
  }
  return {};
}

std::vector<std::string> ContentTable::AddressesOf(const std::string& label) const {
  std::vector<std::string> addresses;
  for (const auto& [address, entry] : _entries) {
    if (std::ranges::count(entry.labels, label)) addresses.push_back(address);
  }
  return addresses;
}

}  // namespace Engine
