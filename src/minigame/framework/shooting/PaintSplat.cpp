#include "minigame/framework/shooting/PaintSplat.h"

#include "engine/core/Time.h"
#include "engine/ui/Panel.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel {

TEMPLATE(paintSplat, PaintSplat&) {}

const AssetOf<SimpleSpawner> paintSplats("PaintSplats",
                                         [](SimpleSpawner& splats) { splats.templates = {paintSplat}; });

void PaintSplat::Splat(Vec3 position, const Ref<Visual>& surface, Color paint) {
  object().position(position);
  object().localAngles({0, 0, Random::Range(-180.f, 180.f)});
  color = paint;
  picture(RandomItem(splatSprites));
  _surface = surface;
  if (surface) {
    const bool isOnPanel = bool(As<Panel>(surface));
    object().SetParent(surface->object());
    layer = surface->layer;
    order = surface->order + (isOnPanel ? 0 : 1);
    staysInCutouts = !isOnPanel;
  }
  object().SetLast();
  if (!Contains(paintSplatQueue->items, this)) paintSplatQueue->items.push_back(this);
}

void PaintSplat::Copy(const SceneObject& original) {
  const Sprite& fresh = *original.Get<Sprite>();
  object().PlaceLike(original);
  color = fresh.color;
  layer = fresh.layer;
  order = fresh.order;
  staysInCutouts = fresh.staysInCutouts;
}

void PaintSplat::OnLateFrame() { _fade->alpha = !_surface ? 1 : _surface->enabled() ? _surface->color.a : 0; }

void PaintSplat::Draw(Painter& painter) const {
  const Ref<Panel> panel = As<Panel>(_surface);
  if (!panel) return Sprite::Draw(painter);
  const Matrix own = painter.place;
  painter.place = own * object().ToWorld().Inverse() * panel->object().ToWorld();
  painter.BeginMask(panel->object().bounds, panel->surface.radius * unit());
  painter.place = own;
  Sprite::Draw(painter);
  painter.EndMask();
}

void PaintSplatCleaner::OnFrame() {
  if (int(paintSplatQueue->items.size()) > maxSplatsOnQueue) CleanSplat();
}

void PaintSplatCleaner::CleanSplat() {
  if (!paintSplatQueue->items.empty()) StartRoutine(Fade(TakeFirst(paintSplatQueue->items)));
}

void PaintSplatCleaner::CleanSplats() {
  while (!paintSplatQueue->items.empty()) CleanSplat();
}

Routine PaintSplatCleaner::Fade(Ref<PaintSplat> splat) {
  for (float share = 0; splat && share < 1; share += fadeSpeed * Time::delta()) {
    splat->color.a = 1 - share;
    co_await NextFrame();
  }
  if (splat) {
    if (splat->spawner) {
      splat->spawner->Despawn(splat);
    } else {
      splat->object().Destroy();
    }
  }
}

}  // namespace Tandrel
