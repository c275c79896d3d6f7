#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "engine/data/Text.h"

namespace Engine {

/// A JSON value with all below it. Reading is forgiving: what is missing reads as "", 0, false or empty.
///
///   const JSONNode level = JSONNode::Parse(text)["levels"][0];
///   level["number"].integer();
///   return JSONNode::Object().Set("type", "Scripted").Set("number", 3);
class JSONNode {
 public:
  using Elements = std::vector<JSONNode>;
  using Members = OrderedMap<std::string, JSONNode>;

  /// A missing value.
  JSONNode() = default;
  JSONNode(std::nullptr_t) : _value(nullptr) {}
  // A template, so that a pointer doesn't convert to a boolean node.
  template <std::same_as<bool> T>
  JSONNode(T value) : _value(value) {}
  template <Number T>
  JSONNode(T value) {
    if constexpr (std::integral<T>) {
      if (std::in_range<int64_t>(value)) {
        _value = int64_t(value);
        return;
      }
    }
    SetNumber(ToText(value));
  }
  JSONNode(std::string value) : _value(std::move(value)) {}
  JSONNode(std::string_view value) : _value(std::string(value)) {}
  JSONNode(const char* value) : _value(std::string(value)) {}
  JSONNode(Elements elements) : _value(std::move(elements)) {}
  JSONNode(Members members) : _value(std::move(members)) {}
  static JSONNode Array() { return Elements(); }
  static JSONNode Object() { return Members(); }

  /// Fails with a FormatError that says where the text stops being JSON.
  static JSONNode Parse(std::string_view text);
  /// Compact, or on lines of their own with so many blanks for each level.
  std::string ToJSONText(int indent = -1) const;

  /// Whether there is a value other than null.
  explicit operator bool() const { return !isMissing() && !isNull(); }
  bool isMissing() const { return Is<std::monostate>(); }
  bool isNull() const { return Is<std::nullptr_t>(); }
  bool isBoolean() const { return Is<bool>(); }
  bool isNumber() const { return isWhole() || Is<double>(); }
  bool isWhole() const { return Is<int64_t>(); }
  bool isText() const { return Is<std::string>(); }
  bool isArray() const { return Is<Elements>(); }
  bool isObject() const { return Is<Members>(); }
  /// Whether both nodes are of the same JSON type, as are all members and elements that both have. Null
  /// matches every type.
  bool HasKindOf(const JSONNode& other) const;

  /// The text of a string; a number, a boolean and null read as they are written in JSON.
  std::string text() const;
  /// The value of a number, or of a string that holds one.
  double number() const;
  /// The number cut toward zero, and to the ends of the range.
  int integer() const;
  int64_t longInteger() const;
  bool boolean() const { return Is<bool>() && std::get<bool>(_value); }

  const JSONNode& operator[](std::string_view key) const;
  const JSONNode& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
  const JSONNode& operator[](size_t index) const;
  const JSONNode& operator[](int index) const { return (*this)[size_t(index)]; }
  /// `elements` and `members` fail with an InvalidDataError for another type of value, and are empty for a
  /// missing one.
  const Elements& elements() const;
  const Members& members() const;

  /// Sets a member of an object, or removes it when the value is missing. Something else becomes an object
  /// first.
  JSONNode& Set(const std::string& key, JSONNode value);
  /// Adds to an array; something else becomes an array first.
  JSONNode& Add(JSONNode value);

  friend bool operator==(const JSONNode& a, const JSONNode& b);

 private:
  template <class T>
  bool Is() const {
    return std::holds_alternative<T>(_value);
  }
  void SetNumber(const std::string& shortest);

  // Whole numbers are always held as such.
  std::variant<std::monostate, std::nullptr_t, bool, int64_t, double, std::string, Elements, Members> _value;
};

}  // namespace Engine
