#include "minigames/runners-builders/lumaglyph-builder/LumaglyphBuilderPiece.h"

#include "app-frame/scenery/Moving.h"
#include "engine/core/Random.h"
#include "engine/drawing/View.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Panel.h"
#include "foundation/movement/EaseMachine.h"
#include "literacy/characters/SoundFriends.h"
#include "minigames/runners-builders/lumaglyph-builder/WordBoat.h"

namespace Tandrel::LumaglyphBuilder {

static constexpr int orderAtRest = 30, orderInHand = 40;
static constexpr float friendSize = 1.4f;
static constexpr float aimTolerance = .35f;  // how far beside a wrong slot a finger still means it

static Vec2 NearestIn(Rect area, Vec2 point) {
  return {std::clamp(point.x, area.min.x, area.max.x), std::clamp(point.y, area.min.y, area.max.y)};
}

void LumaglyphBuilderPieceJuicer::ScaleTo(float scale, float seconds, EaseType ease,
                                          std::function<void()> onComplete) {
  const float from = object().localScale().x;
  Animate({.seconds = seconds,
           .ease = ease,
           .step = [=, this](float share) { object().localScale(Blend(from, scale, share)); },
           .onComplete = std::move(onComplete),
           .aspect = Aspect::Size});
}

void LumaglyphBuilderPieceJuicer::Spawn(float scale) {
  object().localScale(0);
  ScaleTo(_scale = scale, Random::Range(.4f, .7f), EaseType::EaseOutBack);
}

void LumaglyphBuilderPieceJuicer::Pickup() {
  Get<SortingGroup>()->order = orderInHand;
  ScaleTo(_scale * 1.15f, .15f, EaseType::EaseOutCubic);
}

void LumaglyphBuilderPieceJuicer::Drop() {
  Get<SortingGroup>()->order = orderAtRest;
  ScaleTo(_scale, .25f, EaseType::EaseOutBack);
}

Routine LumaglyphBuilderPieceJuicer::CorrectSlot(Ref<LumaglyphBuilderSlot> slot, float scale) {
  constexpr float seconds = .3f;
  const Vec3 from = object().position();
  ScaleTo(scale, seconds, EaseType::EaseOutCubic);
  co_await EaseMachine{EaseType::EaseOutCubic, seconds}.Play(
      [=, this](float share) { object().position(Blend(from, slot->object().position(), share)); });
}

Routine LumaglyphBuilderPieceJuicer::ErrorSlot() {
  co_await EaseMachine{{}, .45f}.Play(
      [this](float share) { object().localAngles({0, 0, 12 * std::sin(share * 4 * pi)}); });
  object().localAngles({});
}

Routine LumaglyphBuilderPieceJuicer::MoveTo(Vec3 position) {
  const Vec3 from = object().position();
  co_await EaseMachine{EaseType::EaseInOutCubic, .5f}.Play(
      [=, this](float share) { object().position(Blend(from, position, share)); });
  object().position(position);
}

void LumaglyphBuilderPieceJuicer::Despawn() {
  ScaleTo(0, .35f, EaseType::EaseInBack, [this] { object().Destroy(); });
}

LumaglyphBuilderPiece::LumaglyphBuilderPiece(Kind kind, GPC gpc)
    : LumaglyphBuilderElement(kind, std::move(gpc)) {
  Attach<SortingGroup>()->order = orderAtRest;
  water = Add("Water");
  body = Add("Body");
  body->Attach<Moving>(Moving::Way{.move = {0, .06f}, .seconds = Random::Range(1.3f, 1.8f)});
}

void LumaglyphBuilderPiece::AddRipples(float below) {
  water->At({0, -below}).Add<Sprite>("ripples")->size({size().x * 1.3f, .44f});
  Attach<BoxCollider>(size())->isTrigger = true;
}

void LumaglyphBuilderPiece::OnEnabled() {
  Listen(_draggable->onCaptureDrag, [this](Pointer&) { OnCaptureDrag(); });
  Listen(_draggable->onReleaseDrag, &LumaglyphBuilderPiece::OnReleaseDrag);
}

void LumaglyphBuilderPiece::Spawn(Vec3 position, float scale) {
  object().position(_spawnPosition = position);
  _pieceJuice->Spawn(scale);
}

void LumaglyphBuilderPiece::Despawn() {
  enabled(false);
  _draggable->enabled(false);
  if (_isMatched) return object().Destroy();
  _pieceJuice->Despawn();
}

void LumaglyphBuilderPiece::SetInteractable(bool value) {
  _isInteractable = value;
  if (value && _waitingDrop) TestDrop(*std::exchange(_waitingDrop, {}));
}

void LumaglyphBuilderPiece::OnCaptureDrag() {
  _waitingDrop.reset();
  water->SetActive(false);
  _pieceJuice->Pickup();
  onGrab();
}

void LumaglyphBuilderPiece::OnReleaseDrag(Pointer& pointer) {
  _waitingDrop = pointer.worldPosition().xy();
  onDrop();
}

// Brushing the right slot is enough, unless the finger is on a wrong one.
void LumaglyphBuilderPiece::TestDrop(Vec2 finger) {
  struct Nearest {
    Ref<LumaglyphBuilderSlot> slot;
    float distance = 0;  // none for a finger that is on the slot
  } right, wrong;
  for (const Ref<Collider>& hit : Physics::OverlapBox(finger, size() * object().localScale().x)) {
    const auto slot = hit->Get<LumaglyphBuilderSlot>();
    if (!slot || slot->kind != kind || slot->isTaken) continue;
    const float distance = Length(NearestIn(hit->bounds(), finger) - finger);
    Nearest& nearest = Matches(*slot) ? right : wrong;
    if (!nearest.slot || distance < nearest.distance) nearest = {slot, distance};
  }
  if (right.slot && (right.distance == 0 || !wrong.slot || wrong.distance > 0)) {
    StartRoutine(Board(right.slot));
    onCorrectMatch(right.slot);
  } else if (wrong.slot && wrong.distance < aimTolerance) {
    StartRoutine(SwimHome(true));
    onIncorrectMatch(wrong.slot);
  } else if (finger.y < WordBoat::waterline) {
    PutDown();
  } else {
    StartRoutine(SwimHome(false));
  }
}

// It stays where it is, as far as the whole of it can be seen there.
void LumaglyphBuilderPiece::PutDown() {
  const Rect screen = View::Current().area();
  const Vec2 half = size() * object().localScale().x / 2;
  object().position(NearestIn({screen.min + half, screen.max - half}, object().position().xy()));
  water->SetActive(true);
  _pieceJuice->Drop();
}

Routine LumaglyphBuilderPiece::Board(Ref<LumaglyphBuilderSlot> slot) {
  _isMatched = slot->isTaken = true;
  _draggable->enabled(false);
  co_await _pieceJuice->CorrectSlot(slot, ScaleOn(*slot));
  slot->Close();
  onArrived();
  SetActive(false);
}

Routine LumaglyphBuilderPiece::SwimHome(bool isMistaken) {
  _draggable->enabled(false);
  if (isMistaken) co_await _pieceJuice->ErrorSlot();
  co_await _pieceJuice->MoveTo(_spawnPosition);
  if (!enabled()) co_return;
  PutDown();
  _draggable->enabled(true);
}

LumaglyphBuilderPhonemePiece::LumaglyphBuilderPhonemePiece(const GPC& gpc)
    : LumaglyphBuilderPiece(Kind::Phoneme, gpc) {
  minimumRectSize = {};
  rectSizePadding = {.45f, .45f};
  SetRectValues({friendSize, friendSize});
  AddRipples(friendSize * .52f);
  water->At({0, -friendSize * .2f}).Add<Sprite>("swim-ring-back", friendSize * .44f);
  body->Add<Sprite>(PictureOf(gpc.phoneme), friendSize)->order = 1;
  water->At({0, -friendSize * .4f}).Add<Sprite>("swim-ring", friendSize * .58f)->order = 2;
}

float LumaglyphBuilderPhonemePiece::ScaleOn(const LumaglyphBuilderSlot& slot) const {
  return slot.size().y * slot.object().lossyScale().y / friendSize;
}

LumaglyphBuilderGraphemePiece::LumaglyphBuilderGraphemePiece(const GPC& gpc)
    : LumaglyphBuilderPiece(Kind::Grapheme, gpc) {
  minimumRectSize = {1.4f, 0};
  rectSizePadding = {.25f, 0};
  backgrounds = {body->Add<Panel>(Theme::board)};
  const auto letters = body->Add<Lumaglyph>(gpc, WordBoat::LetterStyle());
  letters->modifier = LumaglyphModifiers::lettersOnly;
  letters->Refresh();
  const Rect place = WordBoat::PlankOf(letters->gpcs()[0].grapheme);
  letters->object().localPosition(-place.Centre());
  SetRectValues(place.Size());
  AddRipples(size().y / 2);
}

}  // namespace Tandrel::LumaglyphBuilder
