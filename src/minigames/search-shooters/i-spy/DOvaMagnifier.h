#pragma once

#include "engine/drawing/CameraImage.h"
#include "minigame/ui/input/LollipopUI.h"

namespace Tandrel::DOva {

/// The lens in a lollipop's ring. Its own camera looks through the ring, and zooms in while the lollipop is
/// held still.
class DOvaMagnifier : public Component {
 public:
  /// `camera` stands where the main camera does.
  DOvaMagnifier(const Ref<PerspectiveCamera>& camera, const Ref<LollipopUI>& lollipop);

  float normalFOV = 60, zoomedFOV = 5;
  float prevPosUpdateTimerDuration = 4;  ///< Seconds between two samples of the lollipop's position.

  const Ref<CameraImage> image;

 private:
  enum class Zoom { None, Running, In, Out };

  void OnFirstFrame() override { _previousPosition = _lollipop->object().position(); }
  void OnLateFrame() override;
  void UpdatePreviousPosition();
  Routine ZoomRoutine(Zoom to);

  const Ref<LollipopUI> _lollipop;
  Vec3 _previousPosition;
  float _curPrevPosUpdateTimer = 0;
  Zoom _zoom = Zoom::None;
  bool _isMagnifying = false;
};

}  // namespace Tandrel::DOva
