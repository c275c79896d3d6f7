#include "engine/core/Scene.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics3D.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/framework/targets/LumaglyphTarget2D.h"
#include "minigame/framework/targets/SpriteGroupLayout.h"

namespace Tandrel {
namespace {

class Targets2DTest : public TestApp {
 protected:
  const Ref<Scene> scene = app.scenes.Create("Range");
};

TEST_F(Targets2DTest, AGroupColoursItsActivePartsWhenAValueChanges) {
  const Ref<SpriteGroup> group = scene->Add<SpriteGroup>();
  const Ref<Sprite> skin = group->Add("Body")->Add<Sprite>(), hat = group->Add<Sprite>();
  hat->SetActive(false);
  group->color(Theme::coral);
  group->alpha(-.2f);
  EXPECT_EQ(skin->color, Theme::coral.Alpha(0));
  EXPECT_EQ(hat->color, white);
  group->color(Theme::coral);
  EXPECT_EQ(skin->color.a, 0);

  const Ref<GraphicColorImitator> imitator = scene->Add<GraphicColorImitator>();
  imitator->source = skin;
  imitator->onColorUpdateEvent += {hat, [=](Color color) { hat->color = color; }};
  app.Frame();
  EXPECT_EQ(hat->color, skin->color);
}

TEST_F(Targets2DTest, ALayoutPutsGroupsSideBySideAtAnyScale) {
  const Ref<HorizontalSpriteGroupLayout> row = scene->At({10, 0}).Add<HorizontalSpriteGroupLayout>();
  row->spacing = .5f;
  row->object().localScale(2);
  const Ref<SpriteGroup> first = row->Add<SpriteGroup>(Vec2{2, 1}),
                         second = row->Add<SpriteGroup>(Vec2{2, 1});
  row->Add<SpriteGroup>(Vec2{2, 1})->SetActive(false);
  Run(.1f);
  EXPECT_EQ(first->object().localPosition(), Vec3(1.5f, 0));
  EXPECT_EQ(row->GetLayoutPosition(second, Space::World), Vec3(18, 0));
  EXPECT_FALSE(row->GetLayoutPosition(2, Space::Self));

  const Ref<SpriteGroup> outside = scene->Add<SpriteGroup>(Vec2{2, 1});
  EXPECT_EQ(row->GetLayoutPosition(outside, Space::World), Vec3(10, 0));
  EXPECT_EQ(row->GetNextLayoutPosition(outside, Space::Self), Vec3(6, 0));
}

TEST_F(Targets2DTest, APictureTargetsColliderAndCutoutFollowItsPicture) {
  const Ref<SpriteTarget2D> target = scene->Add<SpriteTarget2D>();
  const Ref<Sprite> sprite = target->Add<Sprite>(PictureRef(), 2);
  target->spriteRenderer(sprite);
  target->colliderSizeMargin = {1, 1, 1};
  const Ref<BoxCollider> flat = target->Attach<BoxCollider>();
  const Ref<Cutout> cutout = target->Add<SpriteMaskLinker>(sprite)->Get<Cutout>();
  target->gameElement(MakeGameElement({.image = FindPicture("paint-ball"), .imageColor = Theme::sea}));
  target->opacity(.5f);
  Run(.1f);
  EXPECT_EQ(sprite->color, Theme::sea.Alpha(.5f));
  EXPECT_EQ(flat->size(), (Vec2{3, 3}));
  EXPECT_EQ(cutout->picture(), sprite->picture());
  EXPECT_EQ(WorldBounds(cutout->object()), WorldBounds(sprite->object()));

  const Ref<BoxCollider3D> body = target->Attach<BoxCollider3D>();
  sprite->size({4, 1});
  target->Refresh();
  EXPECT_EQ(body->size, Vec3(5, 2, 1));
  EXPECT_EQ(flat->size(), (Vec2{3, 3}));
}

TEST_F(Targets2DTest, AWordTargetsCardGrowsWithItsWordWithinLimits) {
  const Ref<LumaglyphTarget2D> target = scene->Add<LumaglyphTarget2D>();
  const Ref<Panel> card = target->Add<Panel>(Theme::page);
  target->Attach<SpriteGroup>()->sizeTargets = {card};
  const Ref<BoxCollider> collider = target->Attach<BoxCollider>();
  target->lumaglyph(target->Add<Lumaglyph>());
  target->object().localScale(.1f);
  const auto show = [&](const char* gpcs) {
    target->gameElement(MakeGameElement({.gPCText = GPCText::Parse(gpcs)}));
    Run(.1f);
    EXPECT_LT(Length(collider->size() - card->size()), .001f);
    return target->spriteGroup()->size();
  };
  const Vec2 ship = show("sh-sh/i-i1/p-p");
  EXPECT_NEAR(ship.x, target->lumaglyph()->worldRect().Width() * 10 + 1, .01f);
  EXPECT_EQ(ship.y, 2.8f);

  target->sizing({.isConstraintHeight = false, .maxSize = {2, 1}});
  target->opacity(.5f);
  EXPECT_EQ(show("sh-sh/r-r/i-i1/m-m/p-p"), (Vec2{2, 2.8f}));
  EXPECT_EQ(card->color.a, .5f);
  EXPECT_EQ(target->lumaglyph()->color.a, .5f);
}

}  // namespace
}  // namespace Tandrel
