#include "app-frame/date-input/DateInput.h"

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

DateInput::DateInput(std::string name, DateRange range)
    : Field(std::move(name), nullptr), _range(range), _year(range.minYear) {
  _days = box().Width(172).Add<Dropdown>("");
  _months = box().Grow().Add<Dropdown>("");
  _years = box().Width(200).Add<Dropdown>("");
  std::vector<Dropdown::Option> years{{"Year"}};
  for (int year = range.maxYear; year > range.minYear; --year) years.push_back(std::to_string(year));
  _years->options(std::move(years));
  _days->onValueChanged += {this, [this](int chosen) { day(chosen); }};
  _months->onValueChanged += {this, [this](int chosen) { month(Month(chosen)); }};
  _years->onValueChanged += {this, [this](int chosen) { year(chosen ? _range.maxYear + 1 - chosen : 0); }};
  Refresh();
}

std::optional<DateTime> DateInput::value() const {
  if (_day == 0 || _month == 0 || _year == _range.minYear) return {};
  const DateTime date(_year, _month, _day);
  return _range.WithinRange(date) ? std::optional(date) : std::nullopt;
}

void DateInput::Choose(int day, int month, int year) {
  _day = day;
  _month = month;
  _year = std::clamp(year, _range.minYear, _range.maxYear);
  Refresh();
  onValueChanged(value());
}

/// As many as there can be while month or year are still open.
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

  std::vector<Dropdown::Option> days{{"Day"}}, months{{"Month"}};
  for (int day = 1; day <= lastDay; ++day) days.push_back(std::to_string(day));
  for (int month = 1; month <= lastMonth; ++month) months.push_back(ToText(Month(month)));
  _days->options(std::move(days));
  _months->options(std::move(months));
  _days->SetWithoutNotice(_day);
  _months->SetWithoutNotice(_month);
  _years->SetWithoutNotice(_year > _range.minYear ? _range.maxYear + 1 - _year : 0);
}

}  // namespace Zelmor
