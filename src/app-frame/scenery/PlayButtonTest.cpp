#include "app-frame/scenery/PlayButton.h"

#include "engine/core/Scene.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"

namespace Tandrel {

class PlayButtonTest : public TestApp {};

TEST_F(PlayButtonTest, ATapAndASlideThatBeginsOnItAreOnePressEach) {
  const auto button = Play([](Scene&) {})->Add<Screen>()->At(Centre).Add<PlayButton>();
  int presses = 0;
  button->onClicked += [&] { ++presses; };
  const auto slideTo = [&](Vec2 end) {
    Finger finger;
    finger.Press(*button);
    finger.MoveTo(end);
    finger.Release();
    Run(.1f);
    return std::exchange(presses, 0);
  };
  for (const float way : {0.f, .9f, 5.f}) EXPECT_EQ(slideTo({way, 0}), 1) << way;
  button->enabled(false);
  EXPECT_EQ(slideTo({5, 0}), 0);
}

TEST_F(PlayButtonTest, AHandShowsItToAChildWhoWaitsWhileItCanBePressed) {
  const auto button = Play([](Scene&) {})->Add<Screen>()->At(Centre).Add<PlayButton>();
  const auto isHandShown = [=] { return Finger::Find("tutorial-hand")->isActiveAndEnabled(); };
  EXPECT_THROW(isHandShown(), ArgumentError);
  Run(15);
  EXPECT_TRUE(isHandShown());
  button->interactable(false);
  Run(1.1f);
  EXPECT_THROW(isHandShown(), ArgumentError);
}

}  // namespace Tandrel
