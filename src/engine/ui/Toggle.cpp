#include "engine/ui/Toggle.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/input/DoubleTap.h"

namespace Engine {

Toggle::Toggle(std::string text, bool isOn) : Toggle(std::move(text), Theme::choice) {
  content().spread = Align::Start;
  _box = content().Size(56, 56).Add<Panel>(Theme::tickBox);
  _box->object().SetFirst();
  _tick = _box->Fill(8).Add<Image>("tick");
  _isOn = isOn;
  Toggle::Show();
}

void Toggle::OnClick() {
  const double now = Time::unscaledNow();
  if (now - std::exchange(_clickedAt, now) < longestDoubleTap) return;  // or it would stay as it was
  if (!_isOn || !GetAbove<ToggleGroup>()) isOn(!_isOn);
}

Ref<Toggle> Toggle::Rival() const {
  const Ref<ToggleGroup> group = GetAbove<ToggleGroup>();
  const Ref<Toggle> on = group ? group->on() : nullptr;
  return on == this ? nullptr : on;
}

void Toggle::isOn(bool value) {
  if (value == _isOn) return;
  if (const Ref<Toggle> rival = value ? Rival() : nullptr) rival->isOn(false);
  _isOn = value;
  Show();
  onValueChanged(value);
}

void Toggle::SetWithoutNotice(bool value) {
  if (const Ref<Toggle> rival = value ? Rival() : nullptr) rival->SetWithoutNotice(false);
  _isOn = value;
  Show();
}

void Toggle::Show() {
  _box->surface = _isOn ? Theme::ticked : Theme::tickBox;
  _tick->SetActive(_isOn);
}

Ref<Toggle> ToggleGroup::on() const {
  const auto all = toggles();
  const auto on = std::ranges::find_if(all, [](const Ref<Toggle>& toggle) { return toggle->isOn(); });
  return on == all.end() ? nullptr : *on;
}

}  // namespace Engine
