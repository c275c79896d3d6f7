/*
 * Checks and tidies the name and parameters of an analytics event.
 * `AnalyticsEventFormat::Validate` first lets both formatters put their data in order, then tests
 * the result and collects a message for each broken rule.
 */
#include "backend/analytics/AnalyticsEventFormat.h"

#include <algorithm>
#include <cctype>

#include "backend/analytics/AnalyticsService.h"
#include "engine/data/Text.h"

namespace Zelmor {

static bool IsUpperCamelCase(const std::string& text) {
  // Needs two characters or more: `Book` passes, `B` and `bookOpened` don't. The letters are taken
  // as unsigned because `isalnum` is undefined for negative values.
  return text.size() > 1 && text[0] >= 'A' && text[0] <= 'Z' &&
         std::ranges::all_of(text, [](unsigned char letter) { return letter < 128 && std::isalnum(letter); });
}

static bool IsLowerSnakeCase(const std::string& text) {
  // `title_2` passes; `_title` and `Title` don't.
  return text.size() > 1 && text[0] >= 'a' && text[0] <= 'z' &&
         text.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_") == std::string::npos;
}

bool EventNameFormatter::isValidName() const {
  // Holds for an empty list too; `isValidFormat` is what rejects that.
  return std::ranges::all_of(sections, IsUpperCamelCase, &EventNameSection::value);
}

bool EventNameFormatter::isValidFormat() const {
  return std::ranges::count(sections, EventNameSection::Type::Classification, &EventNameSection::type) == 1 &&
         std::ranges::count(sections, EventNameSection::Type::Verb, &EventNameSection::type) == 1;
}

// Sorts by the order of the enum's values. Being stable, it leaves several subjects in the order
// they were given.
void EventNameFormatter::Validate() { std::ranges::stable_sort(sections, {}, &EventNameSection::type); }

std::string EventNameFormatter::ToString() const {
  std::vector<std::string> values;
  for (const EventNameSection& section : sections) values.push_back(section.value);
  return Join(values, separator);
}

bool ParameterFormatter::isValid() const {
  return std::ranges::all_of(presets, IsLowerSnakeCase, &ParameterPreset::name);
}

// Without the minimum, `resize` would fill a shorter list up with empty presets.
void ParameterFormatter::Validate() { presets.resize(std::min(presets.size(), maxParameterCount)); }

OrderedMap<std::string, ParameterType> ParameterFormatter::GetParameterFormat() const {
  OrderedMap<std::string, ParameterType> types;
  for (const ParameterPreset& preset : presets) types.Add(preset.name, preset.type);
  return types;
}

std::string ParameterFormatter::ToString() const {
  std::vector<std::string> texts;
  for (const auto& [name, type] : GetParameterFormat()) texts.push_back(name + ":" + ToText(type));
  return Join(texts, ", ");
}

void AnalyticsEventFormat::Validate() {
  nameFormatter.Validate();
  parameterFormatter.Validate();
  // A repeated check then reports the present problems only.
  validationLogs.clear();
  const auto require = [this](bool holds, const char* problem) {
    if (!holds) validationLogs.push_back(problem);
  };
  require(bool(serviceDestination), "No Service destination assigned.");
  require(nameFormatter.isValidName(), "Invalid event name.");
  require(nameFormatter.isValidFormat(),
          "Event name format must have exactly one classification and exacly one verb.");
  require(parameterFormatter.isValid(), "Invalid parameter name format for one or more parameters");
}

}  // namespace Zelmor
