#include "app/gallery/Playground.h"
#include "engine/core/SmoothDamp.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Tilemap.h"
#include "engine/ui/Button.h"

using namespace Tandrel;

namespace {

/// Flies to the cell that was pressed last, on a critically damped spring.
class Gardener : public Sprite {
 public:
  Gardener() : Sprite("honeybee", 1) { order = 1; }
  Vec3 target;

 private:
  void OnFrame() override {
    const Vec3 place = object().localPosition();
    object().localPosition(
        {SmoothDamp(place.x, target.x, _velocity.x, .3f), SmoothDamp(place.y, target.y, _velocity.y, .3f)});
  }

  Vec2 _velocity;
};

}  // namespace

static Ref<Tile> TileOf(const std::string& picture) {
  const Ref<Tile> tile = AssetOf<Tile>("Gallery " + picture);
  tile->picture = FindPicture(picture);
  return tile;
}

GALLERY_PAGE(Tiles, "tulip") {
  const Ref<Playground> ground = Playground::Lay(page, {}, "Tap a cell to plant or pick: the bee follows");
  const Ref<Tilemap> garden = page.At({-5, -2}).Add<Tilemap>();
  garden->SetTiles({"tt..cc..tt", "t..c..c..t", "t..c..c..t", "tt..cc..tt"},
                   {{'t', TileOf("tulip")}, {'c', TileOf("carrot")}});
  garden->takesTouch = false;
  const Ref<Gardener> bee = garden->Add<Gardener>();
  const auto pickAll = [=] {
    garden->ForEachUsedCell([=](Tile&, Cell cell) { garden->SetTile(cell, nullptr); });
  };
  ground->controls->Add<Button>("Pick all", Theme::secondary)->onClicked += {garden, pickAll};
  ground->onPressed += {garden, [=](Vec3 pressed) {
                          const Vec3 place = garden->object().FromWorld(pressed);
                          const Cell cell{int(std::floor(place.x)), int(std::floor(place.y))};
                          garden->SetTile(cell, garden->GetTile(cell) ? nullptr : TileOf("tulip"));
                          bee->target = garden->GetCellCenterLocal(cell) + Vec3(0, .7f);
                        }};
}
