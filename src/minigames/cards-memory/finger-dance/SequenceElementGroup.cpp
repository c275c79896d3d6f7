#include "minigames/cards-memory/finger-dance/SequenceElementGroup.h"

#include "app-frame/scenery/Rope.h"
#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel::FingerDance {

constexpr float outOfSight = 12;

SequenceElementGroup::SequenceElementGroup(int capacity) {
  rigging->localPosition({0, outOfSight});
  for (int index = 0; index < capacity; ++index) {
    const auto element = rigging->Add("Hook")->Add<SequenceElement>(index);
    element->onClicked += {this, &SequenceElementGroup::OnSequenceElementClicked};
    _sequenceElements.push_back(element);
  }
}

// No lantern comes twice in a row, so a quick second touch on the same one is a bouncing finger, and is
// ignored.
void SequenceElementGroup::OnSequenceElementClicked(int elementIndex) {
  constexpr double bounceSeconds = .5;
  if (elementIndex == _lastClicked && Time::now() - _lastClickedAt < bounceSeconds) return;
  _lastClicked = elementIndex;
  _lastClickedAt = Time::now();
  onSequenceElementSelected(elementIndex);
}

Ref<Rope> SequenceElementGroup::AddRope(Vec2 from, Vec2 to, float sag) {
  const auto rope = _ropes->Add<Rope>(.09f, from, to, sag);
  rope->color = 0xD9A066_rgb;
  return rope;
}

void SequenceElementGroup::HangOut(int count) {
  _count = count;
  for (int index = 0; index < std::ssize(_sequenceElements); ++index) {
    SceneObject& hook = *_sequenceElements[index]->object().parent();
    hook.SetActive(index < count);
    if (index < count) Hang(hook, index, count);
  }
}

SequenceElement& SequenceElementGroup::GetSequenceElement(int elementIndex) const {
  return *ItemAt(_sequenceElements, elementIndex);
}

void SequenceElementGroup::SetGameElements(const RoundElements& round, int most) {
  const int targets = int(round.targets.size());
  HangOut(targets == 0 ? most : std::clamp(targets, 2, most));
  for (int index = 0; index < _count; ++index) {
    SequenceElement& element = GetSequenceElement(index);
    if (index < targets) {
      element.SetGameElement(*round.targets[index].target);
    } else {
      element.SetAbstract();
    }
  }
}

void SequenceElementGroup::SetInteractable(bool value) {
  for (const Ref<SequenceElement>& element : _sequenceElements) element->SetInteractable(value);
}

void SequenceElementGroup::StopAll() {
  for (const Ref<SequenceElement>& element : _sequenceElements) element->Stop();
}

void SequenceElementGroup::SetShown(bool value) {
  if (std::exchange(_isShown, value) == value) return;
  _hauling = Animate({.seconds = .5f,
                      .ease = value ? EaseType::EaseOutCubic : EaseType::EaseInBack,
                      .step = [from = rigging->localPosition().y, to = value ? 0 : outOfSight,
                               this](float share) { rigging->localPosition({0, Blend(from, to, share)}); },
                      .aspect = Aspect::Place,
                      .isRealTime = true});
}

bool SequenceElementGroup::isMoving() const { return App::Current().tweens.isRunning(_hauling); }

constexpr float ropeWidth = 26;

Garland::Garland()
    : SequenceElementGroup(SequenceElement::colorCount),
      _rope(AddRope({-ropeWidth / 2, 6.1f}, {ropeWidth / 2, 6.1f}, 3)) {}

void Garland::Hang(SceneObject& hook, int index, int count) const {
  const float apart = std::min(3.9f, 17.4f / float(count));
  const float x = apart * (float(index) - float(count - 1) / 2);
  const Vec2 lower{0, -.5f * float(std::max(0, count - 4))};  // the outer ones keep clear of the bar
  _rope->object().localPosition(Vec3(lower));
  hook.localPosition(Vec3(_rope->PointAt(.5f + x / ropeWidth) + lower + Vec2{0, .08f}));
  hook.localScale(apart / 3.8f);
}

constexpr float rowHeights[] = {3.45f, .5f};

HalfGarland::HalfGarland(float side) : SequenceElementGroup(capacity) {
  for (const float y : rowHeights) AddRope({-4.8f * side, y + .55f}, {9 * side, y + 2.6f}, 1.66f);
}

void HalfGarland::Hang(SceneObject& hook, int index, int) const {
  hook.localPosition({index % 2 ? 2.15f : -2.15f, rowHeights[index / 2]});
  hook.localScale(.73f);
}

}  // namespace Tandrel::FingerDance
