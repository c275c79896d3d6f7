#include "minigames/cards-memory/snap/sprite-cards/Card.h"

#include "engine/core/Time.h"
#include "engine/drawing/Sprite.h"
#include "foundation/tools/Lerp.h"
#include "minigames/cards-memory/snap/sprite-cards/CardViewProcessor.h"

namespace Tandrel::Snap {

Card::Card()
    : sprite(Attach<Sprite>()),
      animationController(Attach<ObjectSpriteAnimationController>()),
      _sortingGroup(Attach<SortingGroup>()) {
  animationController->defaultAnimationInfo.onAnimationFinish += {this, [this] { onDiscarded(this); }};
}

bool Card::showsPicture() const { return _viewProcessor && _viewProcessor->showsPicture(); }

void Card::SetFront() { sprite->picture(frontSprite); }
void Card::SetBack() { sprite->picture(backSprite); }

void Card::FlipFront(Event<> onComplete) {
  Flip(halfFlipYPositionOffset, {this, &Card::SetFront}, std::move(onComplete));
}

void Card::FlipFront(Ref<CardViewProcessor> processor, GameElementRef gameElement, Event<> onComplete) {
  DiscardView();
  _viewProcessor = processor;
  _gameElement = std::move(gameElement);
  const auto showView = [this] {
    _isViewActive = true;
    SetFront();
    _viewProcessor->ProcessView(object(), _gameElement);
  };
  Flip(halfFlipYPositionOffset, showView, std::move(onComplete));
}

void Card::FlipBack(Event<> onComplete) {
  Flip(halfFlipYPositionOffset, {this, &Card::ShowBack}, std::move(onComplete));
}

void Card::Discard() {
  _sortingGroup->order = animatingSortingOrder;
  Flip(std::nullopt, {this, &Card::ShowBack}, {});
  animationController->Play();
}

void Card::Reuse() {
  object().localPosition(originalPosition);
  object().localAngles(originalRotation);
  object().localScale(originalScale);
  ShowBack();
  _sortingGroup->order = normalSortingOrder;
}

void Card::Flip(std::optional<float> lift, Event<> onFlip, Event<> onComplete) {
  StopRoutine(_flip);
  _flip = StartRoutine(AnimateFlip(lift, std::move(onFlip), std::move(onComplete)));
}

// Without a `lift` the flip doesn't touch the card's position, so that the discard animation can move it
// meanwhile.
Routine Card::AnimateFlip(std::optional<float> lift, Event<> onFlip, Event<> onComplete) {
  const Vec3 place = object().position();
  const auto pose = [&](float height) {
    if (lift) object().position(place + Vec3(0, *lift * height));
    const Vec3 angles = object().angles();
    object().angles({angles.x, Lerp(normalYRotation, halfFlipYRotation, height), angles.z});
  };
  for (const bool isRising : {true, false}) {
    for (float elapsed = 0; elapsed < halfFlipAnimationDuration; elapsed += Time::delta()) {
      const float share = elapsed / halfFlipAnimationDuration;
      pose(isRising ? share : 1 - share);
      co_await NextFrame();
    }
    pose(isRising ? 1 : 0);
    if (isRising) onFlip();
  }
  _flip = nullptr;
  onComplete();
}

void Card::DiscardView() {
  if (std::exchange(_isViewActive, false)) _viewProcessor->DiscardView(object());
}

void Card::ShowBack() {
  DiscardView();
  SetBack();
}

}  // namespace Tandrel::Snap
