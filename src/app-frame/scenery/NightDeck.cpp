#include "app-frame/scenery/NightDeck.h"

#include "app-frame/scenery/Moving.h"
#include "engine/drawing/Sprite.h"

namespace Tandrel {

NightDeck::NightDeck(Vec2 puffinAt, int order) {
  Add<Sprite>("starry-night", 15)->layer = Layer::Backdrop;
  const auto sleeper = At({-1.2f, -1.53f}).Add<Sprite>("sleeping-moon", 2.66f);
  sleeper->layer = Layer::Backdrop;
  moon = sleeper->object();

  const auto lantern = At({-5.71f, 2.88f}).Add("Lantern");
  lantern->At({0, -.95f}).Add<Sprite>("lantern", 1.9f)->order = order;
  lantern->Attach<Moving>(afloat);

  bat = At({-7.35f, 1.72f}).Add<SkeletonAnimation>("bat", 3.1f);
  bat->Get<SortingGroup>()->order = order;
  bat->object().localAngles({0, 0, 180});
  bat->SetAnimation("listen", true);

  const auto puffin = At(puffinAt).Add<SkeletonAnimation>("puffin-side", 3.3f);
  puffin->Get<SortingGroup>()->order = order;
  puffin->SetAnimation("gaze", true);
}

}  // namespace Tandrel
