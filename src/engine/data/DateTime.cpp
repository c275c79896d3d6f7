#include "engine/data/DateTime.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/Error.h"
#include "engine/core/Time.h"
#include "engine/data/Format.h"

namespace Engine {

namespace {

using std::chrono::days;

constexpr auto firstDay = std::chrono::sys_days(std::chrono::year(1) / 1 / 1);
constexpr int64_t end = TimeSpan(std::chrono::sys_days(std::chrono::year(10000) / 1 / 1) - firstDay).ticks();

constexpr const char* monthNames[] = {"January", "February", "March",     "April",   "May",      "June",
                                      "July",    "August",   "September", "October", "November", "December"};
constexpr const char* dayNames[] = {"Monday", "Tuesday",  "Wednesday", "Thursday",
                                    "Friday", "Saturday", "Sunday"};

std::chrono::year_month_day Calendar(int64_t ticks) {
  return firstDay + std::chrono::floor<days>(Ticks(ticks));
}

/// Reads expected pieces off the front of a text, and remembers whether any of them was not there.
struct Scanner {
  std::string_view left;
  bool isSound = true;

  int Digits(size_t count) {
    int number = 0;
    const char* past = left.data() + std::min(count, left.size());
    isSound = isSound && left.size() >= count &&
              std::all_of(left.data(), past, [](char c) { return c >= '0' && c <= '9'; });
    if (!isSound) return 0;
    std::from_chars(left.data(), past, number);
    left.remove_prefix(count);
    return number;
  }
  bool HasDigit() const { return isSound && !left.empty() && left[0] >= '0' && left[0] <= '9'; }
  bool Take(char expected) {
    if (!left.starts_with(expected)) return false;
    left.remove_prefix(1);
    return true;
  }
  void Expect(char expected) { isSound = Take(expected) && isSound; }
};

}  // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) {
  if (!(std::abs(seconds) < 9.2e11)) throw OverflowError("No time span of " + ToText(seconds) + " seconds");
  return Ticks(std::llround(seconds * 1e7));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
  const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(month),
                                         std::chrono::day(day)};
  if (year < 1 || year > 9999 || !date.ok() || hour < 0 || hour > 23 || minute < 0 || minute > 59 ||
      second < 0 || second > 59) {
    throw OutOfRangeError(
        Format("No such time: {0}-{1}-{2} {3}:{4}:{5}", year, month, day, hour, minute, second));
  }
  _ticks = TimeSpan(std::chrono::sys_days(date) - firstDay + std::chrono::hours(hour) +
                    std::chrono::minutes(minute) + std::chrono::seconds(second))
               .ticks();
}

DateTime DateTime::FromTicks(int64_t ticks) {
  if (ticks < 0 || ticks >= end) throw OutOfRangeError("The date lies beyond the calendar");
  DateTime date;
  date._ticks = ticks;
  return date;
}

DateTime DateTime::Now() {
  const int64_t utc = WallClock::utcTicks();
  return FromTicks(utc + WallClock::localOffsetTicks(utc));
}

int DateTime::year() const { return int(Calendar(_ticks).year()); }
int DateTime::month() const { return int(unsigned(Calendar(_ticks).month())); }
int DateTime::day() const { return int(unsigned(Calendar(_ticks).day())); }
TimeSpan DateTime::sinceMidnight() const { return Ticks(_ticks) % days(1); }

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  Scanner scanner{Trim(text)};
  const int year = scanner.Digits(4);
  scanner.Expect('-');
  const int month = scanner.Digits(2);
  scanner.Expect('-');
  const int day = scanner.Digits(2);
  int hour = 0, minute = 0, second = 0;
  int64_t fraction = 0;
  std::optional<int64_t> offset;
  if (scanner.Take('T') || scanner.Take(' ')) {
    hour = scanner.Digits(2);
    scanner.Expect(':');
    minute = scanner.Digits(2);
    if (scanner.Take(':')) second = scanner.Digits(2);
    if (scanner.Take('.')) {
      int64_t unit = 10'000'000;
      do {
        fraction += scanner.Digits(1) * (unit /= 10);
      } while (scanner.HasDigit());
    }
    const bool isBehind = scanner.left.starts_with('-');
    if (scanner.Take('Z')) {
      offset = 0;
    } else if (scanner.Take('+') || scanner.Take('-')) {
      const int hours = scanner.Digits(2);
      scanner.Take(':');
      offset = TimeSpan(std::chrono::minutes(hours * 60 + scanner.Digits(2))).ticks() * (isBehind ? -1 : 1);
    }
  }
  if (!scanner.isSound || !scanner.left.empty()) return std::nullopt;
  try {
    const int64_t written = DateTime(year, month, day, hour, minute, second)._ticks + fraction;
    if (!offset) return FromTicks(written);
    const int64_t utc = written - *offset;
    return FromTicks(std::clamp<int64_t>(utc + WallClock::localOffsetTicks(utc), 0, end - 1));
  } catch (const OutOfRangeError&) {
    return std::nullopt;
  }
}

std::string DateTime::ToRoundTripText() const {
  const std::string text = ToText("yyyy-MM-dd'T'HH:mm:ss.fffffff");
  if (_ticks == 0) return text;
  int64_t offset = WallClock::localOffsetTicks(_ticks);
  // Asked twice, since summer time may begin or end between the local and the universal time.
  offset = WallClock::localOffsetTicks(_ticks - offset);
  const TimeSpan size = Ticks(std::abs(offset));
  return text + Format("{0}{1:00}:{2:00}", offset < 0 ? "-" : "+", size.hours(), size.minutes());
}

std::string DateTime::ToText(std::string_view pattern) const {
  std::string text;
  while (!pattern.empty()) {
    const char letter = pattern[0];
    if (letter == '\'') {
      const size_t close = std::min(pattern.find('\'', 1), pattern.size());
      text += pattern.substr(1, close - 1);
      pattern.remove_prefix(std::min(close + 1, pattern.size()));
      continue;
    }
    const size_t count = std::min(pattern.find_first_not_of(letter), pattern.size());
    pattern.remove_prefix(count);
    const auto number = [&](int value) { text += Format(count == 1 ? "{0}" : "{0:00}", value); };
    const auto name = [&](std::string_view name) { text += name.substr(0, count == 3 ? 3 : name.npos); };
    switch (letter) {
      case 'y': text += count > 2 ? Format("{0:0000}", year()) : Format("{0:00}", year() % 100); break;
      case 'M': count > 2 ? name(monthNames[month() - 1]) : number(month()); break;
      case 'd': count > 2 ? name(dayNames[_ticks / TimeSpan(days(1)).ticks() % 7]) : number(day()); break;
      case 'H': number(hour()); break;
      case 'h': number((hour() + 11) % 12 + 1); break;
      case 't': text += hour() < 12 ? "AM" : "PM"; break;
      case 'm': number(minute()); break;
      case 's': number(second()); break;
      case 'f': text += Format("{0:0000000}", _ticks % 10'000'000).substr(0, count); break;
      default: text += std::string(count, letter);
    }
  }
  return text;
}

}  // namespace Engine
