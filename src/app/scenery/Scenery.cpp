#include "app/scenery/Scenery.h"

#include "engine/ui/Image.h"
#include "engine/ui/Theme.h"

using namespace Engine;

namespace Scenery {

constexpr float edge = 44;  // anchors keep the theme's margin; scenery goes past it

struct Item {
  const char* picture;
  Anchor anchor;
  Vec2 offset;
  float height;
  Color tint = {1, 1, 1, 1};
};

static void AddAll(Component& canvas, std::initializer_list<Item> items) {
  for (const Item& item : items)
    canvas.At(item.anchor, item.offset).Add<Image>(item.picture, item.height, item.tint);
}

static void Sun(Component& canvas, Anchor anchor, Vec2 offset) {
  canvas.At(anchor, offset)
      .Size(190, 190)
      .Add<Panel>(Surface{.top = 0xFFDC6B_rgb,
                          .bottom = 0xFFC23C_rgb,
                          .radius = 999,
                          .shadow = 0xFFF0B8_rgb,
                          .shadowBlur = 90});
}

void Sky(Component& canvas) {
  canvas.Fill().Add<Panel>(Surface{.top = 0x9FDCF3_rgb, .bottom = 0xF6FBEC_rgb});
  AddAll(canvas, {{"cloud", TopLeft, {30, -40}, 140},
                  {"cloud", Top, {330, -190}, 84},
                  {"cloud", TopRight, {70, -150}, 120}});
}

static void Waves(Component& canvas, float height) {
  const float foot = -edge - 320;
  AddAll(canvas, {{"waves", Bottom, {-90, foot + height}, 320, 0x7FD0D6_rgb},
                  {"waves", Bottom, {0, foot + height * .66f}, 320, 0x4FB6C2_rgb},
                  {"waves", Bottom, {90, foot + height * .33f}, 320, 0x2C9CA6_rgb}});
}

void Harbour(Component& canvas) {
  Sky(canvas);
  Sun(canvas, BottomLeft, {800, 130});
  const Ref<Image> boat = canvas.At(BottomLeft, {60, 120}).Add<Image>("boat", 700);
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
  Waves(canvas, 230);
}

void Meadow(Component& canvas, float skyline) {
  Sky(canvas);
  Sun(canvas, TopLeft, {330, -130});
  auto add = [&](const char* picture, Anchor side, Vec2 foot, float height, Color tint = {1, 1, 1, 1}) {
    canvas.At(side, {foot.x, skyline + foot.y + height / 2}).Add<Image>(picture, height, tint);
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

static void Hang(Component& canvas, Item item) {
  Item shadow = item;
  shadow.offset = item.offset + Vec2{6, -16};
  shadow.tint = Theme::shadow;
  AddAll(canvas, {shadow, item});
}

void Planks(Component& canvas) { canvas.Fill().Add<Image>("cabin")->covers = true; }

void Cabin(Component& canvas) {
  Planks(canvas);
  Hang(canvas, {"anchor", TopLeft, {210, -110}, 240});
  Hang(canvas, {"compass", TopRight, {-200, -120}, 220});
}

}  // namespace Scenery
