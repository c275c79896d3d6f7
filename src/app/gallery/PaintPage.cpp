#include "app/gallery/Playground.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/framework/motion/MinigameRoamingAIAgent2DGroup.h"
#include "minigame/framework/shooting/PaintballBullet.h"
#include "minigame/framework/spawning/PointGenerator.h"
#include "minigame/framework/targets/LumaglyphTarget2D.h"
#include "minigame/framework/targets/SpriteGroup.h"
#include "minigame/framework/targets/SpriteTarget2D.h"

using namespace Tandrel;

TEMPLATE(paintLob, PaintballBullet& ball) {
  ball.sprite->order = 10;
  ball.hitRadius = .2f;
  ball.isSplatOnGround = false;
  ball.colorGradient = {{{0, Theme::coral}, {.5f, Theme::sun}, {1, Theme::leaf}}};
  ball.bulletTravel.flows = {
      {.duration = .4f,
       .actions = {
           {.vector3Value = {0, -8}, .easing = EaseType::EaseOutQuad, .isFrom = true, .isRelative = true},
           {.actionType = JuiceAction::ScaleUniform, .floatValue = 3, .isFrom = true}}}};
}

TEMPLATE(paintable, SpriteTarget2D& target) {
  target.Attach<SortingGroup>();
  target.Attach<CanvasGroup>()->blocksRaycasts = false;  // fingers reach the lagoon
  target.Attach<SimpleAIAgent2D>();
  target.Attach<BoxCollider>();
  const Ref<Sprite> picture = target.Add<Sprite>(PictureRef(), 2.2f);
  target.spriteRenderer(picture);
  picture->Add<SpriteMaskLinker>(picture);
}

TEMPLATE(paintableCard, LumaglyphTarget2D& card) {
  card.Attach<SortingGroup>();
  card.Attach<CanvasGroup>()->blocksRaycasts = false;
  card.Attach<BoxCollider>();
  card.Attach<SpriteGroup>()->sizeTargets = {card.Add<Panel>(Theme::page)};
  card.lumaglyph(card.At({0, -.45f}).Add<Lumaglyph>("sh-sh/i-i1/p-p", 110));
}

static const AssetOf<SimpleSpawner> balls("GalleryPaint",
                                          [](SimpleSpawner& balls) { balls.templates = {paintLob}; });

GALLERY_PAGE(Paint, "artist-palette") {
  const Ref<Playground> lagoon = Playground::Lay(page, "lagoon", "Tap to throw paint");
  page.Add<MinigameBehaviour>();
  const Ref<MinigameRoamingAIAgent2DGroup> crowd = page.Add<MinigameRoamingAIAgent2DGroup>();
  Rect2DPointGeneratorStrategy water({{-8, -1.8f}, {8, 2}}, 2.5f);
  water.maxPointRejectionCount = 100;
  crowd->SetPoints(page.Add<PointGenerator>(water)->Generate(8));
  std::vector<Ref<SpriteTarget2D>> swimmers;
  for (const char* picture : {"swan", "rubber-duck", "spouting-whale", "sailboat"}) {
    swimmers.push_back(page.At({0, 8}).Add(paintable));
    swimmers.back()->gameElement(MakeGameElement({.image = FindPicture(picture)}));
  }
  crowd->SetAgents(swimmers);
  const auto scatter = [=] { crowd->MoveCollective({crowd, &MinigameRoamingAIAgent2DGroup::Roam}); };
  scatter();

  page.At({0, 0}).Add(paintableCard);

  const Ref<Gun> gun = page.Add<Gun>(balls);
  lagoon->onPressed += {gun, [=](Vec3 place) { gun->Fire(place, place); }};
  gun->onBulletHit += {lagoon, [=](const BulletHitResult& shot) {
                         lagoon->hint->text(shot.hits.empty() ? "Missed!" : "Splat!");
                       }};
  const Ref<PaintSplatCleaner> cleaner = page.Add<PaintSplatCleaner>();
  lagoon->controls->Add<Button>("Scatter", Theme::secondary)->onClicked += {crowd, scatter};
  lagoon->controls->Add<Button>("Wash", Theme::secondary)->onClicked +=
      {cleaner, &PaintSplatCleaner::CleanSplats};
}
