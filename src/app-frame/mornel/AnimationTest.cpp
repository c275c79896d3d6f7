#include "app-frame/mornel/AnimationComposition.h"
#include "engine/data/Format.h"
#include "engine/test/TestApp.h"
#include "engine/ui/CanvasGroup.h"

namespace Mornel {

class AnimationCompositionTest : public TestApp {
 protected:
  AnimationCompositionTest() {
    Play([](Scene& scene) { scene.Add<CanvasGroup>(); });
    sign = FindAny<CanvasGroup>();
  }
  std::string After(float seconds) {
    Run(seconds);
    return Format("{0:0.0} {1}", sign->alpha, std::exchange(heard, ""));
  }

  Ref<CanvasGroup> sign;
  std::string heard;
};

TEST_F(AnimationCompositionTest, TweensFollowOneAnother) {
  AnimationComposition animation;
  animation.Play();
  EXPECT_FALSE(animation.isPlaying());
  animation.Do(sign->object())
      .Fade(0, {.seconds = 1, .onComplete = [this] { heard += "out "; }})
      .Append({.seconds = 1, .onComplete = [this] { heard += "waited "; }})
      .Insert({.seconds = 1.8f, .onComplete = [this] { heard += "meanwhile "; }})
      .Fade(1, {.seconds = 1, .onComplete = [this] { heard += "in "; }}, .5f);
  animation.Play();
  EXPECT_EQ(After(.5f), "0.5 ");
  EXPECT_EQ(After(1), "0.0 out ");
  EXPECT_EQ(After(1), "0.7 waited ");
  EXPECT_EQ(After(1), "1.0 meanwhile in ");
}

TEST_F(AnimationCompositionTest, StoppingCompletesTheCurrentTweenOnly) {
  AnimationComposition animation;
  animation.Do(sign->object())
      .Fade(0, {.seconds = 1, .onComplete = [this] { heard += "out "; }})
      .Fade(1, {.seconds = 1, .onComplete = [this] { heard += "in "; }});
  animation.Play();
  Run(.5f);
  animation.Stop();
  EXPECT_EQ(After(3), "0.5 out ");
  animation.Play();
  EXPECT_EQ(After(3), "1.0 out in ");
}

}  // namespace Mornel
