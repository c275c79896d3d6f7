/*
 * Builds analytics events and hands them to their service. `Define` passes name and parameters
 * through an `AnalyticsEventFormat`, which orders and limits them, and copies the outcome into the
 * event. Parameter values stay references, so they are read when asked for, not when the event is
 * defined.
 */
#include "backend/analytics/AnalyticsEvent.h"

#include "backend/analytics/AnalyticsEventFormat.h"
#include "backend/analytics/AnalyticsService.h"
#include "engine/data/Format.h"

namespace Zelmor {

ParameterValue::ParameterValue(ParameterType type) { this->type(type); }

void ParameterValue::type(ParameterType value) {
  // Setting the same type again keeps the value.
  if (value == type()) return;
  switch (value) {
    // The alternatives of `_reference` must stand in the order of `ParameterType`, since `type()`
    // is a cast of the variant's index.
    case ParameterType::Bool: _reference = BoolReference(); break;
    case ParameterType::Float: _reference = FloatReference(); break;
    case ParameterType::Int: _reference = IntReference(); break;
    case ParameterType::String: _reference = StringReference(); break;
  }
}

ParameterValue::Value ParameterValue::objectValue() const {
  return std::visit([](const auto& reference) -> Value { return reference.value(); }, _reference);
}

std::string ParameterValue::ToString() const {
  return std::visit([](const auto& value) { return Format("{0}", value); }, objectValue());
}

std::string Parameters::ToString() const {
  std::string text = "Params [";
  for (const auto& [name, value] : *this)
    text += Format("{0}: ({1}){2}, ", name, value.type(), value.ToString());
  return text + "]";
}

void AnalyticsEvent::Define(std::string classification, const std::vector<std::string>& subjects,
                            std::string verb, Parameters values) {
  AnalyticsEventFormat format{.serviceDestination = cloudAnalytics};
  auto& sections = format.nameFormatter.sections;
  sections.push_back({std::move(classification), EventNameSection::Type::Classification});
  for (const std::string& subject : subjects) sections.push_back({subject});
  sections.push_back({std::move(verb), EventNameSection::Type::Verb});
  for (const auto& [name, value] : values) format.parameterFormatter.presets.push_back({name, value.type()});
  // Sorts the sections and cuts surplus parameters, so name and presets may be read only after it.
  // Problems are logged, and the event is defined all the same.
  format.Validate();
  for (const std::string& problem : format.validationLogs) Log::Error(format.ToString() + ": " + problem);

  serviceDestination = format.serviceDestination;
  eventName = format.eventName();
  parameters.Clear();
  // Goes through the presets instead of `values`, so that parameters beyond the limit are left
  // out.
  for (const ParameterPreset& kept : format.parameterFormatter.presets) {
    parameters.Add(kept.name, values.At(kept.name));
  }
}

void AnalyticsEvent::LogAnalyticsEvent() const {
  // An event without a destination is dropped silently.
  if (serviceDestination) serviceDestination->LogEvent(*this);
}

bool AnalyticsEvent::isServiceInitialized() const {
  return serviceDestination && serviceDestination->isInitialized();
}

}  // namespace Zelmor
