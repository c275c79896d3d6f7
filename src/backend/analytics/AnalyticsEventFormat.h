#pragma once

#include "backend/analytics/AnalyticsEvent.h"

namespace Zelmor {

struct EventNameSection {
  enum class Type { Classification, Subject, Verb };

  std::string value;  ///< In upper camel case.
  Type type = Type::Subject;
};

/// Makes a name such as Lesson.Step.Started.
struct EventNameFormatter {
  std::string separator = ".";
  std::vector<EventNameSection> sections;

  bool isValidName() const;
  /// Whether the name has exactly one classification and one verb.
  bool isValidFormat() const;
  bool isValid() const { return isValidName() && isValidFormat(); }
  /// Puts the classification first and the verb last.
  void Validate();
  std::string ToString() const;
};

struct ParameterPreset {
  std::string name;  ///< In lower snake case.
  ParameterType type = ParameterType::String;
};

struct ParameterFormatter {
  static constexpr size_t maxParameterCount = 10;

  std::vector<ParameterPreset> presets;

  bool isValid() const;
  /// Drops the presets beyond `maxParameterCount`.
  void Validate();
  /// The type of each parameter by its name. Fails when two presets have the same name.
  OrderedMap<std::string, ParameterType> GetParameterFormat() const;
  std::string ToString() const;
};

/// The rules by which events and their parameters are named.
struct AnalyticsEventFormat {
  Ref<AnalyticsServiceBase> serviceDestination;
  EventNameFormatter nameFormatter;
  ParameterFormatter parameterFormatter;
  std::vector<std::string> validationLogs;  ///< What `Validate` has found wrong.

  void Validate();
  bool isValid() const { return validationLogs.empty(); }
  std::string eventName() const { return nameFormatter.ToString(); }
  std::string ToString() const { return eventName() + ":" + parameterFormatter.ToString(); }
};

}  // namespace Zelmor
