#include "foundation/web/NameValueCollection.h"

#include <algorithm>

#include "engine/data/Text.h"

namespace Zelmor {

static auto Find(auto& entries, const std::string& name) {
  return std::ranges::find(entries, ToLower(name), [](const auto& entry) { return ToLower(entry.name); });
}

void NameValueCollection::Add(const std::string& name, std::string value) {
  auto entry = Find(_entries, name);
  if (entry == _entries.end()) entry = _entries.insert(entry, {name, {}});
  entry->values.push_back(std::move(value));
}

bool NameValueCollection::Has(const std::string& name) const {
  return Find(_entries, name) != _entries.end();
}

std::string NameValueCollection::operator[](const std::string& name) const {
  const auto entry = Find(_entries, name);
  return entry == _entries.end() ? "" : Join(entry->values, ",");
}

}  // namespace Zelmor
