/*
 * Checks how dates are read, written and subtracted while the clock stands at a fixed moment, so
 * that expected results can be written out as literals. The fixture sets the clock and its offset
 * before a test body runs. The tests then depend on it through `Now`, through texts that carry an
 * offset and through the offset in round-trip text.
 */
#include "engine/data/DateTime.h"

#include "engine/core/Time.h"
#include "engine/test/TestApp.h"

namespace Engine {

using namespace std::chrono_literals;

class DateTimeTest : public TestApp {
 protected:
  // The clock gets 09:30 and an offset of two hours, so `Now` gives 11:30.
  DateTimeTest() { WallClock::Set((DateTime(2024, 5, 1, 9, 30) - DateTime()).ticks(), TimeSpan(2h).ticks()); }
};

TEST_F(DateTimeTest, ReadsDates) {
  struct {
    const char *text, *expected;
  } cases[] = {
      {"2024-05-01", "2024-05-01 00:00:00.0000000"},
      {"2024-02-29T23:59:01.25", "2024-02-29 23:59:01.2500000"},
      {"2024-05-01T09:30:00.1234567Z", "2024-05-01 11:30:00.1234567"},
      {"2024-12-31 22:30:00.123456789-0130", "2025-01-01 02:00:00.1234567"},
      {"0001-01-01T00:00:00+05:00", "0001-01-01 00:00:00.0000000"},
  };
  // In the fourth case, 22:30 at -01:30 is midnight at offset zero and 02:00 on the device; digits
  // past the seventh are cut. The last case would fall before the year 1 and gives the earliest
  // date instead.
  for (const auto& [text, expected] : cases) {
    const auto date = DateTime::Parse(text);
    ASSERT_TRUE(date) << text;
    EXPECT_EQ(date->ToText("yyyy-MM-dd HH:mm:ss.fffffff"), expected);
    EXPECT_EQ(DateTime::Parse(date->ToRoundTripText()), date);
  }
  for (const char* none : {"", "2023-02-29", "2024-05-01T", "2024-05-01T24:00", "2024-5-1", "2024-05-01x",
                           "2024-05-01T09:30:00.", "2024-05-01 09.30.15"}) {
    EXPECT_FALSE(DateTime::Parse(none)) << none;
  }
}

TEST_F(DateTimeTest, WritesDates) {
  const DateTime now = DateTime::Now();
  EXPECT_EQ(now.ToRoundTripText(), "2024-05-01T11:30:00.0000000+02:00");
  EXPECT_EQ(now.ToText("dddd, d MMMM yyyy"), "Wednesday, 1 May 2024");
  EXPECT_EQ((now + 90min).ToText("ddd dd/MM/yy h:mm tt 'o’clock'"), "Wed 01/05/24 1:00 PM o’clock");
  // A date that is not set is written without an offset.
  EXPECT_EQ(DateTime().ToRoundTripText(), "0001-01-01T00:00:00.0000000");
  EXPECT_THROW(DateTime() - 1s, OutOfRangeError);
}

TEST_F(DateTimeTest, CountsTimeSpans) {
  // From 1 May 11:30 this is 2 days and 1:01:05, which is 49 hours and 65 seconds.
  const TimeSpan wait = DateTime(2024, 5, 3, 12, 31, 5) - DateTime::Now();
  EXPECT_TRUE(wait > 0s && wait < 50h);
  EXPECT_EQ(wait.days(), 2);
  EXPECT_EQ(wait.hours(), 1);
  EXPECT_EQ(wait.minutes(), 1);
  EXPECT_EQ((-wait).seconds(), -5);
  EXPECT_DOUBLE_EQ(wait.totalHours(), 49 + 65 / 3600.);
  EXPECT_EQ(TimeSpan::FromSeconds(1.5), 1500ms);
  EXPECT_THROW(TimeSpan::FromSeconds(1e300), OverflowError);
}

}  // namespace Engine
