#include "engine/core/BootClock.h"

#include <ctime>

#include "engine/core/App.h"

namespace Engine {

namespace {
struct GivenTime {
  std::optional<double> seconds;
};
}  // namespace

double BootClock::now() {
  if (const auto& given = RunState<GivenTime>().seconds) return *given;
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

void BootClock::Set(double seconds) { RunState<GivenTime>().seconds = seconds; }

}  // namespace Engine
