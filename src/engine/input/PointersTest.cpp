#include "engine/input/Pointers.h"

#include "engine/drawing/View.h"
#include "engine/physics/Collider.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"

namespace Engine {

static std::string heard;
static std::string Heard() { return std::exchange(heard, ""); }

class PointersTest : public TestApp {
 protected:
  PointersTest() { heard.clear(); }
};

/// Writes down what fingers do on its object.
class Pad : public Panel, public IPointerHandler, public IDragHandler {
 public:
  Pad() : Panel({}) {}
  bool isBroken = false;

 private:
  void Hear(const char* event, const Pointer& pointer) {
    heard += object().name() + event + std::to_string(pointer.pointerId) + " ";
    if (isBroken) throw InvalidOperationError("broken");
  }
  void OnPointerDown(Pointer& pointer) override { Hear("+", pointer); }
  void OnPointerUp(Pointer& pointer) override { Hear("-", pointer); }
  void OnPointerClick(Pointer& pointer) override { Hear("!", pointer); }
  void OnDrag(Pointer& pointer, Vec2) override { Hear("~", pointer); }
};

static void BuildPads(Scene& scene) {
  auto canvas = scene.Add<Canvas>();
  canvas->Named("a").At(Left).Size(400, 400).Add<Pad>()->Fill().Add<Label>("A", Theme::title);
  canvas->Named("b").At(Right).Size(400, 400).Add<Pad>();
}

TEST_F(PointersTest, EachFingerKeepsWhatItPressed) {
  const auto pads = Play(BuildPads)->root().GetAllBelow<Pad>();
  const Vec2 a = Finger::On(*pads[0]), b = Finger::On(*pads[1]);
  Finger first(17), second(42);
  first.Press(a);
  second.Press(b);
  EXPECT_EQ(Heard(), "a+0 b+1 ");
  first.Release();
  EXPECT_EQ(Heard(), "a-0 a!0 ");
  first.Press(a);
  second.MoveTo(a);
  first.MoveTo(b);
  Heard();
  second.Release();
  first.Release();
  EXPECT_EQ(Heard(), "b-1 a-0 ");  // both let go elsewhere: no click
}

TEST_F(PointersTest, ARecordFollowsItsFinger) {
  Play(BuildPads);
  Finger finger;
  finger.Press({1, 2});
  const Pointer& pointer = Pointers::Current().primary();
  EXPECT_TRUE(pointer.wentDown());
  finger.MoveTo({3, 4});
  EXPECT_FALSE(pointer.wentDown());
  EXPECT_TRUE(pointer.isDown());
  EXPECT_NEAR(Length(pointer.worldPosition() - Vec3(3, 4)), 0, 1e-4f);
  finger.Release();
  EXPECT_FALSE(pointer.isDown());
}

TEST_F(PointersTest, GroupsDecideWhatAFingerReaches) {
  const Ref<Scene> scene = Play([](Scene& scene) {
    auto canvas = scene.Add<Canvas>();
    canvas->Named("behind").Fill().Add<Pad>();
    auto group = canvas->Fill().Add<CanvasGroup>();
    group->Size(300, 300).Add<Button>("Go")->onClicked += [] { heard += "go "; };
  });
  const auto group = scene->root().GetBelow<CanvasGroup>();
  const auto button = scene->root().GetBelow<Button>();
  const auto tap = [&] {
    Finger::Tap(*button);
    return Heard();
  };
  EXPECT_EQ(tap(), "go ");
  group->interactable(false);
  EXPECT_EQ(tap(), "");  // closed, but still in the way
  group->blocksRaycasts = false;
  EXPECT_EQ(tap(), "behind+0 behind-0 behind!0 ");
}

TEST_F(PointersTest, InThePlayFieldCollidersCount) {
  Play([](Scene& scene) {
    auto ball = scene.Named("ball").Add<Pad>();
    ball->object().bounds = {{-1, -1}, {1, 1}};
    ball->order = 1;
    ball->Attach<CircleCollider>(1);
    auto wall = scene.Named("wall").At({1, 0}).Add<Pad>();
    wall->object().bounds = {{-1, -1}, {1, 1}};
    scene.Add("tree")->Attach<BoxCollider>(Vec2{9, 9});  // nobody there to take a touch
  });
  Finger::Tap(Vec2{.7f, 0});
  EXPECT_EQ(Heard(), "ball+0 ball-0 ball!0 ");
  Finger::Tap(Vec2{.8f, .8f});
  EXPECT_EQ(Heard(), "wall+0 wall-0 wall!0 ");
}

TEST_F(PointersTest, AMovingFingerGoesOverToWhatFollowsIt) {
  const Ref<Scene> scene = Play([](Scene& scene) {
    auto pad = scene.Add<Canvas>()->Named("pad").Size(1000, 1000).Add<Pad>();
    pad->Add<Button>("Go")->onClicked += [] { heard += "go "; };
  });
  Finger finger;
  finger.Press(*scene->root().GetBelow<Button>());
  finger.MoveTo({0, .1f});
  EXPECT_EQ(Heard(), "");  // a finger is never quite still
  finger.MoveTo({0, 2});
  finger.MoveTo({0, 0});
  finger.Release();
  EXPECT_EQ(Heard(), "pad~0 pad~0 ");
}

TEST_F(PointersTest, ASlideGoesOnAfterAFingerHasLeftTheScreenForAMoment) {
  const auto pads = Play(BuildPads)->root().GetAllBelow<Pad>();
  const auto slide = [&](float secondsAway, Vec2 back) {
    Finger(1).Press(*pads[0]);
    Pointers::Current().Move(1, View::Current().ToScreen({-1, 0}));
    Pointers::Current().Release(1, View::Current().ToScreen({-1, 0}));
    Run(secondsAway);
    Heard();
    Finger(2).Press(back);
    const std::string heard = Heard();
    Finger(2).MoveTo(back + Vec2{.1f, 0});
    const std::string moved = Heard();
    Finger(2).Release();
    Run(.1f);
    Heard();
    return heard + moved;
  };
  EXPECT_EQ(slide(.05f, {-.5f, 0}), "a~0 ") << "Its way through the air drags nothing";
  EXPECT_EQ(slide(.05f, Finger::On(*pads[1])), "a-0 b+0 ") << "The next finger";
  EXPECT_EQ(slide(.2f, Finger::On(*pads[1])), "b+0 ");
}

TEST_F(PointersTest, TwoFingersThatBounceAtOnceBothSlideOn) {
  const auto pads = Play(BuildPads)->root().GetAllBelow<Pad>();
  Vec2 places[2];
  for (const int finger : {0, 1}) {
    Finger(finger).Press(*pads[finger]);
    places[finger] = View::Current().ToScreen(Finger::On(*pads[finger]) + Vec2{0, 1});
  }
  for (const int finger : {0, 1}) Pointers::Current().Release(finger, places[finger]);
  app.Frame();
  Heard();
  // They come back in the other order, and the system counts them anew.
  for (const int finger : {0, 1}) Pointers::Current().Press(finger, places[1 - finger]);
  app.Frame();
  EXPECT_EQ(Heard(), "");
  for (const int finger : {0, 1}) Pointers::Current().Release(finger, places[1 - finger]);
  Run(.1f);
  EXPECT_EQ(Heard(), "a-0 a!0 b-1 b!1 ");
}

TEST_F(PointersTest, TheFingerThatPlaysSlidesOrCameLast) {
  Play(BuildPads);
  const auto playing = [] {
    const Ref<Pointer> pointer = Pointers::Current().Playing();
    return pointer ? pointer->pointerId : -1;
  };
  Finger first(1), second(2);
  EXPECT_EQ(playing(), -1);
  first.Press({-5, 0});
  second.Press({5, 0});
  EXPECT_EQ(playing(), 1);
  first.MoveTo({-3, 0});
  EXPECT_EQ(playing(), 0);
  Run(2.5f);
  EXPECT_EQ(playing(), 1) << "It has come to rest";
  second.Release();
  EXPECT_EQ(playing(), 0);
}

TEST_F(PointersTest, TheSecondPressOfADoubleClickIsForTheSceneOfTheFirst) {
  const struct {
    const char* press;
    Vec2 place;
    float secondsLater;
    bool isFirstDown, counts;
  } cases[] = {{"of a double click", {-7, .2f}, .15f, false, false},
               {"elsewhere", {7, 0}, .15f, false, true},
               {"at leisure", {-7, 0}, .4f, false, true},
               {"of another finger", {-7, 0}, .15f, true, true}};
  for (const auto& [press, place, secondsLater, isFirstDown, counts] : cases) {
    SCOPED_TRACE(press);
    Play(BuildPads);
    Run(1);
    Finger first(1), second(2);
    first.Press({-7, 0});
    if (!isFirstDown) first.Release();
    Play(BuildPads);
    Run(secondsLater);
    Heard();
    second.Press(place);
    EXPECT_EQ(Heard() != "", counts);
    second.Release();
    Heard();
    second.Press(place);
    EXPECT_NE(Heard(), "") << "The next press counts in any case";
    second.Release();
    first.Release();
  }

  Play(BuildPads);
  Run(1);
  Heard();
  Finger::Tap({-5.4f, 0});
  EXPECT_EQ(Heard(), "");
  Finger::Tap({-5.8f, 0});
  EXPECT_NE(Heard(), "") << "The press before was in this scene, though on nothing";
}

TEST_F(PointersTest, WhatIsGoneOrBrokenHarmsNobodyElse) {
  const auto pads = Play(BuildPads)->root().GetAllBelow<Pad>();
  Finger first(1), second(2);
  pads[0]->isBroken = true;
  first.Press(*pads[0]);
  second.Press(*pads[1]);
  EXPECT_EQ(Heard(), "a+0 b+1 ");
  EXPECT_EQ(TakeErrors(), 1);
  app.scenes.Load("Test");
  second.Release();
  first.Release();
  EXPECT_EQ(Heard(), "");
  Run(.5f);
  second.Press(*app.scenes.active()->root().GetBelow<Pad>());
  EXPECT_EQ(Heard(), "a+0 ");
}

}  // namespace Engine
