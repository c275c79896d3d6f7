#include "literacy/phonics/PhonemeKey.h"

#include <unordered_map>

#include "engine/data/Text.h"

namespace Zelmor::PhonemeKeyUtility {

const std::vector<PhonemeKey>& Keys() {
  static const std::vector<PhonemeKey> keys = [] {
    std::vector<PhonemeKey> all = EnumNames<PhonemeKey>::All();
    all.erase(all.begin(), all.begin() + 2);
    return all;
  }();
  return keys;
}

const std::string& WrittenForm(PhonemeKey phonemeKey) {
  static const std::vector<std::string> forms = [] {
    std::vector<std::string> all;
    for (const PhonemeKey key : EnumNames<PhonemeKey>::All()) all.push_back(ToLower(ToText(key)));
    return all;
  }();
  return forms.at(size_t(phonemeKey));
}

std::optional<PhonemeKey> Find(std::string_view writtenForm) {
  static const std::unordered_map<std::string, PhonemeKey> keys = [] {
    std::unordered_map<std::string, PhonemeKey> all;
    for (const PhonemeKey key : EnumNames<PhonemeKey>::All()) all.emplace(WrittenForm(key), key);
    return all;
  }();
  const auto found = keys.find(ToLower(writtenForm));
  return found == keys.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace Zelmor::PhonemeKeyUtility
