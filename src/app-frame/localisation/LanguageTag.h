#pragma once

#include <optional>
#include <string_view>

#include "foundation/text/IETFLanguageTag.h"

namespace Zelmor {

/// A language as a country speaks it, and maybe a part of that country: "en-GB", "en-GB-south".
struct LanguageTag : IETFLanguageTag {
  std::string dialectSubtag;

  bool operator==(const LanguageTag&) const = default;
  std::string primaryLanguageSubtag() const;                               ///< "en"
  std::string languageTag() const { return IETFLanguageTag::ToString(); }  ///< "en-GB"
  std::string completeTag() const;                                         ///< "en-GB-south"
  std::string ToString() const { return completeTag(); }

  /// Fails with an ArgumentError, and leaves the tag unchanged, if the text is no language tag.
  void SetParse(std::string_view text);
  static std::optional<LanguageTag> TryParse(std::string_view text);
};

}  // namespace Zelmor
