#pragma once

#include "engine/core/Log.h"
#include "engine/data/EnumNames.h"
#include "engine/data/JSONNode.h"
#include "foundation/Names.h"

namespace Zelmor {

/// A value of a content file that knows its place there. What is missing reads as nothing; what is of the
/// wrong kind throws an error that begins with the place: "levels[2].lessons[0].steps".
class ContentNode {
 public:
  explicit ContentNode(const JSONNode& root) : _json(root) {}

  /// Keep the node around this one for as long as this one is in use.
  ContentNode operator[](const char* key) const&;
  ContentNode operator[](const char* key) const&& = delete;

  explicit operator bool() const { return bool(_json); }
  std::string text() const;
  bool boolean() const;
  float number() const;
  int integer() const;

  /// The value that the text names; a name that nobody knows is logged.
  template <NamedEnum T>
  std::optional<T> value() const {
    const std::optional<int> number = NumberIn(TableOf(T()));
    return number ? std::optional(T(*number)) : std::nullopt;
  }

  template <class Take>
  void ForEach(Take take) const {
    const size_t count = elements().size();
    for (size_t i = 0; i < count; ++i) take(ContentNode(elements()[i], this, {}, i));
  }
  /// Takes each member's name, as a value at the member's place, and the member.
  template <class Take>
  void ForEachMember(Take take) const {
    for (const auto& [name, member] : members()) {
      const JSONNode key(name);
      take(ContentNode(key, this, name), ContentNode(member, this, name));
    }
  }

  /// Reads this value, which the file can do without: if it is bad, that is a warning in the log and no more.
  template <class Step>
  void ReadOrLeaveOut(Step read) const {
    try {
      read();
    } catch (const Error& error) {
      Log::Warning(place() + " is left out: " + error.what());
    }
  }

  [[noreturn]] void Fail(const std::string& problem) const;

 private:
  ContentNode(const JSONNode& json, const ContentNode* around, std::string_view name, size_t index = 0)
      : _json(json), _around(around), _name(name), _index(index) {}

  const JSONNode::Elements& elements() const;
  const JSONNode::Members& members() const;
  double NumberWithin(double least, double most) const;
  std::optional<int> NumberIn(const EnumTable& names) const;
  std::string place() const;

  const JSONNode& _json;
  const ContentNode* _around = nullptr;
  std::string_view _name;  // empty for the element of an array
  size_t _index = 0;
};

}  // namespace Zelmor
