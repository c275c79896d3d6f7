#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Declares an enumeration together with the table of its names:
///
///   NAMED_ENUM(Hand, Left, Right, Both = 9)
#define NAMED_ENUM(Name, ...) NAMED_ENUM_WITH(inline, Name, __VA_ARGS__)
/// The same inside a class.
#define NESTED_NAMED_ENUM(Name, ...) NAMED_ENUM_WITH(friend, Name, __VA_ARGS__)

#define NAMED_ENUM_WITH(Kind, Name, ...)                \
  enum class Name { __VA_ARGS__ };                      \
  Kind const Engine::EnumTable& TableOf(Name) {         \
    static const Engine::EnumTable table(#__VA_ARGS__); \
    return table;                                       \
  }

/// The names and numbers of one enumeration, in the order of its declaration.
class EnumTable {
 public:
  struct Entry {
    std::string name;
    int number;
  };

  explicit EnumTable(std::string_view declaration);

  const std::vector<Entry>& entries() const { return _entries; }
  std::string NameOf(int number) const;
  std::optional<int> Parse(std::string_view text) const;

 private:
  std::vector<Entry> _entries;
};

template <class T>
concept NamedEnum = requires(T value) { TableOf(value); };

template <NamedEnum T>
struct EnumNames {
  /// The value that the text names, letter case included. White space around a name is ignored; names
  /// joined by commas stand for their numbers' bits together, digits for the value with that number.
  static std::optional<T> Parse(std::string_view text) {
    const std::optional<int> number = TableOf(T()).Parse(text);
    return number ? std::optional(T(*number)) : std::nullopt;
  }
  static std::vector<T> All() {
    std::vector<T> all;
    for (const EnumTable::Entry& entry : TableOf(T()).entries()) all.push_back(T(entry.number));
    return all;
  }
};

/// The value's name, or its number when it has none.
template <NamedEnum T>
std::string ToText(T value) {
  return TableOf(value).NameOf(int(value));
}

}  // namespace Engine
