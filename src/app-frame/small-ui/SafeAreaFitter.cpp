#include "app-frame/small-ui/SafeAreaFitter.h"

#include "engine/drawing/View.h"
#include "engine/ui/Layout.h"

namespace Zelmor {

void SafeAreaFitter::OnCreate() {
  View::onResized() += {this, &SafeAreaFitter::Apply};
  Apply();
}

void SafeAreaFitter::Apply() {
  if (!GetAbove<Canvas>()) return;
  const View view = View::Current();
  const Vec2 share = {1 / view.pixels.x, 1 / view.pixels.y};
  RectTransform& rect = this->rect();
  rect.CoverParent();
  rect.anchorMin = view.safeArea.min * share;
  rect.anchorMax = view.safeArea.max * share;
}

}  // namespace Zelmor
