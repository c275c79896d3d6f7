#pragma once

#include <climits>

#include "engine/data/EnumNames.h"
#include "engine/data/JSONNode.h"
#include "foundation/Names.h"

namespace TandrelDatabase {

/// A value of a content file that knows its place there. What is missing reads as nothing; what is of the
/// wrong kind or out of range throws an error that begins with the place: "levels[2].lessons[0].steps".
class ContentNode {
 public:
  explicit ContentNode(const JSONNode& root) : _json(root) {}

  /// Keep the node around this one for as long as this one is in use.
  ContentNode operator[](const char* key) const&;
  ContentNode operator[](const char* key) const&& = delete;
  /// A member that must be there.
  ContentNode Need(const char* key) const&;
  ContentNode Need(const char* key) const&& = delete;

  explicit operator bool() const { return bool(_json); }
  std::string text() const;
  bool boolean() const;
  float number() const;
  int integer(int least = INT_MIN, int most = INT_MAX) const;

  /// The value that the text names, else `otherwise`; a name that nobody knows is logged.
  template <NamedEnum T>
  T value(T otherwise) const {
    return T(NumberIn(TableOf(T())).value_or(int(otherwise)));
  }
  /// The value that must be there, or else there is this problem.
  template <NamedEnum T>
  T value(const char* problem) const {
    return T(NumberIn(TableOf(T()), problem).value());
  }
  /// Those among the texts of an array that name a value.
  template <NamedEnum T>
  std::vector<T> values() const {
    std::vector<T> values;
    ForEach([&](const ContentNode& element) {
      if (const std::optional<int> number = element.NumberIn(TableOf(T()))) values.push_back(T(*number));
    });
    return values;
  }

  /// The elements of an array, each read as a T.
  template <class T>
  std::vector<T> list(T (*read)(const ContentNode&) = [](const ContentNode& element) {
    return T(element);
  }) const {
    std::vector<T> list;
    ForEach([&](const ContentNode& element) { list.push_back(read(element)); });
    return list;
  }
  std::vector<std::string> texts() const { return list<std::string>(&Text); }

  template <class Take>
  void ForEach(Take take) const {
    const size_t count = elements().size();
    for (size_t i = 0; i < count; ++i) take(ContentNode(elements()[i], this, {}, i));
  }
  template <class Take>
  void ForEachMember(Take take) const {
    for (const auto& [name, member] : members()) take(name, ContentNode(member, this, name));
  }

  [[noreturn]] void Fail(const std::string& problem) const;

 private:
  ContentNode(const JSONNode& json, const ContentNode* around, std::string_view name, size_t index = 0)
      : _json(json), _around(around), _name(name), _index(index) {}

  static std::string Text(const ContentNode& node) { return node.text(); }
  const JSONNode::Elements& elements() const;
  const JSONNode::Members& members() const;
  std::optional<int> NumberIn(const EnumTable& names, const char* problem = nullptr) const;
  std::string place() const;

  const JSONNode& _json;
  const ContentNode* _around = nullptr;
  std::string_view _name;  // empty for the element of an array
  size_t _index = 0;
};

}  // namespace TandrelDatabase
