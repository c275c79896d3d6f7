#include "literacy/ContentNode.h"

#include <climits>

#include "engine/core/Log.h"
#include "engine/data/Format.h"

namespace TandrelDatabase {

ContentNode ContentNode::operator[](const char* key) const& {
  if (_json && !_json.isObject()) Fail("Not an object");
  return ContentNode(_json[key], this, key);
}

std::string ContentNode::text() const {
  if (_json.isArray() || _json.isObject()) Fail("Not a text");
  return _json ? _json.text() : "";
}

bool ContentNode::boolean() const {
  if (_json && !_json.isBoolean()) Fail("Neither true nor false");
  return _json.boolean();
}

double ContentNode::number() const {
  if (_json && !_json.isNumber() && !ParseNumber<double>(text())) Fail("Not a number");
  return _json.number();
}

int ContentNode::integer() const {
  const double exact = number();
  if (exact < INT_MIN || exact > INT_MAX) Fail(Format("{0} is out of range", exact));
  return _json.integer();
}

const JSONNode::Elements& ContentNode::elements() const {
  if (_json && !_json.isArray()) Fail("Not an array");
  return _json ? _json.elements() : JSONNode().elements();
}

const JSONNode::Members& ContentNode::members() const {
  if (_json && !_json.isObject()) Fail("Not an object");
  return _json ? _json.members() : JSONNode().members();
}

std::optional<int> ContentNode::NumberIn(const EnumTable& names) const {
  const std::optional<int> number = names.Parse(text());
  if (!number && _json) Log::Warning(Format("{0}: nobody knows \"{1}\"", place(), text()));
  return number;
}

std::string ContentNode::place() const {
  if (!_around) return "";
  const std::string around = _around->place();
  if (_name.empty()) return Format("{0}[{1}]", around, _index);
  return around.empty() ? std::string(_name) : Format("{0}.{1}", around, _name);
}

void ContentNode::Fail(const std::string& problem) const {
  const std::string where = place();
  throw InvalidDataError(where.empty() ? problem : where + ": " + problem);
}

}  // namespace TandrelDatabase
