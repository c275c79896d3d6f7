#include "minigames/cards-memory/fishing/DiskFishingMechanic.h"

#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "minigame/ui/input/LookingGlass.h"

namespace Tandrel::Fishing {

static constexpr float handleLength = 390;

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

void DiskFishingMechanic::OnEnableModule() {
  DiskMechanic::OnEnableModule();
  for (const auto& [side, lollipop] : _lollipopUI->orientationLookup) {
    lollipop->reticleDistance(handleLength);
    lollipop->shouldDetect = false;
    for (const Ref<Image>& part : lollipop->GetAllBelow<Image>()) part->enabled(false);
  }
}

void DiskFishingMechanic::OnGrab(LollipopUI& lollipop, InputOrientation side) {
  _glasses[side].frame->SetActive(true);
  OnAim(lollipop, side);
  _rod->CastHook();
}

void DiskFishingMechanic::OnAim(LollipopUI& lollipop, InputOrientation side) {
  const Glass& glass = _glasses[side];
  const Vec3 place = _rod->hookDestinationPoint = lollipop.reticleWorldPosition();
  glass.frame->object().position(place);
  const Ref<Fish> fish = Fish::Under(place.xy());
  glass.seen->SetActive(bool(fish));
  if (!fish) return;
  glass.seen->LookLike(*fish->body);
  // Drawn towards the middle, where its letters are whole.
  glass.seen->object().localPosition(Blend(place, fish->object().position(), .3f));
}

void DiskFishingMechanic::OnRelease(LollipopUI& lollipop, InputOrientation side) {
  _rod->hookDestinationPoint = lollipop.reticleWorldPosition();
  _rod->EvaluateHook();
  OnCancel(lollipop, side);
}

void DiskFishingMechanic::OnCancel(LollipopUI&, InputOrientation side) {
  _glasses[side].frame->SetActive(false);
  _rod->ReelHook();
}

}  // namespace Tandrel::Fishing
