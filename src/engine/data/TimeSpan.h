#pragma once

#include <chrono>
#include <cstdint>

namespace Engine {

using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;

/// A length of time in ticks of 100 nanoseconds.
class TimeSpan {
 public:
  constexpr TimeSpan() = default;
  template <class Count, class Period>
  constexpr TimeSpan(std::chrono::duration<Count, Period> length)
      : _ticks(std::chrono::duration_cast<Ticks>(length).count()) {}
  static constexpr TimeSpan FromTicks(int64_t ticks) { return Ticks(ticks); }
  /// Fails with an OverflowError when the span can't be held.
  static TimeSpan FromSeconds(double seconds);

  constexpr int64_t ticks() const { return _ticks; }
  constexpr double totalSeconds() const { return double(_ticks) / 1e7; }
  constexpr double totalMinutes() const { return totalSeconds() / 60; }
  constexpr double totalHours() const { return totalMinutes() / 60; }
  constexpr double totalDays() const { return totalHours() / 24; }

  // The parts of a span as a clock shows them; all are negative or zero for a negative span.
  constexpr int days() const { return int(_ticks / 864'000'000'000); }
  constexpr int hours() const { return int(_ticks / 36'000'000'000 % 24); }
  constexpr int minutes() const { return int(_ticks / 600'000'000 % 60); }
  constexpr int seconds() const { return int(_ticks / 10'000'000 % 60); }
  constexpr int milliseconds() const { return int(_ticks / 10'000 % 1000); }

  constexpr auto operator<=>(const TimeSpan&) const = default;
  friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return Ticks(a._ticks + b._ticks); }
  friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return Ticks(a._ticks - b._ticks); }
  constexpr TimeSpan operator-() const { return Ticks(-_ticks); }
  constexpr TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
  constexpr TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }

 private:
  int64_t _ticks = 0;
};

}  // namespace Engine
