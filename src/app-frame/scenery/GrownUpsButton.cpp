#include "app-frame/scenery/GrownUpsButton.h"

#include "engine/core/Time.h"
#include "engine/ui/ProgressBar.h"

namespace Tandrel {

constexpr float holdSeconds = 3, readingSeconds = 3, side = 92;

GrownUpsButton::GrownUpsButton(const std::string& hint) {
  rect().size = {side, side};
  Fill().Add<Panel>(Theme::plate);
  At(Centre).Add<Image>("grown-ups", side * .56f, Theme::ink);
  Surface sheet = Theme::sheet;
  sheet.padding = {Theme::gap, Theme::gap};
  const auto note = At(TopLeft, {side + Theme::tightGap, 0}).Width(440).Add<Column>(sheet);
  note->Add<Label>(hint, Theme::caption);
  _bar = note->Add<ProgressBar>();
  _hint = note->object();
  _hint->SetActive(false);
}

void GrownUpsButton::OnPointerDown(Pointer& pointer) {
  StopRoutine(_following);
  _finger = pointer;
  _following = StartRoutine(FollowFinger());
}

Routine GrownUpsButton::FollowFinger() {
  const auto isHeld = [this] {
    return _finger && _finger->isDown() && _finger->isOn(object()) &&
           object().bounds.Grown(side / 2).Contains(object().FromWorld(_finger->worldPosition()).xy());
  };
  _hint->SetActive(true);
  float held = 0;
  do {
    _bar->fillAmount = held / holdSeconds;
    co_await NextFrame();
    held += Time::unscaledDelta();
  } while (held < holdSeconds && isHeld());
  if (held >= holdSeconds) onHeld();
  _bar->fillAmount = 0;
  co_await Seconds(readingSeconds);
  _hint->SetActive(false);
}

}  // namespace Tandrel
