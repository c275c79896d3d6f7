#include "minigame/ui/tutorial/MinigameHandUI.h"

#include "engine/core/Time.h"
#include "engine/drawing/View.h"
#include "engine/ui/Image.h"

namespace Tandrel {

static constexpr float handHeight = 280, secondsPerTap = 1;

Ref<Image> AddHandImage(const Spot& spot) {
  const Ref<Image> hand = spot.Add<Image>("tutorial-hand", handHeight);
  hand->rect().pivot = {.5f, .93f};
  hand->takesTouch = false;
  return hand;
}

HandUI::HandUI() : _halo(At(Centre).Add<Image>("halo")), _image(AddHandImage(At(Centre))) {
  _halo->takesTouch = false;
  _halo->SetActive(false);
}

void HandUI::Point(const Mark& target) { Begin(target, nullptr); }

void HandUI::StartPoint(const Mark& target, float seconds) {
  Begin(target, [=, this] {
    if (target.thing() && !target.thing()->activeInHierarchy()) return Stop();
    if (seconds <= 0) _elapsed = std::fmod(_elapsed, secondsPerTap);  // it may point for days
    const float depth = .5f - .5f * std::cos(2 * pi * _elapsed / secondsPerTap);
    Press(depth);
    _halo->object().localScale(1 + .06f * depth);
    if (seconds > 0 && _elapsed >= seconds) Stop();
  });
  const float halo = std::clamp(std::max(target.size().x, target.size().y) * 1.48f, 200.f, 520.f);
  _halo->rect().size = {halo, halo};
  _halo->SetActive(true);
}

void HandUI::StartFollow(const Mark& target, std::optional<float> seconds) {
  Begin(target, [=, this] {
    PlaceOn(target);
    if (seconds && _elapsed >= *seconds) Stop();
  });
}

void HandUI::StartMove(const Mark& from, const Mark& to, int loopCount, float seconds, Event<> onComplete) {
  if (loopCount <= 0) return onComplete();
  Begin(from, [=, this] {
    if (_isPaused) return;
    if (_elapsed >= seconds) {
      Point(from);
      return StartMove(from, to, loopCount - 1, seconds, onComplete);
    }
    const float share = _elapsed / seconds;
    Press(Clamp01(8 * std::min(share, 1 - share)));
    opacity(OpacityInDrag(share));
    const std::optional<Vec2> start = from.place(), end = to.place();
    if (start && end) object().anchoredPosition(Blend(*start, *end, Eased(EaseType::EaseInOutCubic, share)));
  });
  opacity(0);
}

void HandUI::Stop() {
  _step = nullptr;
  SetActive(false);
}

float HandUI::opacity() const { return _image->color.a; }
void HandUI::opacity(float value) { _image->color.a = value; }
float HandUI::OpacityInDrag(float share) { return Clamp01(16 * std::min(share, 1 - share)); }

void HandUI::Begin(const Mark& target, std::function<void()> step) {
  _step = std::move(step);
  _elapsed = 0;
  _isPaused = false;
  _halo->SetActive(false);
  Setup();
  PlaceOn(target);
  opacity(1);
  const View view = View::Current();
  const float roomToTheRight =
      view.size().x / 2 / view.zoom * canvasUnitsPerFieldUnit - object().anchoredPosition().x;
  _side = roomToTheRight < handHeight ? -1 : 1;
  Press(0);
}

void HandUI::OnLateFrame() {
  if (!_step) return;
  _elapsed += Time::delta();
  const std::function<void()> step = _step;  // a copy, since the step may replace `_step`
  step();
}

void HandUI::PlaceOn(const Mark& target) {
  if (const std::optional<Vec2> place = target.place()) object().anchoredPosition(*place);
}

void HandUI::Press(float depth) {
  const float size = 1 - .14f * depth;
  _image->object().localScale({_side * size, size, 1});
  _image->object().localAngles({0, 0, _side * 7 * depth});
}

MinigameHandUI::MinigameHandUI() : MinigameUI(Layer::Screen, 100) {}

void MinigameHandUI::OnEnableModule() {
  if (_flow) Listen(_flow->onBoardingEnd->onVisit, &MinigameHandUI::StopAll);
}

void MinigameHandUI::PointAt(const std::vector<Mark>& targets, float seconds) {
  StopAll();
  if (!isShown()) Show();
  for (size_t i = 0; i < targets.size(); ++i) hand(i).StartPoint(targets[i], seconds);
}

void MinigameHandUI::ShowDrag(const Mark& from, const Mark& to, int loopCount, float seconds,
                              Event<> onComplete) {
  if (!isShown()) Show();
  hand().StartMove(from, to, loopCount, seconds, std::move(onComplete));
}

HandUI& MinigameHandUI::hand(size_t index) {
  while (_hands.size() <= index) _hands.emplace_back(At(Centre).Add<HandUI>())->Stop();
  return *_hands[index];
}

void MinigameHandUI::PauseAll() {
  for (const Ref<HandUI>& hand : _hands) hand->Pause();
}

void MinigameHandUI::StopAll() {
  for (const Ref<HandUI>& hand : _hands) hand->Stop();
}

void MinigameHandUI::DespawnAll() {
  StopAll();
  for (const Ref<HandUI>& hand : std::exchange(_hands, {})) hand->object().Destroy();
}

}  // namespace Tandrel
