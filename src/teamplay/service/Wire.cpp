#include "teamplay/service/Wire.h"

#include "engine/core/Error.h"

namespace Tandrel::Multiplayer {

static JSONNode Tagged(const char* type, JSONNode value) {
  return JSONNode::Object().Set(type, std::move(value));
}
static JSONNode Triple(Vec3 value) { return JSONNode::Array().Add(value.x).Add(value.y).Add(value.z); }

static const JSONNode& Checked(const JSONNode& value, bool isOfType) {
  if (!isOfType) throw InvalidCastError("The value is of another type");
  return value;
}

static Vec3 VectorIn(const JSONNode& triple) {
  constexpr double furthest = 10'000;
  const auto part = [&](int i) {
    return float(
        Checked(triple[i], triple[i].isNumber() && std::abs(triple[i].number()) < furthest).number());
  };
  return {part(0), part(1), part(2)};
}

JSONNode ToWire(int value) { return Tagged("i", value); }
JSONNode ToWire(const std::string& value) { return Tagged("s", value); }
JSONNode ToWire(Vec3 value) { return Tagged("v", Triple(value)); }

JSONNode ToWire(const std::vector<Vec3>& value) {
  JSONNode triples = JSONNode::Array();
  for (const Vec3 vector : value) triples.Add(Triple(vector));
  return Tagged("a", triples);
}

JSONNode ByteToWire(int value) {
  if (!std::in_range<uint8_t>(value)) throw OverflowError("The value doesn't fit in a byte");
  return Tagged("b", value);
}

int ByteFromWire(const JSONNode& wire) {
  return Checked(wire["b"], wire["b"].isWhole() && std::in_range<uint8_t>(wire["b"].integer())).integer();
}

template <>
int FromWire(const JSONNode& wire) {
  return Checked(wire["i"], wire["i"].isWhole()).integer();
}

template <>
std::string FromWire(const JSONNode& wire) {
  return Checked(wire["s"], wire["s"].isText()).text();
}

template <>
Vec3 FromWire(const JSONNode& wire) {
  return VectorIn(wire["v"]);
}

template <>
std::vector<Vec3> FromWire(const JSONNode& wire) {
  std::vector<Vec3> vectors;
  for (const JSONNode& triple : Checked(wire["a"], wire["a"].isArray()).elements())
    vectors.push_back(VectorIn(triple));
  return vectors;
}

}  // namespace Tandrel::Multiplayer
