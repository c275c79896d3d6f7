#include "engine/drawing/Particles.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/test/TestApp.h"

namespace Engine {

class MotionTest : public TestApp {
 protected:
  Ref<Scene> scene = Play([](Scene&) {});
};

TEST_F(MotionTest, AnimationsFollowEachOtherOnTheirTracks) {
  const Ref<SkeletonAnimation> figure = scene->Add<SkeletonAnimation>("puffin", 6.2f);
  std::vector<std::string> completed;
  figure->onComplete += [&](int track, const std::string& animation) {
    completed.push_back(std::to_string(track) + animation);
  };
  const Ref<SceneObject> body = figure->object().Find("Parts/body"), eyes = body->Find("head/eyes");
  const float ground = body->position().y;
  figure->SetAnimation("cheer");
  figure->AddAnimation("idle", true);
  Run(.42f);
  EXPECT_NEAR(body->position().y, ground + .84, .05);
  Run(1.2f);
  EXPECT_NEAR(body->position().y, ground, .01);
  EXPECT_EQ(figure->animation(), "idle");

  figure->SetAnimation("blink", false, 1);
  Run(.1f);
  EXPECT_LT(eyes->localScale().y, .3);
  Run(.5f);
  EXPECT_EQ(eyes->localScale().y, 1);
  EXPECT_EQ(completed, (std::vector<std::string>{"0cheer", "1blink"}));

  figure->timeScale = 10;
  Run(.65f);
  EXPECT_EQ(completed.size(), 4u);  // twice around
  EXPECT_THROW(figure->SetAnimation("swim"), ArgumentError);
}

TEST_F(MotionTest, AnEffectLivesAsLongAsItsParticles) {
  const Ref<Particles> puff = scene->Add<Particles>(ParticleStyles::puff);
  const Ref<Particles> dust = puff->Add<Particles>(ParticleStyles::dust);
  puff->startDelay = .2f;
  puff->Play();
  Run(.6f);
  EXPECT_TRUE(puff->isAlive());
  EXPECT_TRUE(dust->isAlive());
  Run(.2f);
  EXPECT_FALSE(puff->isAlive());
  Run(3);
  EXPECT_TRUE(dust->isAlive());
  puff->Stop();
  EXPECT_TRUE(dust->isAlive());
  Run(.6f);
  EXPECT_FALSE(dust->isAlive());

  puff->Play();
  puff->SetActive(false);
  EXPECT_FALSE(puff->isAlive());
}

}  // namespace Engine
