#pragma once

#include "engine/data/DateTime.h"
#include "engine/data/EnumNames.h"
#include "engine/ui/Dropdown.h"
#include "foundation/Names.h"

namespace Zelmor {

/// The years that a date may be chosen from: those after `minYear`, up to `maxYear`. `minYear` itself means
/// that no year is chosen.
struct DateRange {
  int minYear, maxYear;
  bool allowFutureDate = true;

  static DateRange YearsBeforeDateNow(int rangeLength);
  static DateRange YearsBeforeThisYear(int rangeLength);
  static DateRange VariableYearRange(int yearA, int yearB);

  bool WithinRange(DateTime date) const;
};

/// A form field with dropdowns for day, month and year, which offer only dates that exist and lie in the
/// range.
class DateInput : public Field {
 public:
  NESTED_NAMED_ENUM(Month, NoneSelected, January, February, March, April, May, June, July, August, September,
                    October, November, December)

  /// The placeholder and the order of one dropdown's options.
  struct FieldConfiguration {
    std::string noneSelectedLabel;
    bool optionsAscending = true;
  };
  FieldConfiguration dayConfig{"Day"}, monthConfig{"Month"}, yearConfig{"Year", false};

  explicit DateInput(std::string name, DateRange range = DateRange::YearsBeforeDateNow(10));

  /// Raised after every change, with the date or, while that is incomplete, with nothing.
  Event<std::optional<DateTime>> onValueChanged;
  std::optional<DateTime> value() const;

  int day() const { return _day; }  ///< 0 while no day is chosen.
  void day(int value) { Choose(value, _month, _year); }
  Month month() const { return Month(_month); }
  void month(Month value) {
    if (int(value) != _month) Choose(_chosenDay, int(value), _year);
  }
  int year() const { return _year; }  ///< The range's `minYear` while no year is chosen.
  /// Day and month adapt to the year, and the day to the month. Another choice right afterwards brings them
  /// back.
  void year(int value) {
    if (value != _year) Choose(_chosenDay, _chosenMonth, value);
  }

 private:
  void OnCreate() override { Refresh(); }
  void Choose(int day, int month, int year);
  /// Rebuilds the dropdowns' options for the chosen year and month, and clamps month and day to them.
  void Refresh();

  const DateRange _range;
  int _day = 0, _month = 0, _year;
  int _chosenDay = 0, _chosenMonth = 0;
  Ref<Dropdown> _days, _months, _years;
};

}  // namespace Zelmor
