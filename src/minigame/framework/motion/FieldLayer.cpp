#include "minigame/framework/motion/FieldLayer.h"

#include "app-frame/tools/BezierPoint.h"
#include "engine/drawing/Visual.h"
#include "foundation/tools/RandomUtility.h"

namespace Tandrel {

void FieldObject::TakeSettings(const ConveyorObject& original) {
  ConveyorObject::TakeSettings(original);
  const auto& thrown = dynamic_cast<const FieldObject&>(original);
  isSpinning = thrown.isSpinning;
  spinSpeedMultiplier = thrown.spinSpeedMultiplier;
}

void FieldObject::Initialize() {
  ConveyorObject::Initialize();
  if (const Ref<ConveyorObjectJuice> spin = Get<ConveyorObjectJuice>(); spin && isSpinning) Spin(*spin);
}

void FieldObject::Deinitialize() {
  ConveyorObject::Deinitialize();
  if (const std::optional<Quaternion> before = std::exchange(_beforeSpin, {})) object().rotation(*before);
}

void FieldObject::Spin(ConveyorObjectJuice& spin) {
  _beforeSpin = object().rotation();
  if (_plainSpin.empty()) _plainSpin = spin.juice.flows;
  spin.juice.flows = _plainSpin;
  for (JuiceFlow& flow : spin.juice) {
    flow.duration *= spinSpeedMultiplier;
    for (JuiceAction& action : flow.actions) action.axisRotationValue.value *= RandomUtility::CoinToss(1, -1);
  }
  spin.Play();
}

void FieldObject::Move() {
  const Vec3 point = CalculateQuadraticBezierPoint(startPoint, midPoint, endPoint, timeElapsed() / duration);
  object().position({point.xy(), startPoint.z});
}

void FieldLayer::SetUp(ConveyorObject& rider) {
  const Ref<FieldObject> thrown = dynamic_cast<FieldObject*>(&rider);
  ConveyorLayer::SetUp(*thrown);
  thrown->midPoint = {(rider.startPoint.x + rider.endPoint.x) / 2, arcHeight()};
  if (const Ref<SortingGroup> group = rider.GetBelow<SortingGroup>(); group && wheatPatchSortingGroup) {
    group->layer = wheatPatchSortingGroup->layer;
    group->order = wheatPatchSortingGroup->order - 2;
  }
}

}  // namespace Tandrel
