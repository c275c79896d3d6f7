#include "engine/test/Finger.h"
#include "minigame/test/MinigameTest.h"
#include "minigames/search-shooters/spelldrive/PlayerCar.h"

namespace Tandrel::SpellDrive {

using SpellDriveTest = MinigameTest;

TEST_F(SpellDriveTest, TheCarStopsAtTheFingerAndWhenItIsLifted) {
  Open("SpellDrive");
  PlayerCar& car = the<PlayerCar>();
  Finger finger;
  finger.Press(Vec2{6, 1});
  Run(4);
  EXPECT_TRUE(car.CheckIfNearInputPosition({6, 1}));
  EXPECT_EQ(car.currentVelocity(), 0);

  finger.MoveTo({6, -4});
  Run(.5f);
  EXPECT_EQ(car.currentVelocity(), car.maxVelocity);
  Finger other(1);
  other.Press(Vec2{6, -4});
  other.Release();
  Run(.1f);
  EXPECT_EQ(car.currentVelocity(), car.maxVelocity) << "The first finger is still there";
  finger.Release();
  Run(1);
  EXPECT_EQ(car.currentVelocity(), 0);
}

TEST_F(SpellDriveTest, AFingerBehindReversesACarThatFacesDownAndTurnsOneThatFacesUp) {
  for (const auto& [angle, fingerY, reverses] :
       {std::tuple(180.f, 4.f, true), std::tuple(0.f, -4.f, false)}) {
    Open("SpellDrive");
    PlayerCar& car = the<PlayerCar>();
    car.object().position({});
    car.object().angles({0, 0, angle});
    Finger finger;
    finger.Press(Vec2{-.1f, fingerY});
    Run(.2f);
    EXPECT_EQ(car.currentVelocity() < 0, reverses) << angle;
    finger.Release();
  }
}

}  // namespace Tandrel::SpellDrive
