#include "foundation/text/ProgressNumber.h"

#include "engine/core/Error.h"
#include "engine/data/Format.h"

namespace Zelmor {

ProgressNumber ProgressNumber::Parse(std::string_view text) {
  const std::vector<std::string> pieces = Split(text, "-");
  const auto level = ParseNumber<uint32_t>(pieces[0]);
  const auto lesson = pieces.size() > 1 ? ParseNumber<uint32_t>(pieces[1]) : std::nullopt;
  if (!level || !lesson) throw FormatError("Not a level and a lesson: \"" + std::string(text) + "\"");
  return {*level, *lesson};
}

std::optional<ProgressNumber> ProgressNumber::TryParse(std::string_view text) {
  try {
    if (Split(text, "-").size() == 2) return Parse(text);
  } catch (const FormatError&) {
  }
  return std::nullopt;
}

std::string ProgressNumber::ToString() const { return Format("{0}-{1}", level, lesson); }

}  // namespace Zelmor
