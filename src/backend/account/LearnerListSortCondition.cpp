#include "backend/account/LearnerListSortCondition.h"

#include <algorithm>

#include "engine/data/Text.h"

namespace Tandrel {

using Child = const LMS::LearnerProfile&;

/// The first letters that differ, in lower case; 0 for a name that has ended there.
static std::pair<char32_t, char32_t> FirstDifference(const std::string& lhs, const std::string& rhs) {
  const std::u32string left = CodePoints(lhs), right = CodePoints(rhs);
  const size_t place = std::ranges::mismatch(left, right).in1 - left.begin();
  const auto letter = [place](const std::u32string& name) {
    return CodePoints(ToLower(ToUTF8(name.substr(place, 1))))[0];
  };
  return {letter(left), letter(right)};
}

static bool Alphabetical(const std::string& lhs, const std::string& rhs) {
  const auto [left, right] = FirstDifference(lhs, rhs);
  return left == 0 || left < right;
}

static bool ReverseAlphabetical(const std::string& lhs, const std::string& rhs) {
  const auto [left, right] = FirstDifference(lhs, rhs);
  return left > right;
}

const std::vector<LearnerListSortCondition> LearnerListSortCondition::all = {
    {"First name, A to Z", [](Child a, Child b) { return Alphabetical(a.firstName, b.firstName); }},
    {"First name, Z to A", [](Child a, Child b) { return ReverseAlphabetical(a.firstName, b.firstName); }},
    {"Last name, A to Z", [](Child a, Child b) { return Alphabetical(a.lastName, b.lastName); }},
    {"Last name, Z to A", [](Child a, Child b) { return ReverseAlphabetical(a.lastName, b.lastName); }},
    {"Youngest first", [](Child a, Child b) { return a.age() <= b.age(); }},
    {"Oldest first", [](Child a, Child b) { return a.age() >= b.age(); }},
    {"Lowest level first", [](Child a, Child b) { return a.level <= b.level; }},
    {"Highest level first", [](Child a, Child b) { return a.level >= b.level; }}};

void LearnerListSortCondition::Sort(std::vector<LMS::LearnerProfile>& learners) const {
  // An insertion sort: names that differ only in case make no strict order, which std::sort would need.
  for (auto next = learners.begin(); next != learners.end(); ++next) {
    const auto mustFollow = [&](Child other) { return Evaluate(*next, other) && !Evaluate(other, *next); };
    std::rotate(std::find_if(learners.begin(), next, mustFollow), next, next + 1);
  }
}

}  // namespace Tandrel
