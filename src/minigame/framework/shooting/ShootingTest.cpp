#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics3D.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Panel.h"
#include "foundation/pool/Pool.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/framework/shooting/PaintballBullet.h"
#include "minigame/framework/targets/LumaglyphTarget2D.h"
#include "minigame/framework/targets/SpriteGroup.h"

namespace Tandrel {
namespace {

constexpr Color red = 0xFF0000_rgb;

TEMPLATE(lob, PaintballBullet& lob) {
  lob.colorGradient = {{{0, red}}};
  lob.bulletTravel.flows = {
      {.duration = .5f, .actions = {{.vector3Value = {0, -5}, .isFrom = true, .isRelative = true}}}};
}

TEMPLATE(missile, PaintballBullet& missile) {
  missile.mode = PaintballBullet::Mode::ThreeD;
  missile.travelSpeedAdaptiveFactor = 0;
  missile.lifetime = 3;
  missile.splatSpawner = {};
}

class ShootingTest : public TestApp {
 protected:
  void Load(const Ref<SceneObject>& bullet) {
    gun->bulletSpawner = MakeAsset<SimpleSpawner>("Bullets", bullet);
    gun->bulletSpawner->poolHolder = paintSplats->poolHolder = MakeAsset<PoolHolder>("Pool");
    paintSplats->poolHolder->pool = scene->Add<Pool>();
    gun->onBulletHit += [this](const BulletHitResult& hit) { results.push_back(hit); };
  }
  std::vector<Ref<PaintSplat>> splatsInSight() const {
    std::vector<Ref<PaintSplat>> splats = scene->root().GetAllBelow<PaintSplat>();
    std::erase_if(splats, [](const Ref<PaintSplat>& splat) { return !splat->isActiveAndEnabled(); });
    return splats;
  }

  const Ref<Scene> scene = app.scenes.Create("Range");
  const Ref<Gun> gun = scene->At({3, 3}).Add<Gun>();
  std::vector<BulletHitResult> results;
};

TEST_F(ShootingTest, PaintLandsWhereItWasAimedAfterAnyPauseAndIsCleanedAway) {
  Load(lob);
  const Ref<PaintSplatCleaner> cleaner = scene->Add<PaintSplatCleaner>();
  std::vector<Ref<SceneObject>> sails;
  for (const float x : {-.5f, .5f}) {
    sails.push_back(scene->At({x, 0}).Add<CircleCollider>()->object());
    for (const bool isShown : {false, true}) sails.back()->Add<Sprite>("white-sail", 1)->SetActive(isShown);
  }
  gun->Fire({0, 0}, Vec3());
  Run(.2f);
  gun->Pause();
  Run(10);
  gun->Resume();
  Time::scale(0);
  Run(10);
  EXPECT_TRUE(results.empty());
  Time::scale(1);
  Run(.4f);
  ASSERT_EQ(results.size(), 1u);
  EXPECT_EQ(results[0].impactPoint, Vec3());
  EXPECT_EQ(results[0].hits, sails);
  EXPECT_EQ(splatsInSight().size(), 3u);
  EXPECT_TRUE(sails[1]->GetBelow<PaintSplat>()->staysInCutouts);
  EXPECT_EQ(sails[1]->GetBelow<PaintSplat>()->color, red);

  gun->Fire({0, 0}, Vec3());
  Run(1);
  EXPECT_EQ(results.size(), 2u) << "a reused bullet tells of its hit once";
  EXPECT_EQ(splatsInSight().size(), 5u);
  cleaner->CleanSplats();
  Run(.3f);
  gun->Fire({8, 0}, Vec3());
  Run(1);
  EXPECT_TRUE(results.back().hits.empty());
  ASSERT_EQ(splatsInSight().size(), 1u);
  EXPECT_FALSE(splatsInSight()[0]->staysInCutouts) << "a reused splat starts clean";
}

TEST_F(ShootingTest, PaintSticksToACardFadesWithItAndDoesNotComeBackWithIt) {
  Load(lob);
  const auto card = scene->Add<LumaglyphTarget2D>();
  const auto page = card->Add<Panel>(Theme::page);
  card->Attach<SpriteGroup>()->sizeTargets = {page};
  card->Attach<BoxCollider>();
  card->lumaglyph(card->Add<Lumaglyph>("sh-sh/i-i1/p-p"));
  gun->Fire({0, 0}, Vec3());
  Run(1);
  const Ref<PaintSplat> splat = page->GetBelow<PaintSplat>();
  ASSERT_TRUE(splat);

  card->spriteGroup()->color(Theme::sun);
  for (const float opacity : {0.f, 1.f}) {
    card->opacity(opacity);
    Run(.1f);
    EXPECT_EQ(splat->Get<CanvasGroup>()->alpha, opacity);
  }
  EXPECT_EQ(splat->color, red);
  card->SetActive(false);
  card->SetActive(true);
  EXPECT_FALSE(splat->isActiveAndEnabled());
}

TEST_F(ShootingTest, AMissileFollowsItsTargetWhileThatIsThereAndHitsAtLast) {
  Load(missile);
  const Ref<SceneObject> kite = scene->At({0, 0, 4}).Add<SphereCollider3D>()->object();
  for (const bool isHoming : {true, false}) {
    kite->position({0, 0, 4});
    gun->Fire({}, kite, isHoming);
    Run(.5f);
    kite->position({2, 0, 4});
    Run(2);
  }
  gun->Fire({}, kite, true);
  kite->SetActive(false);
  kite->position({1000, 1000});
  Run(2.5f);
  gun->Fire({}, Vec3(0, 0, 1000));
  Run(3.1f);

  const std::pair<Vec3, size_t> expected[] = {
      {{2, 0, 4}, 1}, {{0, 0, 4}, 0}, {{2, 0, 4}, 0}, {{0, 0, 1000}, 0}};
  ASSERT_EQ(results.size(), 4u);
  for (size_t shot = 0; shot < 4; ++shot) {
    EXPECT_EQ(std::pair(results[shot].impactPoint, results[shot].hits.size()), expected[shot]) << shot;
  }
}

TEST_F(ShootingTest, AMuzzleTakesItsPointsInTurn) {
  const Ref<GunMuzzle> muzzle = gun->Attach<GunMuzzle>();
  EXPECT_FALSE(muzzle->GetNextPoint() || muzzle->GetRandomPoint());
  muzzle->points = {gun->Add("a"), gun->Add("b"), gun->Add("c")};
  std::string taken;
  for (int i = 0; i < 5; ++i) taken += muzzle->GetNextPoint()->name();
  EXPECT_EQ(taken, "abcab");
}

}  // namespace
}  // namespace Tandrel
