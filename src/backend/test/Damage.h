#pragma once

#include "engine/core/Random.h"
#include "engine/data/JSONNode.h"
#include "foundation/collections/ListExtensions.h"

namespace TandrelBackend {

/// Replaces one part of the value, however deep, with something odd.
inline JSONNode WithOddPart(JSONNode node) {
  static const JSONNode::Elements odd =
      JSONNode::Parse(
          R"([null, true, 0, 1, -1, 3, 255, 1001, 2147483647, -9e18, 1e300, 0.5, "", "all", "master",
                          "roundEnd", "Gallery", "<b", [], [[]], {}, {"i":7}, {"b":200}, {"s":"{}"}])")
          .elements();
  if (node.isObject() && !node.members().isEmpty() && Random::Range(0, 8)) {
    const auto [key, part] = node.members().begin()[Random::Range(0, int(node.members().size()))];
    return node.Set(key, WithOddPart(part));
  }
  if (!node.isArray() || node.elements().empty() || !Random::Range(0, 8)) return RandomItem(odd);
  JSONNode::Elements parts = node.elements();
  JSONNode& part = parts[Random::Range(0, int(parts.size()))];
  part = WithOddPart(part);
  return parts;
}

/// A JSON message with an odd part, a wrong character, or without its end.
inline std::string Damaged(std::string message) {
  const size_t place = Random::Range(0, int(message.size()));
  switch (Random::Range(0, 6)) {
    case 0: return message.substr(0, place);
    case 1: return message.replace(place, 1, 1, char(Random::Range(' ', 127)));
    default: return WithOddPart(JSONNode::Parse(message)).ToJSONText();
  }
}

}  // namespace TandrelBackend
