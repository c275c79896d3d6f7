#include "foundation/text/IETFLanguageTag.h"

#include "engine/data/Text.h"

namespace Zelmor {

std::string IETFLanguageTag::ToString() const {
  return ToLower(ToText(languageCode)) + "-" + ToText(countryCode);
}

}  // namespace Zelmor
