#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "foundation/Names.h"

namespace Zelmor {

/// The fields of a line of comma-separated values. One in quotation marks may hold commas and keeps its
/// marks.
std::vector<std::string> SplitCSV(std::string_view line);
bool ContainsCaseInsensitive(std::string_view text, std::string_view part);

// Markup of labels.
std::string ToPlainText(std::string_view text);
std::string ColorTag(std::string_view text, Color color);
std::string BoldfaceTag(std::string_view text);
std::string ItalicsTag(std::string_view text);

}  // namespace Zelmor
