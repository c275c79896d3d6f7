#include "app-frame/scenery/Scenery.h"

#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Tandrel::Scenery {

/// Adds the parent of the scenery's pictures. It has the theme's margin as padding, whatever padding the
/// canvas has.
static SceneObject& Ground(Component& canvas) {
  SceneObject& ground = *canvas.Fill().Add("Scenery");
  ground.rect().padding = {Theme::margin, Theme::margin};
  return ground;
}

struct Item {
  const char* picture;
  Anchor anchor;
  Vec2 offset;
  float height;
  Color tint = {1, 1, 1, 1};
};

static void AddAll(SceneObject& ground, std::initializer_list<Item> items) {
  for (const Item& item : items) {
    ground.At(item.anchor, item.offset).Add<Image>(item.picture, item.height, item.tint);
  }
}

Surface Sun() {
  return {
      .top = 0xFFDC6B_rgb, .bottom = 0xFFC23C_rgb, .radius = 999, .shadow = 0xFFF0B8_rgb, .shadowBlur = 90};
}

static void AddSun(SceneObject& ground, Anchor anchor, Vec2 offset) {
  ground.At(anchor, offset).Size(190, 190).Add<Panel>(Sun());
}

static void AddSky(SceneObject& ground) {
  ground.Fill().Add<Panel>(Surface{.top = 0x9FDCF3_rgb, .bottom = 0xF6FBEC_rgb});
  AddAll(ground, {{"cloud", TopLeft, {30, -40}, 140},
                  {"cloud", Top, {330, -190}, 84},
                  {"cloud", TopRight, {70, -150}, 120}});
}

static void AddWaves(SceneObject& ground, float height) {
  const float foot = -Theme::margin - 320;
  AddAll(ground, {{"waves", Bottom, {-90, foot + height}, 320, 0x7FD0D6_rgb},
                  {"waves", Bottom, {0, foot + height * .66f}, 320, 0x4FB6C2_rgb},
                  {"waves", Bottom, {90, foot + height * .33f}, 320, 0x2C9CA6_rgb}});
}

void Sky(Component& canvas) { AddSky(Ground(canvas)); }

void Harbour(Component& canvas) {
  SceneObject& ground = Ground(canvas);
  AddSky(ground);
  AddSun(ground, BottomLeft, {800, 130});
  const Ref<Image> boat = ground.At(BottomLeft, {60, 120}).Add<Image>("boat", 700);
  float x = -200;
  for (const char* face : {"rabbit-face", "bear", "fox"}) {
    const Ref<Panel> window =
        boat->At(Centre, {x, -150})
            .Size(150, 150)
            .Add<Panel>(
                Surface{.top = 0xBFE8F4_rgb, .radius = 999, .border = 0xFFF8EC_rgb, .borderWidth = 14});
    window->At(Centre, {0, -6}).Add<Image>(face, 112);
    x += 200;
  }
  AddWaves(ground, 230);
}

void Meadow(Component& canvas, float skyline) {
  SceneObject& ground = Ground(canvas);
  AddSky(ground);
  AddSun(ground, TopLeft, {330, -130});
  auto add = [&](const char* picture, Anchor side, Vec2 foot, float height, Color tint = {1, 1, 1, 1}) {
    ground.At(side, {foot.x, skyline + foot.y + height / 2}).Add<Image>(picture, height, tint);
  };
  add("hills", Centre, {-420, -250}, 420, 0xBFE3A6_rgb);
  add("hills", Centre, {380, -300}, 420, 0xA3D48A_rgb);
  add("deciduous-tree", Left, {-30, -20}, 230);
  add("evergreen-tree", Left, {170, -16}, 170);
  add("evergreen-tree", Right, {-190, -16}, 150);
  add("deciduous-tree", Right, {10, -20}, 250);
  add("grass", Centre, {0, -1080}, 1100);
  add("tulip", Left, {-10, -640}, 110);
  add("blossom", Left, {90, -680}, 64);
  add("mushroom", Right, {0, -650}, 96);
  add("blossom", Right, {-110, -690}, 58);
}

static void Hang(SceneObject& ground, Item item) {
  Item shadow = item;
  shadow.offset = item.offset + Vec2{6, -16};
  shadow.tint = Theme::shadow;
  AddAll(ground, {shadow, item});
}

void Planks(Component& canvas) { canvas.Fill().Add<Image>("cabin")->covers = true; }

void Cabin(Component& canvas) {
  Planks(canvas);
  SceneObject& ground = Ground(canvas);
  Hang(ground, {"anchor", TopLeft, {210, -110}, 240});
  Hang(ground, {"compass", TopRight, {-200, -120}, 220});
}

}  // namespace Tandrel::Scenery
