#include "minigame/framework/targets/SpriteGroup.h"

#include "engine/drawing/Sprite.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "minigame/framework/shooting/PaintSplat.h"

namespace Tandrel {

void SpriteGroup::color(Color value) {
  if (std::exchange(_color, value) != value) UpdateColor();
}

void SpriteGroup::alpha(float value) {
  if (std::exchange(_alpha, Clamp01(value)) != value) UpdateAlpha();
}

void SpriteGroup::size(Vec2 value) {
  if (std::exchange(_size, value) != value) UpdateSize();
}

void SpriteGroup::UpdateAll() {
  UpdateColor();
  UpdateAlpha();
  UpdateSize();
}

/// Whether the object is active whenever the group is. The group itself may be inactive in a pool.
static bool IsOnWithin(const SceneObject& object, const SceneObject& group) {
  return &object == &group || (object.activeSelf() && IsOnWithin(*object.parent(), group));
}

std::vector<Ref<Visual>> SpriteGroup::Parts() const {
  std::vector<Ref<Visual>> parts = GetAllBelow<Visual>();
  std::erase_if(parts, [this](const Ref<Visual>& part) {
    return !(As<Sprite>(part) || As<Panel>(part)) || part->GetAbove<Label>() || As<PaintSplat>(part) ||
           !IsOnWithin(part->object(), object());
  });
  return parts;
}

void SpriteGroup::UpdateColor() {
  for (const Ref<Visual>& part : Parts()) part->color = _color;
}

void SpriteGroup::UpdateAlpha() {
  for (const Ref<Visual>& part : Parts()) part->color.a = _alpha;
}

void SpriteGroup::UpdateSize() {
  for (const Ref<Visual>& part : sizeTargets) {
    if (part) part->size(_size);
  }
}

SpriteMaskLinker::SpriteMaskLinker(Ref<Sprite> target) : target(target) { GetOrAttach<Cutout>(); }

void SpriteMaskLinker::UpdateAll() {
  if (!target) return;
  const SceneObject& shown = target->object();
  const Ref<Cutout> cutout = Get<Cutout>();
  if (cutout->picture() != target->picture()) cutout->picture(target->picture());
  cutout->keptEnds = target->keptEnds;
  cutout->layer = target->layer;
  cutout->order = target->order;
  object().bounds = shown.bounds;
  if (!object().isBelow(shown)) object().localScale(shown.localScale());
}

}  // namespace Tandrel
