#include "minigames/search-shooters/i-spy/TreeHouse.h"

#include "engine/core/Random.h"
#include "engine/drawing/Sprite.h"

namespace Tandrel::DOva {

/// Words whose pictures a five-year-old knows, and can't take for each other.
static constexpr const char* things[] = {
    "apple",  "ball",  "banana", "bell",  "book",  "bucket",  "cactus",   "cake", "car",  "carrot",
    "cheese", "clock", "crab",   "crown", "cup",   "dice",    "drum",     "duck", "frog", "grapes",
    "hat",    "key",   "kite",   "lamp",  "lemon", "mouse",   "mushroom", "owl",  "pear", "robot",
    "rocket", "snail", "sock",   "teddy", "train", "trumpet", "umbrella", "yoyo"};

/// The difficulties of the two targets that share each of a view's places. A round spans five difficulties at
/// most, so it never shows both.
static constexpr int ratings[][2] = {{1, 6}, {1, 8}, {1, 9}, {1, 10}, {2, 7},  {2, 8},
                                     {2, 9}, {2, 7}, {3, 8}, {3, 9},  {4, 10}, {5, 10}};

TreeHouse::TreeHouse() {
  AddShell();
  AddFurniture();
  AddView({0, 5.2f, -16}, {10, 0, 0}, {2.9f, 5.1f, -1.9f},
          {{-2.4f, 2.2f, -.2f},
           {3.6f, 2.8f, -.2f},
           {-5.7f, 2.3f, -2.6f},
           {-.9f, 1.45f, -4.1f},
           {6.6f, 3.7f, -2.1f},
           {.5f, 2.8f, -.2f},
           {4.6f, 0, -2.8f},
           {2.1f, 1, -.2f},
           {-4.5f, 2.2f, -.2f},
           {-3.8f, 0, -2.7f},
           {2.05f, 2.8f, -.2f},
           {3.7f, 1, -.2f}});
  AddView({-5, 5.2f, -14.5f}, {10.5f, -21, 0}, {-9.6f, 4.9f, -1.6f},
          {{-15.1f, 3.45f, -1.1f},
           {-13.3f, 1.75f, -1.1f},
           {-10.2f, 1.75f, -2.1f},
           {-6.9f, 2.3f, -2.6f},
           {-4.9f, 2.2f, -.2f},
           {-13.5f, 5.25f, -1.1f},
           {-13, 0, -4.6f},
           {-15.1f, 1.75f, -1.1f},
           {-13.3f, 3.45f, -1.1f},
           {-11.3f, 0, -3.4f},
           {-15.3f, 5.25f, -1.1f},
           {-9.1f, 0, -2.6f}});
  AddView({6, 5.2f, -15}, {11.3f, 20, 0}, {11.2f, 5.2f, -1.9f},
          {{6.6f, 3.7f, -2.1f},
           {10.4f, 2.9f, -.2f},
           {13.6f, 2.9f, -.2f},
           {10.3f, 1.6f, -3.1f},
           {16.2f, 1.75f, -2.1f},
           {8.3f, 0, -2.9f},
           {13.2f, 1.6f, -3.1f},
           {14.8f, 0, -4.9f},
           {12, 2.9f, -.2f},
           {13, 0, -4.6f},
           {11.75f, 1.6f, -3.1f},
           {6.6f, .25f, -2.1f}});
}

void TreeHouse::AddShell() {
  constexpr float halfWidth = 18, panel = 6, height = 13, depth = 14;
  constexpr Vec3 upright, lying{90, 0, 0};
  const auto sheet = [this](const char* picture, Vec3 place, Vec2 size, Vec3 angles) {
    const auto sprite = At(place).Add<Sprite>(picture);
    sprite->size(size + Vec2{.04f, .04f});  // neighbours overlap, so that no seam shows
    sprite->layer = Layer::Backdrop;
    sprite->object().angles(angles);
    return sprite;
  };
  sheet("dova-sea", {-5.4f, 3.6f, 5}, {14.3f, 8.8f}, upright);
  sheet("dova-window", {-panel, height / 2, 0}, {2 * panel, height}, upright);
  for (const float x : {-15, 3, 9, 15}) sheet("dova-wall", {x, height / 2, 0}, {panel, height}, upright);
  for (const float side : {-1, 1}) {
    for (const float z : {-3, -9}) {
      sheet("dova-wall", {side * halfWidth, height / 2, z}, {panel, height}, {0, side * 90, 0})->color =
          0xE8DCD2_rgb;
    }
  }
  for (float x = panel / 2 - halfWidth; x < halfWidth; x += panel) {
    sheet("dova-floor", {x, 0, -depth / 2}, {panel, depth}, lying);
  }

  // A holder just before the middle of the floor has a rug drawn over all of the floor, wherever it lies.
  const auto lay = [&](const char* picture, Vec2 place, Vec2 size) {
    const auto holder = At({place.x, 0, -depth / 2 - .01f}).Add<SortingGroup>(Layer::Backdrop);
    const auto sprite = holder->At({0, 0, place.y + depth / 2}).Add<Sprite>(picture);
    sprite->size(size);
    sprite->object().angles(lying);
  };
  lay("dova-rug", {-.4f, -4.6f}, {12.5f, 5.6f});
  lay("dova-mat", {-12.4f, -4.9f}, {8, 4.6f});
  lay("dova-mat", {12.4f, -4.9f}, {8.6f, 5});
  lay("dova-sunlight", {-3.4f, -3.6f}, {11, 7});
  sheet("dova-sunlight", {-4.5f, 4.6f, -.05f}, {20, 14}, upright)->color.a = .6f;
}

void TreeHouse::AddFurniture() {
  // `foot` is the share of the picture's height that lies below the place.
  const auto stand = [this](const char* picture, Vec3 place, float height, float foot) {
    return At(place).Add<Sprite>(picture, height, Vec2{.5f, foot});
  };
  stand("dova-dresser", {-14.2f, 0, -1}, 5.6f, .05f);
  stand("dova-swing", {-9.6f, 4.9f, -1.6f}, 8, .15f);
  stand("dova-cask", {-10.2f, 0, -2}, 2.3f, .12f);
  stand("dova-chest", {-6.3f, 0, -2.5f}, 2.75f, .12f);
  stand("dova-stump", {-.9f, 0, -4}, 2.2f, .13f);
  for (const Vec2 shelf : {Vec2{2.05f, 1}, {2.05f, 2.8f}, {12, 2.9f}})
    stand("dova-shelf", {shelf, -.1f}, .74f, .92f);
  stand("dova-branch", {2.3f, 5.1f, -1.9f}, 4, .41f);
  stand("dova-branch", {10.9f, 5.2f, -1.9f}, 4, .41f)->object().localScale({-1, 1, 1});
  stand("dova-trunk", {6.65f, 0, -2}, 11.3f, .04f);
  stand("dova-bench", {11.75f, 0, -3}, 2.05f, .12f);
  stand("dova-cask", {16.2f, 0, -2}, 2.3f, .12f);

  for (const float side : {-1, 1}) {
    stand("dova-bunting", {side * 17.8f, 7.2f, -4.2f}, 2, 1)->object().angles({0, side * 90, 0});
    stand("dova-porthole", {side * 17.9f, 3.4f, -3}, 3, .5f)->object().angles({0, side * 90, 0});
  }
  stand("dova-bunting", {-14.4f, 8.6f, -.1f}, 1.75f, 1);
  stand("dova-bunting", {14.4f, 8.6f, -.1f}, 1.75f, 1);
}

void TreeHouse::AddView(Vec3 position, Vec3 angles, Vec3 perch, const std::vector<Vec3>& places) {
  constexpr float largest = 1.4f, smallest = .68f;
  const Ref<DOvaView> view = views.emplace_back(At(position).Add<DOvaView>());
  view->object().angles(angles);
  view->perch = perch;

  std::vector<std::string> words(std::begin(things), std::end(things));
  Random::Shuffle(words);
  DOvaGameTargets& targets = targetLayouts.emplace_back().gameTargets;
  for (size_t place = 0; place < places.size(); ++place) {
    for (const int difficulty : ratings[place]) {
      const float height = Blend(largest, smallest, (difficulty - 1) / 9.f);
      const auto target =
          At(places[place] + Vec3{0, height * .46f}).Add<DOvaGameTarget>(words.at(targets.size()), height);
      targets.push_back(target);
      view->viewTargets.push_back({target, difficulty});
    }
  }
}

}  // namespace Tandrel::DOva
