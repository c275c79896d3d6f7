#include "app-frame/scenery/Moving.h"
#include "app/gallery/Playground.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Toggle.h"
#include "minigame/framework/motion/Movers.h"
#include "minigame/framework/motion/Scrolling.h"

using namespace Tandrel;

/// Adds an endless row of that picture, with `share` as its parallax factor.
static void AddRow(ParallaxController& scenery, const char* picture, float y, float share, Color color,
                   int order) {
  const Ref<BackgroundRepeater> row = scenery.At({0, y}).Add<BackgroundRepeater>();
  for (const float place : {1, 0, -1}) {
    const Ref<Sprite> piece = row->Add<Sprite>(picture);
    piece->object().localPosition({place * piece->size().x, 0});
    piece->color = color;
    piece->order = order;
    row->background.push_back({piece->object()});
  }
  scenery.backgrounds.push_back({row->object(), share});
}

GALLERY_PAGE(Scrolling, "sailboat") {
  const Ref<Row> controls = Playground::Lay(page, {}, "The further off, the slower it passes")->controls;
  const Ref<SimpleMove2D> boat = page.At({0, -.2f}).Add<SimpleMove2D>(Vec2{1, 0});
  boat->Add<Sprite>("boat", 3.6f)->Attach<Moving>(afloat);
  const Ref<Follower> camera = page.Add<Camera>()->Attach<Follower>();
  camera->target = boat->object();
  camera->shouldFollowY = false;
  camera->isActive = true;

  const Ref<ParallaxController> scenery = page.Add<ParallaxController>();
  scenery->referenceTransform = camera->object();
  AddRow(*scenery, "hills", -.4f, .15f, Blend(Theme::leaf, white, .55f), -3);
  AddRow(*scenery, "hills", -1.6f, .35f, Blend(Theme::leaf, white, .25f), -2);
  AddRow(*scenery, "swell-near", -2.9f, .7f, white, -1);
  AddRow(*scenery, "swell-near", -3.5f, 1, white, 1);
  AddRow(*scenery, "swell-near", -5.2f, 1.5f, white, 2);

  const Ref<Row> ways = controls->Add<Row>(Theme::tightGap);
  ways->Attach<ToggleGroup>();
  for (const auto& [name, speed] :
       {std::pair{"Astern", -3.f}, {"Stop", 0.f}, {"Ahead", 3.f}, {"Full ahead", 9.f}}) {
    const Ref<Tab> way = ways->Add<Tab>(name);
    way->onValueChanged += {boat, [=](bool isOn) {
                              if (isOn) boat->speed = speed;
                            }};
    way->isOn(speed == 3);
  }
}
