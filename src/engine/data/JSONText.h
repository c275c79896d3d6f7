#pragma once

#include <string>
#include <string_view>

#include "engine/data/OrderedMap.h"

namespace Engine {

/// The members of a JSON object, each as compact JSON text. A document of megabytes takes many times as much
/// memory as a tree of `JSONNode`. Fails with a FormatError for anything but an object, and for one that is
/// nested deeper than so many levels.
OrderedMap<std::string, std::string> MembersAsText(std::string_view object, size_t mostLevels);

/// The text of a JSON object with one more member, whose value is JSON text already.
std::string WithMember(std::string object, const std::string& name, const std::string& value);

}  // namespace Engine
