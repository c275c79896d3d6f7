#pragma once

#include <variant>

#include "engine/data/EnumNames.h"
#include "engine/data/OrderedMap.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

class AnalyticsServiceBase;

NAMED_ENUM(ParameterType, Bool, Float, Int, String)

/// A constant or a shared variable, which is read when its event is logged.
class ParameterValue {
 public:
  using Value = std::variant<bool, float, int, std::string>;

  ParameterValue() = default;
  explicit ParameterValue(ParameterType type);
  template <class T>
  ParameterValue(GenericReference<T> reference) : _reference(std::move(reference)) {}

  ParameterType type() const { return ParameterType(_reference.index()); }
  /// Changing the type resets the value.
  void type(ParameterType value);
  Value objectValue() const;
  std::string ToString() const;

 private:
  std::variant<BoolReference, FloatReference, IntReference, StringReference> _reference;
};

struct Parameters : OrderedMap<std::string, ParameterValue> {
  using OrderedMap::OrderedMap;
  std::string ToString() const;
};

/// Something that the app reports about its use.
///
///   const AssetOf<AnalyticsEvent> opened("Book opened", [](AnalyticsEvent& event) {
///     event.Define("Library", {"Book"}, "Opened", {{"title", StringReference(bookTitle)}});
///   });
///   opened->LogAnalyticsEvent();
class AnalyticsEvent : public Asset {
 public:
  Ref<AnalyticsServiceBase> serviceDestination;
  std::string eventName;
  Parameters parameters;

  /// Names the event and sends it to the cloud service from now on. A name that breaks the rules of
  /// `AnalyticsEventFormat` is logged as an error.
  void Define(std::string classification, const std::vector<std::string>& subjects, std::string verb,
              Parameters values = {});

  void LogAnalyticsEvent() const;
  bool isServiceInitialized() const;
  std::string ToString() const { return "Name: " + eventName + "; " + parameters.ToString(); }
};

}  // namespace Zelmor
