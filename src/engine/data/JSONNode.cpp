/*
 * Reads JSON text into a tree of nodes, gives lenient access to it and writes it back. `Parse`
 * lets the library report values one by one to a `Reader`, which keeps the open arrays and objects
 * on a stack and puts a container into its parent once it closes. For writing, the tree is copied
 * into the library's own ordered type. Lookups that find nothing return one shared missing node,
 * so they can be chained without checks.
 */
#include "engine/data/JSONNode.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>

namespace Engine {

namespace {

// The limit on depth also bounds the recursion of the functions that later walk a parsed tree.
constexpr size_t deepest = 200, usualMembers = 8;
// This is 2^63, the first whole number past the int64_t range; the highest int64_t itself has no
// exact double.
constexpr double pastLongest = 9223372036854775808.;

/// Builds the tree while the library reads the text.
class Reader {
 public:
  explicit Reader(JSONNode& root) : _root(root) {}

  bool null() { return Take(nullptr); }
  bool boolean(bool value) { return Take(value); }
  bool number_integer(int64_t value) { return Take(value); }
  // Beyond the int64_t range the node holds the nearest double instead.
  bool number_unsigned(uint64_t value) { return Take(value); }
  bool number_float(double value, const std::string&) { return Take(value); }
  bool string(std::string& value) { return Take(std::move(value)); }
  bool binary(std::vector<uint8_t>&) { return false; }
  bool start_object(size_t) {
    JSONNode::Members members;
    members.Reserve(usualMembers);
    return Open(std::move(members));
  }
  bool key(std::string& key) {
    // The key waits in the innermost level until its value arrives, even when that value is a
    // container that opens and closes in between.
    _open.back().key = std::move(key);
    return true;
  }
  bool end_object() { return Close(); }
  bool start_array(size_t) { return Open(JSONNode::Array()); }
  bool end_array() { return Close(); }
  bool parse_error(size_t, const std::string&, const nlohmann::json::exception& error) {
    std::string_view what = error.what();
    // Drops the library's bracketed error code up to the first blank. Without a blank, npos + 1
    // wraps to 0 and nothing is removed.
    what.remove_prefix(std::min(what.find(' ') + 1, what.size()));
    // It goes on with what was read last. Errors are logged, and that may be a child's record or a key.
    throw FormatError("Not JSON: " + std::string(what.substr(0, what.find("; last read"))));
  }

 private:
  struct Level {
    JSONNode node;
    std::string key;
  };

  // Stores a finished value in the innermost open container, or as the root when none is open.
  // When a key comes twice in an object, the last value stays.
  bool Take(JSONNode node) {
    if (_open.empty()) {
      _root = std::move(node);
    } else if (Level& level = _open.back(); level.node.isArray()) {
      level.node.Add(std::move(node));
    } else {
      level.node.Set(level.key, std::move(node));
    }
    return true;
  }
  bool Open(JSONNode node) {
    // 200 levels can be open at once; the next one fails.
    if (_open.size() == deepest) throw FormatError("Not JSON that we take: nested too deep");
    _open.push_back({std::move(node), {}});
    return true;
  }
  bool Close() {
    // The node has to be moved out before its level is popped, and popped before `Take`, which
    // then sees the parent as the innermost level.
    JSONNode node = std::move(_open.back().node);
    _open.pop_back();
    return Take(std::move(node));
  }

