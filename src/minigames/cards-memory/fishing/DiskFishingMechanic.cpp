#include "minigames/cards-memory/fishing/DiskFishingMechanic.h"

#include "engine/core/MoveTowards.h"
#include "engine/core/Time.h"
#include "engine/drawing/Units.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "minigame/ui/input/LookingGlass.h"

namespace Tandrel::Fishing {

static constexpr float handleLength = 390, lean = 70;

DiskFishingMechanic::DiskFishingMechanic() {
  for (const InputOrientation side : {InputOrientation::Left, InputOrientation::Right}) {
    Glass& glass = _glasses[side];
    glass.frame = Add<LookingGlass>(side == InputOrientation::Left ? -lean : lean, [&](SceneObject& view) {
      view.Size(30, 20).Add<Panel>(Water(0));
      glass.seen = view.Add<FishBody>();
    });
    glass.frame->SetActive(false);
  }
}

// The lollipops are used only to follow the finger. They are invisible, and the looking glass is drawn in
// their place.
void DiskFishingMechanic::OnEnableModule() {
  DiskMechanic::OnEnableModule();
  for (const auto& [side, lollipop] : _lollipopUI->orientationLookup) {
    lollipop->shouldDetect = false;
    for (const Ref<Image>& part : lollipop->GetAllBelow<Image>()) part->enabled(false);
  }
}

void DiskFishingMechanic::OnLateFrame() {
  if (!_diskUI) return;
  for (const auto& [side, disk] : _diskUI->orientationLookup) {
    const bool isBright = disk->IsInteractable() || (_spotlightUI && _spotlightUI->isShown());
    float& grey = disk->GetOrAttach<GreyscaleGroup>()->amount;
    grey = MoveTowards(grey, isBright ? 0 : 1, 6 * Time::delta());
  }
}

Vec2 DiskFishingMechanic::GripOf(InputOrientation side) {
  const float angle = (side == InputOrientation::Left ? -lean : lean) * pi / 180;
  return Vec2{std::sin(angle), -std::cos(angle)} * handleLength;
}

Vec2 DiskFishingMechanic::ShowGlass(InputOrientation side, Vec3 finger) {
  const Glass& glass = _glasses[side];
  const Vec2 place = finger.xy() - GripOf(side) / canvasUnitsPerFieldUnit;
  glass.frame->SetActive(true);
  glass.frame->object().position(place);
  const Ref<Fish> fish = Fish::Under(place);
  glass.seen->SetActive(bool(fish));
  if (fish) {
    glass.seen->LookLike(*fish->body);
    // The enlarged fish is pulled towards the middle of the glass, so that its letters aren't cut off.
    glass.seen->object().localPosition(Blend(place, fish->object().position().xy(), .3f));
  }
  return place;
}

void DiskFishingMechanic::HideGlass(InputOrientation side) { _glasses[side].frame->SetActive(false); }

void DiskFishingMechanic::OnGrab(LollipopUI& lollipop, InputOrientation side) {
  OnAim(lollipop, side);
  _rod->CastHook();
}

void DiskFishingMechanic::OnAim(LollipopUI& lollipop, InputOrientation side) {
  _rod->hookDestinationPoint = ShowGlass(side, lollipop.object().position());
}

void DiskFishingMechanic::OnRelease(LollipopUI& lollipop, InputOrientation side) {
  OnAim(lollipop, side);
  _rod->EvaluateHook();
  OnCancel(lollipop, side);
}

void DiskFishingMechanic::OnCancel(LollipopUI&, InputOrientation side) {
  HideGlass(side);
  _rod->ReelHook();
}

}  // namespace Tandrel::Fishing
