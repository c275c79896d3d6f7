#include "minigame/ui/input/LollipopPointer.h"

#include "app-frame/pointer/Draggable.h"
#include "engine/core/Layers.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Theme.h"

namespace Tandrel {

static constexpr float ring = 1.3f, stick = 1.2f;

LollipopPointer::LollipopPointer()
    : _draggable(Attach<Draggable>()),
      _pivot(Add("Pivot")),
      _stick(_pivot->Add<Sprite>("aimer-stick", stick, Vec2{.5f, 0})),
      _reticle(_pivot->Add<Sprite>("aimer", ring * 1.25f)) {
  Attach<SortingGroup>(Layer::Field, 60);
  Attach<CircleCollider>(Theme::touch / 2 / canvasUnitsPerFieldUnit)->isTrigger = true;
  object().layer = ignoreRayCastLayer;
  Add<Sprite>("aimer-knob", .6f);
  reticleDistanceToCenter(1);
}

Color LollipopPointer::color() const { return _reticle->color; }

void LollipopPointer::color(Color value) {
  for (const Ref<Sprite>& sprite : GetAllBelow<Sprite>()) sprite->color = value;
}

SceneObject& LollipopPointer::reticle() const { return _reticle->object(); }

void LollipopPointer::reticleDistanceToCenter(float value) {
  reticle().localPosition({0, value});
  _stick->object().localScale({1, std::max(0.f, value - ring * .52f) / stick, 1});
}

void LollipopPointer::OnEnabled() { _draggable->enabled(true); }

void LollipopPointer::OnDisabled() {
  _draggable->ReleaseDrag();
  _draggable->enabled(false);
}

void LollipopPointer::OnAppFocus(bool hasFocus) {
  if (!hasFocus) _draggable->ReleaseDrag();
}

}  // namespace Tandrel
