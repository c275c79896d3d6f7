#include "minigame/ui/input/LollipopUI.h"

#include "engine/drawing/View.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"

namespace Tandrel {

static constexpr float stickPicture = 200, belowFinger = 30;

LollipopUI::LollipopUI(float ring)
    : reticleNormalSprite(FindPicture("aimer")),
      reticleHitSprite(FindPicture("aimer-hit")),
      _ring(ring),
      _stick(At(Bottom, {0, -belowFinger}).Add<Image>("aimer-stick", stickPicture)),
      _reticle(At(Centre).Add<Image>("aimer", ring * 1.25f)) {
  reticleDistance(std::max(250.f, ring));
}

void LollipopUI::reticleAngle(float degrees) { object().localAngles({object().localAngles().xy(), degrees}); }

float LollipopUI::reticleDistance() const { return _reticle->object().anchoredPosition().y; }

void LollipopUI::reticleDistance(float value) {
  _reticle->object().anchoredPosition({0, value});
  _stick->object().localScale({1, std::max(0.f, belowFinger + value - _ring * .52f) / stickPicture, 1});
}

Vec3 LollipopUI::reticleWorldPosition() const { return _reticle->object().position().xy(); }

const PictureRef& LollipopUI::reticleSprite() const { return _reticle->picture(); }
void LollipopUI::reticleSprite(PictureRef value) { _reticle->picture(std::move(value)); }
const PictureRef& LollipopUI::sprite() const { return _stick->picture(); }
void LollipopUI::sprite(PictureRef value) { _stick->picture(std::move(value)); }

void LollipopUI::MoveTo(Vec3 position) {
  LayOutCanvases();
  object().position(position.xy());
  Detect();
}

void LollipopUI::AimAt(Vec3 position) {
  LayOutCanvases();
  MoveTo(position + object().position() - reticleWorldPosition());
}

void LollipopUI::MoveOffscreen() {
  object().anchoredPosition({object().anchoredPosition().x, -1500});
  opacity(1);
}

void LollipopUI::Detect() {
  _hits2D.clear();
  _hits.clear();
  if (shouldDetect) FindHits();
  const bool showsHit = reticleHitSprite && !(_hits2D.empty() && _hits.empty());
  const PictureRef& look = showsHit ? reticleHitSprite : reticleNormalSprite;
  if (look && look != reticleSprite()) reticleSprite(look);
}

void LollipopUI::FindHits() {
  if (detectionMode == DetectionMode::TwoD) {
    _ray = {.origin = reticleWorldPosition()};
    _hits2D = Physics::OverlapCircle(_ray.origin.xy(), detectionRadius, detectionLayer);
    _hits2D.resize(std::min(_hits2D.size(), detectionBufferSize));
  } else {
    _ray = Ray::Through(View::Current().ToScreen(reticleWorldPosition()));
    _hits = Physics3D::SphereCastAll(_ray, detectionRadius, detectionDistance, detectionLayer,
                                     detectionTriggerInteraction);
    _hits.resize(std::min(_hits.size(), detectionBufferSize));
  }
}

}  // namespace Tandrel
