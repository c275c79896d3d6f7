#include "engine/drawing/Sprite.h"
#include "engine/test/TestApp.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"
#include "foundation/movement/AnimationController.h"

namespace Zelmor {

class AnimationTest : public TestApp {
 protected:
  static Ref<MoveAnimation> Move(Vec2 from, Vec2 to, float duration, float delay = 0) {
    const auto move = MakeAsset<MoveAnimation>("move");
    move->start = from;
    move->end = to;
    move->duration = duration;
    move->delay = delay;
    return move;
  }
  static Ref<FadeAnimation> Fade(float to, float duration) {
    const auto fade = MakeAsset<FadeAnimation>("fade");
    fade->useCurrentAsStart = true;
    fade->end = to;
    fade->duration = duration;
    return fade;
  }
  Ref<ObjectSpriteAnimationController> Card() {
    return scene->Add<Sprite>()->Attach<ObjectSpriteAnimationController>();
  }

  Ref<Scene> scene = Play([](Scene&) {});
};

TEST_F(AnimationTest, StepsRunOneAfterTheOtherOrAtOnce) {
  const auto both = MakeAsset<ConcurrentAnimation>("both");
  both->animations = {Move({0, 0}, {4, 0}, 1), Fade(0, 2)};
  const auto all = MakeAsset<CustomAnimationSequence>("all");
  all->delay = .5f;
  all->animationSequence = {both, Move({4, 0}, {4, 8}, 1)};
  EXPECT_FLOAT_EQ(all->TotalDuration(), 3.5f);

  const auto card = Card();
  card->object().localPosition({7, 7, 7});
  bool isDone = false;
  card->Play({all}, [&] { isDone = true; });
  auto where = [&] { return card->object().position(); };
  auto alpha = [&] { return card->Get<Sprite>()->color.a; };
  Run(.4f);
  EXPECT_EQ(where(), Vec3(7, 7, 7));
  Run(.6f);
  EXPECT_NEAR(where().x, 2, .2f);
  EXPECT_EQ(where().z, 0);
  all->animationSequence = AnimationSequence();  // must not disturb the play under way
  EXPECT_NEAR(alpha(), .75f, .05f);
  Run(2);
  EXPECT_EQ(alpha(), 0);
  EXPECT_NEAR(where().y, 4, .6f);
  EXPECT_FALSE(isDone);
  Run(.7f);
  EXPECT_TRUE(isDone);
  EXPECT_EQ(where(), Vec3(4, 8, 0));
  EXPECT_FALSE(card->IsPlaying());

  card->Play({Move({}, {}, 0)}, [&] { card->Play({both}); });
  Run(.5f);
  card->Stop();
  const Vec3 stoppedAt = where();
  EXPECT_NEAR(stoppedAt.x, 2, .2f);
  Run(1);
  EXPECT_EQ(where(), stoppedAt);
}

TEST_F(AnimationTest, WhatTakesNoTimeLastsAFrame) {
  const auto card = Card();
  for (const AnimationSequence& steps : {AnimationSequence{Move({}, {}, 0)}, AnimationSequence()}) {
    int plays = 0;
    const std::function<void()> again = [&] {
      if (++plays < 100) card->Play(steps, again);
    };
    again();
    Run(.1f);
    EXPECT_EQ(plays, 7);
    card->Stop();
  }
}

TEST_F(AnimationTest, TwoObjectsGoThroughOneStepEachByItsOwnClock) {
  const auto a = Card(), b = Card();
  const auto move = Move({0, 0}, {6, 0}, 1);
  a->Play({move});
  Run(.5f);
  b->Play({move});
  Run(.25f);
  EXPECT_NEAR(a->object().position().x, 4.5f, .2f);
  EXPECT_NEAR(b->object().position().x, 1.5f, .2f);
}

TEST_F(AnimationTest, StepsReadTheirEndInTheirOwnWay) {
  const auto place = MakeAsset<Vector2Variable>("place", Vec2(2, 0));
  const auto angles = MakeAsset<Vector3Variable>("angles", Vec3(0, 0, 90));
  const auto move = Move({0, 0}, {}, 1);
  move->end = place;
  const auto turn = MakeAsset<RotateAnimation>("turn");
  turn->end = angles;
  turn->duration = 1;
  const auto fade = Fade(0, 1);
  fade->easing = AnimationCurve{{{0, .25f}, {1, .25f}}};
  const auto all = MakeAsset<ConcurrentAnimation>("all");
  all->animations = {move, turn, fade};

  const auto card = Card();
  card->Play({all});
  Run(.5f);
  EXPECT_EQ(card->Get<Sprite>()->color.a, .25f);  // as the curve says, wherever the fade began
  place->SetValue({4, 0});
  angles->SetValue({0, 0, 10});
  Run(1);
  EXPECT_EQ(card->object().position().x, 4);
  EXPECT_NEAR(card->object().angles().z, 90, .01f);
}

TEST_F(AnimationTest, AnElementPlaysItsOwnSequence) {
  const auto element = scene->Add<Canvas>()->Add<CanvasGroup>()->Attach<UIAnimationPlayer>();
  auto& [steps, onStart, onFinish] = element->defaultAnimationInfo;
  steps = {Fade(.5f, .1f)};
  std::string heard;
  onStart += [&] { heard += "start "; };
  onFinish += [&] { heard += "finish"; };
  element->Play();
  EXPECT_EQ(heard, "start ");
  Run(.2f);
  EXPECT_EQ(heard, "start finish");
  EXPECT_EQ(element->Get<CanvasGroup>()->alpha, .5f);
}

TEST_F(AnimationTest, APanelIsClosedToFingersUntilItIsIn) {
  const auto canvas = scene->Add<Canvas>();
  const auto group = canvas->Attach<CanvasGroup>();
  const auto panel = canvas->Attach<UICanvasAnimationController>();
  std::string heard;
  panel->inAnimation.animationSequence = {Fade(1, 1)};
  panel->outAnimation.animationSequence = {Fade(0, 1)};
  panel->inAnimation.onAnimationFinish += [&] { heard += "in "; };
  panel->outAnimation.onAnimationFinish += [&] { heard += "out "; };
  app.Frame();
  EXPECT_EQ(heard, "out ");  // without showOnStart, the first frame hides it
  EXPECT_FALSE(canvas->enabled());
  EXPECT_EQ(group->alpha, 0);

  panel->Show();
  Run(.5f);
  EXPECT_TRUE(canvas->enabled());
  EXPECT_FALSE(group->interactable());
  panel->Hide();
  Run(.2f);
  panel->Show([&] { heard += "shown "; });  // cuts off the hiding, whose finish event never comes
  Run(1.2f);
  EXPECT_EQ(heard, "out shown in ");
  EXPECT_TRUE(group->interactable());
  EXPECT_EQ(group->alpha, 1);

  panel->Hide({Fade(.5f, .1f)});
  Run(.2f);
  EXPECT_EQ(heard, "out shown in out ");
  EXPECT_EQ(group->alpha, .5f);
}

TEST_F(AnimationTest, AnElementTakesFingersOnlyWhileItIsIn) {
  const auto grow = MakeAsset<ScaleAnimation>("grow");
  grow->end = Vec3(2, 2, 2);
  grow->duration = 1;
  const auto element = scene->Add<Canvas>()->Add<CanvasGroup>()->Attach<UIElementAnimationController>();
  element->isHandleRaycastBlocker = true;
  element->inAnimation.animationSequence = {grow};
  const auto expect = [&](bool isInteractable, bool blocksRaycasts, float size) {
    EXPECT_EQ(element->Get<CanvasGroup>()->interactable(), isInteractable);
    EXPECT_EQ(element->Get<CanvasGroup>()->blocksRaycasts, blocksRaycasts);
    EXPECT_NEAR(element->object().localScale().x, size, .1f);
  };
  app.Frame();
  expect(false, false, 1);
  element->Show();
  Run(.5f);
  expect(false, true, 1);
  Run(.6f);
  expect(true, true, 2);
  element->Hide();
  expect(false, false, 2);

  element->object().localScale(1);
  element->onInteractable = [](UIElementAnimationController& shown) { return !shown.IsPlaying(); };
  element->ShowImmediately();
  Run(.1f);
  expect(true, true, 2);
  element->Show({Fade(0, .5f), Fade(.5f, .5f)});
  Run(1.1f);
  EXPECT_EQ(element->Get<CanvasGroup>()->alpha, .5f);
}

}  // namespace Zelmor
