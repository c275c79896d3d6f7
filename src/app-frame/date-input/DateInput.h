#pragma once

#include "engine/data/DateTime.h"
#include "engine/data/EnumNames.h"
#include "engine/ui/Dropdown.h"
#include "foundation/Names.h"

namespace Zelmor {

/// The years that a date may be chosen from; the first one only stands for "none".
struct DateRange {
  int minYear, maxYear;
  bool allowFutureDate = true;

  static DateRange YearsBeforeDateNow(int rangeLength);
  static DateRange YearsBeforeThisYear(int rangeLength);
  static DateRange VariableYearRange(int yearA, int yearB);

  bool WithinRange(DateTime date) const;
};

/// A date, chosen by day, month and year from lists that only offer what can be.
class DateInput : public Field {
 public:
  NESTED_NAMED_ENUM(Month, NoneSelected, January, February, March, April, May, June, July, August, September,
                    October, November, December)

  /// How one of the lists reads.
  struct FieldConfiguration {
    std::string noneSelectedLabel;
    bool optionsAscending = true;
  };
  FieldConfiguration dayConfig{"Day"}, monthConfig{"Month"}, yearConfig{"Year", false};

  explicit DateInput(std::string name, DateRange range = DateRange::YearsBeforeDateNow(10));

  /// After every change: the date, or nothing while it isn't complete.
  Event<std::optional<DateTime>> onValueChanged;
  std::optional<DateTime> value() const;

  int day() const { return _day; }  ///< 0: none.
  void day(int value) { Choose(value, _month, _year); }
  Month month() const { return Month(_month); }
  void month(Month value) { Choose(_day, int(value), _year); }
  int year() const { return _year; }  ///< The range's first year: none.
  void year(int value) { Choose(_day, _month, value); }

 private:
  void OnCreate() override { Refresh(); }
  void Choose(int day, int month, int year);
  /// Brings the lists in line with each other, and what is chosen with the lists.
  void Refresh();

  const DateRange _range;
  int _day = 0, _month = 0, _year;
  Ref<Dropdown> _days, _months, _years;
};

}  // namespace Zelmor
