#include "minigames/cards-memory/snap/SnapCard.h"

#include <algorithm>

#include "engine/drawing/Sprite.h"
#include "engine/ui/Panel.h"
#include "literacy/lumaglyph/DelayedLumaglyph.h"
#include "literacy/lumaglyph/LumaglyphLayoutContainer.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::Snap {

constexpr float faceDown = -180;

static void Play(JuiceMachine& machine, JuiceAction::ActionType kind, Vec3 target, float duration,
                 Event<> onComplete) {
  machine.Cancel();
  machine.flows = {
      {.duration = duration,
       .actions = {{.actionType = kind, .vector3Value = target, .easing = EaseType::EaseInOutSine}}}};
  machine.Play(false, std::move(onComplete));
}

void SnapCardJuice::Rotate(Vec3 targetAngle, float duration, Event<> onComplete) {
  Play(_rotate, JuiceAction::Rotate, targetAngle, duration, std::move(onComplete));
}

void SnapCardJuice::ScaleTo(Vec3 targetScale, float duration, Event<> onComplete) {
  Play(_scale, JuiceAction::Scale, targetScale, duration, std::move(onComplete));
}

void SnapCardJuice::MoveTo(Vec3 targetPosition, float duration, Event<> onComplete) {
  Play(_move, JuiceAction::Move, targetPosition, duration, std::move(onComplete));
}

void SnapCardJuice::Pulse(Vec3 scale) {
  ScaleTo(scale, revealDuration, [this] { ScaleTo({1, 1, 1}, revealDuration); });
}

void SnapCardJuice::Reveal(Event<> onComplete) {
  const Vec3 place = object().position();
  Rotate({}, revealDuration, std::move(onComplete));
  Pulse({1.2f, 1.2f, 1.2f});
  MoveTo(place + Vec3(0, .5f), revealDuration, [=, this] { MoveTo(place, revealDuration); });
}

void SnapCardJuice::Discard(Vec3 pilePosition, Vec3 angle, Event<> onComplete) {
  MoveTo(pilePosition, discardDuration, std::move(onComplete));
  Rotate(angle, revealDuration);
  Pulse({1.5f, 1.5f, 1});
}

Ref<Sprite> AddCardBack(const Spot& spot) { return spot.Add<Sprite>("card-back", SnapCard::size.y + .08f); }

SnapCard::SnapCard()
    : _face(_front->Size(size.x, size.y).Add<Panel>(Theme::page)),
      _cardJuice(Attach<SnapCardJuice>()),
      _sortingGroup(Attach<SortingGroup>(Layer::Field, 1)) {
  _face->Attach<OneSided>();
  const Ref<Sprite> back = AddCardBack(Named("Back"));
  back->object().localAngles({0, faceDown, 0});
  back->Attach<OneSided>();
}

void SnapCard::InitializeTransform() {
  object().localPosition({});
  object().angles({0, faceDown, 0});
  object().localScale(1);
}

void SnapCard::Discard(Vec3 discardPilePosition, float zAngle, Event<> onComplete) {
  _cardJuice->Discard(discardPilePosition, {0, faceDown, zAngle}, std::move(onComplete));
}

void SnapCard::SetSortingOrder(int value) { _sortingGroup->order = value; }

SnapImageCard::SnapImageCard() {
  _face->Size(size.x - .5f, size.y - .5f)
      .Add<Panel>(Surface{.top = 0xDDF3F8_rgb, .bottom = 0xB5E2EC_rgb, .radius = 22});
  _sprite = _face->Add<Sprite>();
}

void SnapImageCard::InitializeView(GameElementRef gameElement) {
  constexpr Vec2 room{2.4f, 3};
  _sprite->picture(gameElement->image);
  _sprite->color = gameElement->imageColor;
  if (gameElement->image) {
    _sprite->object().localScale(std::min(room.x / _sprite->size().x, room.y / _sprite->size().y));
  }
  SnapCard::InitializeView(std::move(gameElement));
}

SnapLumaglyphCard::SnapLumaglyphCard()
    : _word(_face->Add<LumaglyphLayoutContainer>(GPCText(), 150)),
      _cues(_word->lumaglyph->Attach<DelayedLumaglyph>()) {
  _cues->isPlayOnStart = false;
}

void SnapLumaglyphCard::InitializeView(GameElementRef gameElement) {
  constexpr float margins = .5f, widest = 4.6f, leastEasyScale = .75f;
  Lumaglyph& lumaglyph = *_word->lumaglyph;
  lumaglyph.gPCText(gameElement->gPCText);
  lumaglyph.Refresh();
  const float wanted = lumaglyph.place().Size().x;
  const float width = std::clamp(wanted * leastEasyScale + margins, size.x, widest);
  _face->object().bounds = Rect::Around({}, {width, size.y});
  _word->object().localScale(std::min(1.f, (width - margins) / wanted));
  if (MinigameVariables::shouldUseDelayedLumaglyph->value()) _cues->Play();
  SnapCard::InitializeView(std::move(gameElement));
}

}  // namespace Tandrel::Snap
