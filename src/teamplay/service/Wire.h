#pragma once

#include "engine/core/Math.h"
#include "engine/data/JSONNode.h"
#include "foundation/Names.h"

namespace Tandrel::Multiplayer {

// Values travel with their type: {"i":12}, {"s":"text"}, {"v":[x,y,z]}, {"a":[[x,y,z]]}, and {"b":2} for a
// byte.
JSONNode ToWire(int value);
JSONNode ToWire(const std::string& value);
JSONNode ToWire(Vec3 value);
JSONNode ToWire(const std::vector<Vec3>& value);
/// Fails with an OverflowError when it is no byte.
JSONNode ByteToWire(int value);
template <class T>
  requires std::is_enum_v<T> || std::same_as<T, bool>
JSONNode ToWire(T value) {
  return ByteToWire(int(value));
}

int ByteFromWire(const JSONNode& wire);
/// Fails with an InvalidCastError when another device has sent something that is no T.
template <class T>
T FromWire(const JSONNode& wire) {
  static_assert(std::is_enum_v<T> || std::same_as<T, bool>);
  return T(ByteFromWire(wire));
}
template <>
int FromWire(const JSONNode& wire);
template <>
std::string FromWire(const JSONNode& wire);
template <>
Vec3 FromWire(const JSONNode& wire);
template <>
std::vector<Vec3> FromWire(const JSONNode& wire);

}  // namespace Tandrel::Multiplayer
