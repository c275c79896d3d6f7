#include <chrono>
#include <ctime>

#include "engine/core/App.h"
#include "engine/core/Time.h"

namespace Engine {

namespace {

constexpr int64_t ticksASecond = 10'000'000, unixStart = 621'355'968'000'000'000;

}  // namespace

int64_t WallClock::utcTicks() {
  if (const auto& fixed = App::Current()._fixedDate) return fixed->utcTicks;
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return unixStart +
         std::chrono::duration_cast<std::chrono::duration<int64_t, std::ratio<1, ticksASecond>>>(now).count();
}

int64_t WallClock::localOffsetTicks(int64_t utcTicks) {
  if (const auto& fixed = App::Current()._fixedDate) return fixed->localOffsetTicks;
  const std::time_t moment = (utcTicks - unixStart) / ticksASecond;
  std::tm local{};
  localtime_r(&moment, &local);
  return local.tm_gmtoff * ticksASecond;
}

void WallClock::Set(int64_t utcTicks, int64_t localOffsetTicks) {
  App::Current()._fixedDate = {utcTicks, localOffsetTicks};
}

}  // namespace Engine
