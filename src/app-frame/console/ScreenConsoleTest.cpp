#include "app-frame/console/ScreenConsole.h"

#include "engine/test/TestApp.h"
#include "engine/ui/Button.h"

namespace Zelmor {

class ScreenConsoleTest : public TestApp {};

TEST_F(ScreenConsoleTest, KeepsTheLatestMessages) {
  Play([](Scene& scene) {
    auto activator = scene.Add<ScreenConsoleActivator>();
    activator->activateConsole = true;
    activator->consoleLineCount = 3;
  });
  for (const char* text : {"one", "two", "three", "four"}) Log::Info(text);
  Log::Error("five");
  EXPECT_EQ(TakeErrors(), 0);  // the console has taken over the log
  Play([](Scene&) {});
  app.Frame();
  const Ref<ScreenConsole> console = FindAny<ScreenConsole>();
  std::string shown;
  for (const Ref<Label>& label : console->GetAllBelow<Label>()) shown += label->text() + ",";
  EXPECT_NE(shown.find("three,four,five,"), shown.npos) << shown;
  EXPECT_EQ(shown.find("two"), shown.npos) << shown;

  console->enabled(false);
  Log::Error("six");
  EXPECT_EQ(TakeErrors(), 1);
  EXPECT_FALSE(console->GetBelow<Button>()->object().activeInHierarchy());
}

}  // namespace Zelmor
