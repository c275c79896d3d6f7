#include "foundation/json/ContentNode.h"

#include <cfloat>
#include <climits>

#include "engine/core/Log.h"
#include "engine/data/Format.h"

namespace Zelmor {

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

float ContentNode::number() const { return float(NumberWithin(-FLT_MAX, FLT_MAX)); }
int ContentNode::integer() const { return int(NumberWithin(INT_MIN, INT_MAX)); }

double ContentNode::NumberWithin(double least, double most) const {
  if (_json && !_json.isNumber() && !ParseNumber<double>(text())) Fail("Not a number");
  const double number = _json.number();
  if (!(number >= least && number <= most)) Fail(Format("{0} is out of range", number));
  return number;
}

const JSONNode::Elements& ContentNode::elements() const {
  static const JSONNode::Elements none;
  if (!_json) return none;
  if (!_json.isArray()) Fail("Not an array");
  return _json.elements();
}

const JSONNode::Members& ContentNode::members() const {
  static const JSONNode::Members none;
  if (!_json) return none;
  if (!_json.isObject()) Fail("Not an object");
  return _json.members();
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

}  // namespace Zelmor
