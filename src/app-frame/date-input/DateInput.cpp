#include "app-frame/date-input/DateInput.h"

#include <algorithm>

namespace Zelmor {

DateRange DateRange::YearsBeforeDateNow(int rangeLength) {
  const int year = DateTime::Now().year();
  return {year - rangeLength, year, false};
}

DateRange DateRange::YearsBeforeThisYear(int rangeLength) {
  const int year = DateTime::Now().year();
  return {year - rangeLength, year};
}

DateRange DateRange::VariableYearRange(int yearA, int yearB) {
  return {std::min(yearA, yearB), std::max(yearA, yearB)};
}

bool DateRange::WithinRange(DateTime date) const {
  return date.year() > minYear && date.year() <= maxYear && (allowFutureDate || date <= DateTime::Now());
}

/// Turns a value into its index in the dropdown, or an index into its value. The placeholder is always index
/// 0.
static int Turn(int value, const Dropdown& list, const DateInput::FieldConfiguration& config) {
  return config.optionsAscending || value == 0 ? value : int(list.options().size()) - value;
}

static void Offer(std::vector<Dropdown::Option> options, int value, Dropdown& list,
                  const DateInput::FieldConfiguration& config) {
  if (!config.optionsAscending) std::ranges::reverse(options);
  options.insert(options.begin(), config.noneSelectedLabel);
  list.options(std::move(options));
  list.SetWithoutNotice(Turn(value, list, config));
}

DateInput::DateInput(std::string name, DateRange range)
    : Field(std::move(name), nullptr), _range(range), _year(range.minYear) {
  _days = box().Width(172).Add<Dropdown>("");
  _months = box().Grow().Add<Dropdown>("");
  _years = box().Width(200).Add<Dropdown>("");
  _days->onValueChanged += {this, [this](int place) { day(Turn(place, *_days, dayConfig)); }};
  _months->onValueChanged += {this, [this](int place) { month(Month(Turn(place, *_months, monthConfig))); }};
  _years->onValueChanged +=
      {this, [this](int place) { year(_range.minYear + Turn(place, *_years, yearConfig)); }};
}

std::optional<DateTime> DateInput::value() const {
  if (_day == 0 || _month == 0 || _year == _range.minYear) return {};
  const DateTime date(_year, _month, _day);
  return _range.WithinRange(date) ? std::optional(date) : std::nullopt;
}

void DateInput::Choose(int day, int month, int year) {
  if (day == _day && month == _month && year == _year) return;
  _day = _chosenDay = day;
  _month = _chosenMonth = month;
  _year = std::clamp(year, _range.minYear, _range.maxYear);
  Refresh();
  onValueChanged(value());
}

/// The days of a month. While month or year aren't chosen, it is the most that they may allow.
static int DaysOf(int month, int year, bool hasYear) {
  if (month == 2) return hasYear && (year % 4 || (year % 100 == 0 && year % 400)) ? 28 : 29;
  return month == 4 || month == 6 || month == 9 || month == 11 ? 30 : 31;
}

void DateInput::Refresh() {
  const DateTime now = DateTime::Now();
  const bool isThisYear = !_range.allowFutureDate && _year == now.year();
  const int lastMonth = isThisYear ? now.month() : 12;
  _month = std::clamp(_month, 0, lastMonth);
  const int lastDay =
      isThisYear && _month == now.month() ? now.day() : DaysOf(_month, _year, _year > _range.minYear);
  _day = std::clamp(_day, 0, lastDay);

  std::vector<Dropdown::Option> days, months, years;
  for (int day = 1; day <= lastDay; ++day) days.push_back(std::to_string(day));
  for (int month = 1; month <= lastMonth; ++month) months.push_back(ToText(Month(month)));
  for (int year = _range.minYear + 1; year <= _range.maxYear; ++year) years.push_back(std::to_string(year));
  Offer(std::move(days), _day, *_days, dayConfig);
  Offer(std::move(months), _month, *_months, monthConfig);
  Offer(std::move(years), _year - _range.minYear, *_years, yearConfig);
}

}  // namespace Zelmor
