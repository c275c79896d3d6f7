#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "foundation/Names.h"

namespace Zelmor {

/// The fields of a line of comma-separated values. A quoted field may hold commas and keeps its quotation
/// marks.
std::vector<std::string> SplitCSV(std::string_view line);
bool ContainsCaseInsensitive(std::string_view text, std::string_view part);

// These remove and add the rich-text tags of a Label.
std::string ToPlainText(std::string_view text);
std::string ColorTag(std::string_view text, Color color);
std::string BoldfaceTag(std::string_view text);
std::string ItalicsTag(std::string_view text);

}  // namespace Zelmor