  JSONNode& _root;
  std::vector<Level> _open;
};

nlohmann::ordered_json ForWriting(const JSONNode& node) {
  if (node.isArray()) {
    auto array = nlohmann::ordered_json::array();
    for (const JSONNode& element : node.elements()) array.push_back(ForWriting(element));
    return array;
  }
  if (node.isObject()) {
    nlohmann::ordered_json::object_t object;
    for (const auto& [key, member] : node.members()) {
      // Appending skips the search for an equal key, which is fine as the keys of `Members` are
      // already unique.
      object.emplace_back(key, ForWriting(member));
    }
    return object;
  }
  if (node.isText()) return node.text();
  if (node.isBoolean()) return node.boolean();
  // Whole numbers come before the general case, since `number` would round those past 2^53.
  if (node.isWhole()) return node.longInteger();
  if (node.isNumber()) return node.number();
  // Null and missing both end here, so a missing element of an array is written as null.
  return nullptr;
}

template <class Integer>
Integer Cut(double number) {
  if (std::isnan(number)) return 0;
  // The limits are tested before the cast, as casting a double that is out of range is undefined.
  // For int, 3e9 gives 2147483647.
  if (number >= double(std::numeric_limits<Integer>::max())) return std::numeric_limits<Integer>::max();
  if (number <= double(std::numeric_limits<Integer>::min())) return std::numeric_limits<Integer>::min();
  return Integer(number);
}

const JSONNode missing;

}  // namespace

JSONNode JSONNode::Parse(std::string_view text) {
  JSONNode root;
  Reader reader(root);
  // The result needs no check, because the reader's `parse_error` throws. Text after the first
  // value is an error too.
  nlohmann::json::sax_parse(text, &reader);
  return root;
}

std::string JSONNode::ToJSONText(int indent) const {
  // Letters beyond ASCII stay unescaped, and invalid UTF-8 is replaced where the library would
  // otherwise throw.
  return ForWriting(*this).dump(indent, ' ', false, nlohmann::json::error_handler_t::replace);
}

bool JSONNode::HasKindOf(const JSONNode& other) const {
  if (!*this || !other || (isNumber() && other.isNumber())) return true;
  if (_value.index() != other._value.index()) return false;
  for (size_t i = 0; isArray() && i < elements().size(); ++i) {
    // Past the end of `other` this compares with the missing node, which matches, so [1, "a"] fits
    // [2] but not ["b"].
    if (!elements()[i].HasKindOf(other[i])) return false;
  }
  return !isObject() || std::ranges::all_of(members(), [&](const Members::Entry& member) {
    return member.second.HasKindOf(other[member.first]);
  });
}

std::string JSONNode::text() const {
  if (const auto* text = std::get_if<std::string>(&_value)) return *text;
  if (const auto* whole = std::get_if<int64_t>(&_value)) return ToText(*whole);
  if (const auto* number = std::get_if<double>(&_value)) return ToText(*number);
  if (isBoolean()) return boolean() ? "true" : "false";
  // Arrays, objects and missing values give an empty text.
  return isNull() ? "null" : "";
}

double JSONNode::number() const {
  if (const auto* whole = std::get_if<int64_t>(&_value)) return double(*whole);
  if (const auto* number = std::get_if<double>(&_value)) return *number;
  if (const auto* text = std::get_if<std::string>(&_value)) return ParseNumber<double>(*text).value_or(0);
  return 0;
}

int JSONNode::integer() const { return Cut<int>(number()); }

int64_t JSONNode::longInteger() const {
  const auto* whole = std::get_if<int64_t>(&_value);
  // A whole number skips the way through double, which would turn 9007199254740993 into
  // 9007199254740992.
  return whole ? *whole : Cut<int64_t>(number());
}

const JSONNode& JSONNode::operator[](std::string_view key) const {
  const auto* members = std::get_if<Members>(&_value);
  const JSONNode* member = members ? members->Find(std::string(key)) : nullptr;
  return member ? *member : missing;
}

const JSONNode& JSONNode::operator[](size_t index) const {
  const auto* elements = std::get_if<Elements>(&_value);
  // A negative int arrives here as a huge size_t and so gives the missing node.
  return elements && index < elements->size() ? (*elements)[index] : missing;
}

const JSONNode::Elements& JSONNode::elements() const {
  static const Elements none;
  // Null is not missing, so it goes on to the throw below.
  if (isMissing()) return none;
  if (const auto* elements = std::get_if<Elements>(&_value)) return *elements;
  throw InvalidDataError("Not a JSON array");
}

const JSONNode::Members& JSONNode::members() const {
  static const Members none;
  if (isMissing()) return none;
  if (const auto* members = std::get_if<Members>(&_value)) return *members;
  throw InvalidDataError("Not a JSON object");
}

JSONNode& JSONNode::Set(const std::string& key, JSONNode value) {
  // Whatever the node held before is lost.
  if (!isObject()) _value = Members();
  Members& members = std::get<Members>(_value);
  if (value.isMissing()) {
    members.Remove(key);
  } else {
    members[key] = std::move(value);
  }
  return *this;
}

JSONNode& JSONNode::Add(JSONNode value) {
  if (!isArray()) _value = Elements();
  std::get<Elements>(_value).push_back(std::move(value));
  return *this;
}

bool operator==(const JSONNode& a, const JSONNode& b) { return a._value == b._value; }

// Takes decimal text so that a float keeps its short form: .1f comes as "0.1" and is held as the
// double 0.1, not as 0.10000000149.
void JSONNode::SetNumber(const std::string& shortest) {
  const double number = ParseNumber<double>(shortest).value_or(0);
  // The lower end belongs to the range and the upper one doesn't. 2.0 passes and is held as the
  // whole number 2, so it equals a node made from 2.
  if (number == std::trunc(number) && number >= -pastLongest && number < pastLongest) {
    _value = int64_t(number);
  } else {
    _value = number;
  }
}

// A vector copies its elements when it grows if moving them could throw, and here that would copy
// whole subtrees.
static_assert(std::is_nothrow_move_constructible_v<JSONNode>);

}  // namespace Engine
