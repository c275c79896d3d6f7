#include "minigame/ui/tutorial/MinigameSpotlightUI.h"

#include "engine/ui/Panel.h"

namespace Tandrel {

Dusk::Dusk() : Shade((0x1F1646_rgb).Alpha(.66f), 0xFFE680_rgb, 12) {}

MinigameSpotlightUI::MinigameSpotlightUI() : MinigameUI(Layer::Field, 1000), _dusk(Fill().Add<Dusk>()) {}

void MinigameSpotlightUI::OnEnableModule() {
  if (!_flow) return;
  Listen(_flow->onBoardingEnd->onVisit, [this] {
    if (isShown()) Hide();
  });
}

void MinigameSpotlightUI::Point(size_t index, const Mark& target) {
  Stop(index);
  Setup(index);
  Fit(spotlight(index), target);
}

void MinigameSpotlightUI::Point(size_t index, Vec2 anchoredPosition, const Quaternion& rotation, Vec3 scale) {
  Point(index, Mark::OnCanvas(anchoredPosition));
  spotlight(index).object().rotation(rotation);
  spotlight(index).object().localScale(scale);
}

void MinigameSpotlightUI::StartFollow(size_t index, const Mark& target) {
  Point(index, target);
  _followed.emplace(index, target);
}

void MinigameSpotlightUI::Stop(size_t index) {
  _followed.erase(index);
  spotlight(index).SetActive(false);
}

void MinigameSpotlightUI::StopAll() {
  for (size_t index = 0; index < _spotlights.size(); ++index) Stop(index);
}

void MinigameSpotlightUI::DespawnAll() {
  _followed.clear();
  for (const Ref<Hole>& spotlight : std::exchange(_spotlights, {})) spotlight->object().Destroy();
}

void MinigameSpotlightUI::OnLateFrame() {
  for (const auto& [index, target] : _followed) Fit(spotlight(index), target);
}

Hole& MinigameSpotlightUI::spotlight(size_t index) {
  while (_spotlights.size() <= index) {
    _spotlights.emplace_back(_dusk->At(Centre).Add<Hole>(spotlightSize))->SetActive(false);
  }
  return *_spotlights[index];
}

void MinigameSpotlightUI::Fit(Hole& spotlight, const Mark& target) const {
  constexpr float margin = 32, corner = 90;
  const std::optional<Vec2> place = target.place();
  if (!place) return;
  const Ref<SceneObject>& thing = target.thing();
  const Vec2 size = target.size();
  const bool fits = size != Vec2();
  const Ref<Panel> face = thing ? thing->Get<Panel>() : nullptr;
  spotlight.size = fits ? size + Vec2{margin, margin} * 2 : spotlightSize;
  spotlight.radius = face ? face->surface.radius + margin : fits ? corner : Length(spotlightSize);
  spotlight.object().anchoredPosition(*place);
  spotlight.object().angles({0, 0, target.angle()});
  spotlight.object().localScale(thing && !fits ? thing->localScale() : Vec3{1, 1, 1});
}

}  // namespace Tandrel
