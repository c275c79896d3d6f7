#pragma once

#include "engine/core/Math.h"
#include "engine/data/EnumNames.h"
#include "engine/data/JSONNode.h"
#include "foundation/Names.h"

namespace Zelmor {

/// An object that writes itself as JSON.
class IJSONSerializable {
 public:
  virtual ~IJSONSerializable() = default;
  virtual JSONNode ToJSON() const = 0;
};

/// Turns values into JSON and back: numbers, texts, enumerations by name, vectors, objects that are made
/// from a JSONNode and have a ToJSON, objects with a ToString and a Parse, and lists and maps of all these.
///
///   json.Set("levels", JSONUtility::ToJSON(levels));
///   levels = JSONUtility::Extract<std::vector<Level>>(json["levels"]);
struct JSONUtility {
  /// Reads leniently: a missing value gives 0, "", false or an empty list. Lists and maps skip names that
  /// their enumeration lacks.
  template <class T>
  static T Extract(const JSONNode& json) {
    if constexpr (std::is_class_v<T> && std::constructible_from<T, const JSONNode&>) {
      return T(json);
    } else if constexpr (requires { T::Parse(std::string_view()); }) {
      return T::Parse(json.text());
    } else {
      T value{};
      Read(json, value);
      return value;
    }
  }

  /// Like `Extract`, but a value of another JSON type fails with an InvalidDataError.
  template <class T>
  static T ExtractStrictly(const JSONNode& json) {
    T value = Extract<T>(json);
    if (!json.HasKindOf(ToJSON(value))) throw InvalidDataError("A value is of another kind");
    return value;
  }

  /// Reads a table whose rows are as long as the first: a shorter row is padded, a longer one fails with an
  /// OutOfRangeError.
  template <class T>
  static std::vector<std::vector<T>> ExtractArray2D(const JSONNode& json) {
    auto rows = Extract<std::vector<std::vector<T>>>(json);
    for (std::vector<T>& row : rows) {
      if (row.size() > rows[0].size()) throw OutOfRangeError("A row is longer than the first");
      row.resize(rows[0].size());
    }
    return rows;
  }

  template <class T>
  static JSONNode ToJSON(const T& value) {
    if constexpr (requires { value.ToJSON(); }) {
      return value.ToJSON();
    } else if constexpr (std::constructible_from<JSONNode, const T&>) {
      return JSONNode(value);
    } else if constexpr (requires { value.ToString(); }) {
      return value.ToString();
    } else {
      return Write(value);
    }
  }

 private:
  static void Read(const JSONNode& json, bool& value) { value = json.boolean(); }
  static void Read(const JSONNode& json, int& value) { value = json.integer(); }
  static void Read(const JSONNode& json, int64_t& value) { value = json.longInteger(); }
  static void Read(const JSONNode& json, float& value) { value = float(json.number()); }
  static void Read(const JSONNode& json, double& value) { value = json.number(); }
  static void Read(const JSONNode& json, std::string& value) { value = json.text(); }
  static void Read(const JSONNode& json, Vec2& value) {
    value = {Extract<float>(json["x"]), Extract<float>(json["y"])};
  }
  static void Read(const JSONNode& json, Vec3& value) {
    value = {Extract<float>(json["x"]), Extract<float>(json["y"]), Extract<float>(json["z"])};
  }
  template <NamedEnum T>
  static void Read(const JSONNode& json, T& value) {
    value = EnumNames<T>::Parse(json.text()).value_or(T());
  }
  template <class T>
  static void Read(const JSONNode& json, std::vector<T>& list) {
    for (const JSONNode& element : json.elements()) {
      if constexpr (NamedEnum<T>) {
        if (const auto value = EnumNames<T>::Parse(element.text())) list.push_back(*value);
      } else {
        list.push_back(Extract<T>(element));
      }
    }
  }
  template <class Key, class T>
  static void Read(const JSONNode& json, OrderedMap<Key, T>& map) {
    for (const auto& [key, member] : json.members()) {
      if constexpr (NamedEnum<Key>) {
        if (!EnumNames<Key>::Parse(key)) continue;
      }
      map.Add(Extract<Key>(key), Extract<T>(member));
    }
  }

  static JSONNode Write(Vec2 value) { return JSONNode::Object().Set("x", value.x).Set("y", value.y); }
  static JSONNode Write(Vec3 value) {
    return JSONNode::Object().Set("x", value.x).Set("y", value.y).Set("z", value.z);
  }
  template <NamedEnum T>
  static JSONNode Write(T value) {
    return ToText(value);
  }
  template <class T>
  static JSONNode Write(const std::vector<T>& list) {
    JSONNode array = JSONNode::Array();
    for (const T& element : list) array.Add(ToJSON(element));
    return array;
  }
  template <class Key, class T>
  static JSONNode Write(const OrderedMap<Key, T>& map) {
    JSONNode object = JSONNode::Object();
    for (const auto& [key, value] : map) object.Set(ToJSON(key).text(), ToJSON(value));
    return object;
  }
};

}  // namespace Zelmor
