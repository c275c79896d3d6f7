#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/data/TimeSpan.h"

namespace Engine {

/// A date and time of day as the device's own clock shows them. One made without a date is the earliest
/// there is and stands for "not set".
class DateTime {
 public:
  constexpr DateTime() = default;
  /// Fails with an OutOfRangeError when the calendar lacks the day or the day lacks the time.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
  static DateTime Now();
  static DateTime Today() { return Now().date(); }

  int year() const;
  int month() const;
  int day() const;
  int hour() const { return sinceMidnight().hours(); }
  int minute() const { return sinceMidnight().minutes(); }
  int second() const { return sinceMidnight().seconds(); }
  DateTime date() const { return *this - sinceMidnight(); }
  TimeSpan sinceMidnight() const;
  constexpr int64_t ticks() const { return _ticks; }

  /// Reads "2024-05-01", "2024-05-01T09:30:00" and more exact times; one with "Z" or an offset is turned
  /// into the device's time. Nothing when the text holds no such date.
  static std::optional<DateTime> Parse(std::string_view text);
  /// The text that reads back as the same moment on any device: "2024-05-01T09:30:00.0000000+02:00".
  std::string ToRoundTripText() const;
  /// By a pattern such as "dddd, d MMMM yyyy", "dd/MM/yy" or "HH:mm:ss", in English; text between single
  /// quotes stands as it is.
  std::string ToText(std::string_view pattern) const;

  constexpr auto operator<=>(const DateTime&) const = default;
  friend TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan::FromTicks(a._ticks - b._ticks); }
  friend DateTime operator+(DateTime date, TimeSpan span) { return FromTicks(date._ticks + span.ticks()); }
  friend DateTime operator-(DateTime date, TimeSpan span) { return date + -span; }

 private:
  /// Fails with an OutOfRangeError beyond the years 1 to 9999.
  static DateTime FromTicks(int64_t ticks);

  int64_t _ticks = 0;  // since the start of the year 1
};

}  // namespace Engine
