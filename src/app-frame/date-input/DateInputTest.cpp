#include "app-frame/date-input/DateInput.h"

#include "engine/core/Time.h"
#include "engine/test/TestApp.h"

namespace Zelmor {

class DateInputTest : public TestApp {
 protected:
  DateInputTest() { WallClock::Set((DateTime(2026, 6, 20, 10) - DateTime()).ticks()); }

  static inline std::string heard;
  static std::string Heard() { return std::exchange(heard, ""); }
  static Ref<DateInput> Add(DateRange range) {
    const Ref<DateInput> input =
        App::Current().scenes.active()->Add<Canvas>()->Add<DateInput>("Birthday", range);
    input->onValueChanged +=
        [](const std::optional<DateTime>& date) { heard += date ? date->ToText("d.M.yyyy ") : "- "; };
    return input;
  }
  /// The options of one dropdown: 0 for the days, 1 for the months, 2 for the years.
  static std::vector<Dropdown::Option> Offered(const DateInput& input, int list) {
    return input.GetAllBelow<Dropdown>()[list]->options();
  }
};

TEST_F(DateInputTest, OffersOnlyWhatCanBe) {
  Play([](Scene&) {});
  const Ref<DateInput> input = Add(DateRange::YearsBeforeDateNow(10));
  const auto years = Offered(*input, 2);
  EXPECT_EQ(years.size(), 11);
  EXPECT_EQ(years[1].text, "2026");
  EXPECT_EQ(years.back().text, "2017");
  const auto lists = input->GetAllBelow<Dropdown>();
  lists[1]->value(12);
  lists[0]->value(31);
  lists[2]->value(2);
  EXPECT_EQ(Heard(), "- - 31.12.2025 ");
  lists[2]->value(1);
  EXPECT_EQ(Offered(*input, 1).back().text, "June");
  EXPECT_EQ(Offered(*input, 0).back().text, "20");
  EXPECT_EQ(Heard(), "20.6.2026 ");
  lists[2]->value(7);
  EXPECT_EQ(Heard(), "31.12.2020 ") << "the year before was a slip";
  lists[1]->value(11);
  lists[1]->value(12);
  EXPECT_EQ(Heard(), "30.11.2020 31.12.2020 ") << "so was the month";

  input->yearConfig = {"Any year"};
  input->year(2017);
  EXPECT_EQ(Offered(*input, 2)[0].text, "Any year");
  EXPECT_EQ(lists[2]->value(), 1);
  lists[2]->value(10);
  EXPECT_EQ(Heard(), "31.12.2017 20.6.2026 ");
}

TEST_F(DateInputTest, KeepsTheDayWithinItsMonth) {
  Play([](Scene&) {});
  const Ref<DateInput> input = Add(DateRange::VariableYearRange(2030, 2020));
  input->day(29);
  input->month(DateInput::Month::February);
  input->year(2028);
  input->year(2029);
  input->year(2029);
  EXPECT_EQ(Heard(), "- - 29.2.2028 28.2.2029 ");
  input->year(2020);  // the range's minYear, which means no year
  EXPECT_FALSE(input->value());

  const Ref<DateInput> open = Add(DateRange::VariableYearRange(2021, 2030));
  open->month(DateInput::Month::February);
  open->day(29);  // allowed, since a leap year may still be chosen
  EXPECT_EQ(Heard(), "- - - ");
}

}  // namespace Zelmor
