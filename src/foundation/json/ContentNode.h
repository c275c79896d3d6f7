#pragma once

#include "engine/core/Log.h"
#include "engine/data/EnumNames.h"
#include "engine/data/JSONNode.h"
#include "foundation/Names.h"

namespace Zelmor {

/// A JSON value that knows its place in a content file. A missing value reads as empty, 0 or false; one of
/// the wrong type throws an InvalidDataError that begins with the place: "levels[2].lessons[0].steps".
class ContentNode {
 public:
  explicit ContentNode(const JSONNode& root) : _json(root) {}

  /// The member with that key. It points to this node, which must outlive it.
  ContentNode operator[](const char* key) const&;
  ContentNode operator[](const char* key) const&& = delete;

  explicit operator bool() const { return bool(_json); }
  std::string text() const;
  bool boolean() const;
  float number() const;
  int integer() const;

  /// The enumeration's value that the text names. An unknown name gives nothing and a warning in the log.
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
  /// Calls `take(name, member)` for each member of an object. The name is a node too, so that a bad key is
  /// reported with its place.
  template <class Take>
  void ForEachMember(Take take) const {
    for (const auto& [name, member] : members()) {
      const JSONNode key(name);
      take(ContentNode(key, this, name), ContentNode(member, this, name));
    }
  }

  /// Runs `read` for a value that the file can do without: an error becomes a warning in the log.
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
  std::string_view _name;  // the member's key; empty for an element of an array
  size_t _index = 0;
};

}  // namespace Zelmor
