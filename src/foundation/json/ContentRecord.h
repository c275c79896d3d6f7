#pragma once

#include <memory>
#include <variant>

#include "foundation/collections/ListExtensions.h"
#include "foundation/json/ContentNode.h"
#include "foundation/json/JSONUtility.h"

namespace Zelmor {

class ContentRecord;

template <class T>
concept Described = requires(T& value, ContentRecord& record) { value.Describe(record); };

/// A JSON object of a content file while it is read or written. One `Describe` lists a type's members for
/// both directions:
///
///   void Round::Describe(ContentRecord& record) {
///     record("target", target);
///     record("decoys", decoys);
///   }
///
/// A member that the file lacks keeps its value.
class ContentRecord {
 public:
  /// A record for reading from `source`.
  explicit ContentRecord(const ContentNode& source) : _source(&source) {}

  template <class T>
  static void Read(const ContentNode& json, T& value) {
    if constexpr (Described<T>) {
      ContentRecord record(json);
      value.Describe(record);
    } else if constexpr (NamedEnum<T>) {
      value = json.value<T>().value_or(value);
    } else if constexpr (requires { T::TryParse(""); }) {
      value = T::TryParse(json.text()).value_or(T());
    } else {
      value = T::Parse(json.text());
    }
  }
  template <class T>
  static JSONNode ToJSON(const T& value) {
    if constexpr (Described<T>) {
      ContentRecord record;
      const_cast<T&>(value).Describe(record);  // Describe changes nothing while it writes
      return std::move(record._json);
    } else {
      return JSONUtility::ToJSON(value);
    }
  }

  bool isReading() const { return _source; }

  /// Reads or writes one member. A missing member with a `Describe` is read as an empty object, so that its
  /// own `Need` and `Check` still apply.
  template <class T>
  void operator()(const char* key, T& value) {
    if (!_source) {
      _json.Set(key, ToJSON(value));
    } else if (const ContentNode json = (*_source)[key]; json || Described<T>) {
      Read(json, value);
    }
  }
  /// The same for a list whose elements start as copies of `blank` before they are read.
  template <class T>
  void operator()(const char* key, std::vector<T>& list, const T& blank) {
    if (!_source) return (*this)(key, list);
    Read((*_source)[key], list, blank);
  }
  /// The same for a list whose bad elements are left out with a warning instead of failing the file.
  template <class T>
  void Lenient(const char* key, std::vector<T>& list) {
    if (!_source) return (*this)(key, list);
    const ContentNode json = (*_source)[key];
    list.clear();
    json.ForEach([&](const ContentNode& element) {
      element.ReadOrLeaveOut([&] {
        T value;
        Read(element, value);
        list.push_back(std::move(value));
      });
    });
  }
  /// The same for a member without which reading fails.
  template <class T>
  void Need(const char* key, T& value) {
    if (_source && !(*_source)[key]) (*_source)[key].Fail("It is missing");
    (*this)(key, value);
  }
  /// The same for a required enumeration value. Reading fails with the message `undefined` for a missing or
  /// unknown name, and with `unhandled`, if given, for a number that has no name.
  template <NamedEnum T>
  void Need(const char* key, T& value, const char* undefined, const char* unhandled = nullptr) {
    if (!_source) return (*this)(key, value);
    const ContentNode json = (*_source)[key];
    const std::optional<T> known = EnumNames<T>::Parse(json.text());
    if (!known) json.Fail(undefined);
    if (unhandled && !Contains(EnumNames<T>::All(), *known)) json.Fail(unhandled);
    value = *known;
  }
  /// Reads or writes the members of a variant. Reading first makes it the alternative with index `number`, or
  /// the first one when there is no such index.
  template <class... Kinds>
  void Kind(std::variant<Kinds...>& value, size_t number) {
    static const std::variant<Kinds...> kinds[] = {Kinds()...};
    if (_source) value = kinds[number < sizeof...(Kinds) ? number : 0];
    std::visit(
        [&](auto& kind) {
          if constexpr (Described<std::decay_t<decltype(kind)>>) kind.Describe(*this);
        },
        value);
  }
  /// Makes reading fail with `problem` unless `isSound`; does nothing while writing.
  void Check(bool isSound, const char* problem) const {
    if (_source && !isSound) _source->Fail(problem);
  }

 private:
  ContentRecord() = default;

  static void Read(const ContentNode& json, bool& value) { value = json.boolean(); }
  static void Read(const ContentNode& json, int& value) { value = json.integer(); }
  static void Read(const ContentNode& json, float& value) { value = json.number(); }
  static void Read(const ContentNode& json, std::string& value) { value = json.text(); }
  template <class T>
  static void Read(const ContentNode& json, std::optional<T>& value) {
    Read(json, value.emplace());
  }
  template <class T>
  static void Read(const ContentNode& json, std::unique_ptr<const T>& value) {
    value = T::Read(json);
  }
  /// Names that the enumeration lacks are skipped.
  template <class T, class... Blank>
  static void Read(const ContentNode& json, std::vector<T>& list, const Blank&... blank) {
    list.clear();
    json.ForEach([&](const ContentNode& element) {
      if constexpr (NamedEnum<T>) {
        if (const std::optional<T> value = element.value<T>()) list.push_back(*value);
      } else {
        Read(element, list.emplace_back(blank...));
      }
    });
  }
  template <class Key, class T>
  static void Read(const ContentNode& json, OrderedMap<Key, T>& map) {
    map.Clear();
    json.ForEachMember([&](const ContentNode& name, const ContentNode& member) {
      Key key{};
      if constexpr (NamedEnum<Key>) {
        const std::optional<Key> known = name.value<Key>();
        if (!known) return;
        key = *known;
      } else {
        Read(name, key);
      }
      if (map.Has(key)) member.Fail("It is there already");
      Read(member, map[key]);
    });
  }

  template <class T>
  static JSONNode ToJSON(const std::optional<T>& value) {
    return value ? ToJSON(*value) : nullptr;
  }
  template <class T>
  static JSONNode ToJSON(const std::unique_ptr<const T>& value) {
    return ToJSON(*value);
  }
  template <class T>
  static JSONNode ToJSON(const std::vector<T>& list) {
    JSONNode array = JSONNode::Array();
    for (const T& element : list) array.Add(ToJSON(element));
    return array;
  }
  template <class Key, class T>
  static JSONNode ToJSON(const OrderedMap<Key, T>& map) {
    JSONNode object = JSONNode::Object();
    for (const auto& [key, value] : map) object.Set(ToJSON(key).text(), ToJSON(value));
    return object;
  }

  const ContentNode* _source = nullptr;  // null while writing
  JSONNode _json;
};

}  // namespace Zelmor
