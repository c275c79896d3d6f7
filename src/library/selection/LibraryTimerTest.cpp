#include "library/selection/LibraryTimer.h"

#include "engine/test/TestApp.h"
#include "progress/LibraryVariables.h"

namespace Tandrel::Library {

class LibraryTimerTest : public TestApp {};

TEST_F(LibraryTimerTest, AReadingCanBeHeldUpLengthenedAndCutShort) {
  using enum LibraryTimer::State;
  LibraryVariables::remainingReadingTime->value(10);
  const auto timer = Play([](Scene& scene) { scene.Add<LibraryTimer>(); })->root().GetBelow<LibraryTimer>();
  timer->Begin();
  Run(4);
  timer->Pause();
  Run(100);
  timer->Unpause();
  timer->Increase(5);
  Run(10);
  EXPECT_EQ(timer->state(), MainDuration);
  timer->Resetup();
  timer->Decrease(8);
  Run(1);
  EXPECT_EQ(timer->state(), MainDuration);
  Run(1.5f);
  EXPECT_EQ(timer->state(), GracePeriod);
}

}  // namespace Tandrel::Library
