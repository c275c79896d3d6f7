#include "minigames/runners-builders/word-builder/WordBuilderCard.h"

#include "foundation/movement/EaseMachine.h"
#include "foundation/movement/Gestures.h"

namespace Tandrel::WordBuilder {

// Cards come out from between the tub's back and its front, and fly to the line in front of both.
static constexpr int orderInTub = 14, orderOnLine = 18;

/// One eased motion that ends exactly at its goal.
static Routine Glide(EaseMachine ease, std::function<void(float)> step,
                     std::function<void()> onComplete = {}) {
  co_await ease.Play(step);
  step(1);
  if (onComplete) onComplete();
}

void WordBuilderCardJuice::Play(Routine motion) {
  StopRoutine(_motion);
  object().localAngles({});
  _motion = StartRoutine(std::move(motion));
}

void WordBuilderCardJuice::Spawn(Vec3 position, float moveDelay, std::function<void()> onTurn) {
  Play(Deal(position, moveDelay, std::move(onTurn)));
}

Routine WordBuilderCardJuice::Deal(Vec3 position, float delay, std::function<void()> onTurn) {
  const Vec3 from = object().position();
  object().localAngles({0, 180, 0});
  co_await Seconds(delay);
  co_await Glide({EaseType::EaseOutCubic, .3f},
                 [=, this](float share) { object().position(Blend(from, position, share)); });
  onTurn();
  co_await Glide({EaseType::EaseOutSine, .2f},
                 [this](float share) { object().localAngles({0, 180 * (1 - share), 0}); });
}

void WordBuilderCardJuice::Despawn(std::function<void()> onComplete) {
  const Vec3 from = object().position();
  Play(Glide(
      {EaseType::EaseInCubic, .6f}, [=, this](float share) { object().position(from - Vec3(0, 15 * share)); },
      std::move(onComplete)));
}

void WordBuilderCardJuice::MoveToContainer(Vec3 position, float scaleOnContainer,
                                           std::function<void()> onComplete) {
  const Vec3 from = object().position();
  const float scale = object().localScale().x;
  Get<SortingGroup>()->order = orderOnLine;
  const auto fly = [=, this](float share) {
    object().position(Gestures::Arc(from, position, .9f, share));
    object().localScale(Blend(scale, scaleOnContainer, share) + .15f * std::sin(share * pi));
  };
  Play(Glide({EaseType::EaseInOutCubic, .55f}, fly, std::move(onComplete)));
}

void WordBuilderCardJuice::BlowAway(float seconds) {
  const Vec3 from = object().position();
  Play(Glide({{}, seconds}, [=, this](float share) {
    const float flap = std::sin(share * 13 - from.x * .6f);
    object().position(from + Vec3(9 * share * share, 10 * share * share * share + .4f * share * flap));
    object().localAngles({0, 0, 16 * std::sqrt(share) * flap});
  }));
}

// It leaves the card's place alone, so a card that is still being dealt arrives all the same.
void WordBuilderCardJuice::ShakeNo() {
  Animate(
      {.seconds = .6f,
       .step =
           [this](float share) { object().localAngles({0, 0, 7 * std::sin(share * 4 * pi) * (1 - share)}); },
       .aspect = Aspect::Turn});
}

WordBuilderCard::WordBuilderCard() {
  minimumRectSize = {2.35f, 2.7f};
  rectSizePadding = {.7f, .7f};
  Attach<SortingGroup>()->order = orderInTub;
  Attach<TintGroup>(white);
  _cloth = Add("Cloth");
  const auto linen = Add<Sprite>("linen");
  linen->keptEnds = {.15f, .15f};
  backgrounds = {linen};
  _lumaglyph = At({0, -.4f}).Add<Lumaglyph>(GPCText(), 140.f);
  _lumaglyph->phonemeContainerScaleFactor = .53f;
  _lumaglyph->order = 1;
  _lumaglyph->Attach<OneSided>();
  alphaEvent += {_lumaglyph, &Lumaglyph::SetAlpha};
}

void WordBuilderCard::gPCText(GPCText value) {
  _lumaglyph->gPCText(std::move(value));
  _lumaglyph->Refresh();
  const Rect text = _lumaglyph->place();  // a cue stands over the first letter, and may jut out to the left
  SetRectValues({2 * std::max(-text.min.x, text.max.x), 0});
}

void WordBuilderCard::isInteractable(bool value) {
  if (std::exchange(_isInteractable, value) == value) return;
  const Color from = Get<TintGroup>()->color, to = value ? white : 0xF0F1F6_rgb;
  Animate({.seconds = .2f,
           .step = [=, this](float share) { Get<TintGroup>()->color = Blend(from, to, share); },
           .aspect = Aspect::Look});
}

void WordBuilderCard::PointOut() { Gestures::Swell(*_cloth, .45f, .12f); }

void WordBuilderCard::OnPointerDown(Pointer&) {
  if (!isFaceUp()) return;
  if (_isInteractable) return onCardSelected(this);
  onCardTouchedEarly(this);
}

}  // namespace Tandrel::WordBuilder
