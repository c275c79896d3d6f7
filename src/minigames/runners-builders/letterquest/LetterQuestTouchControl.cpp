#include "minigames/runners-builders/letterquest/LetterQuestTouchControl.h"

#include "engine/core/Time.h"
#include "engine/drawing/View.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Panel.h"

namespace Tandrel::LetterQuest {

LetterQuestTouchControl::LetterQuestTouchControl() {
  constexpr Color outline = 0xB93E5E_rgb;
  Attach<SortingGroup>(Layer::Field, 21);
  _tongue = Add("Tongue");
  _edge = _tongue->Add<Line>(.34f);
  _edge->color = outline;
  _flesh = _tongue->Add<Line>(.22f);
  _flesh->color = 0xFF8FA3_rgb;
  const Surface tip{
      .top = 0xFFA9B6_rgb, .bottom = 0xF27C93_rgb, .radius = 99, .border = outline, .borderWidth = 6};
  _tip = _tongue->Size(.56f, .56f).Add<Panel>(tip)->object();
  _tongue->SetActive(false);
}

// A finger may come down while the frog is still on its way; only its release needs the ground.
void LetterQuestTouchControl::OnFrame() {
  if (!_isEnabled || Time::scale() == 0) {
    _pullsSince = Time::unscaledNow();
    return EndPull();
  }
  const Pointer& latest = Pointers::Current().latest();
  const bool isOnButtons = latest.position.y > touchHeight * View::Current().pixels.y;
  if (latest.wentDown() && isOnButtons) _pullsSince = latest.downTime();
  if (_finger && !FollowFinger()) LetGo();
  if (_finger && _finger->isSliding()) return;
  const Ref<Pointer> playing = Pointers::Current().Playing(_pullsSince);
  if (playing && playing != _finger) BeginPull(*playing);
}

// Another press of the same finger may already stand elsewhere, so its place is kept from frame to frame.
bool LetterQuestTouchControl::FollowFinger() {
  if (_finger->downTime() != _downTime) return false;
  _place = _finger->position;
  return _finger->isDown();
}

// A touch beside a finger that has just come down is no pull, since that one may yet slide.
void LetterQuestTouchControl::LetGo() {
  constexpr double secondsToSlide = .4;
  const Ref<Pointer> other = Pointers::Current().Playing(_pullsSince);
  const bool isFirst = other && other->downTime() < _downTime;
  if (!isFirst || _finger->hasSlid() || Time::unscaledNow() - other->downTime() > secondsToSlide) {
    if (isTongueOut()) Release();
    _pullsSince = std::max(_pullsSince, _downTime);
  }
  EndPull();
}

void LetterQuestTouchControl::BeginPull(Pointer& finger) {
  _finger = finger;
  _downTime = finger.downTime();
  _place = finger.position;
  _restingPlace.reset();
  player->isAiming = true;
  onTouchInputDown();
}

void LetterQuestTouchControl::OnLettersComeUp() {
  if (_finger) _restingPlace = _place;
}

Vec2 LetterQuestTouchControl::Pull() const {
  const Vec2 offset = View::Current().ToWorld(_place) - player->middle();
  return offset * (maxArrowMagnitude / std::max(Length(offset), maxArrowMagnitude));
}

void LetterQuestTouchControl::Release() {
  const float slightest = View::Current().pixelsPerUnit() / 2;
  const Vec2 pull = Pull();
  if (!_restingPlace || Length(_place - *_restingPlace) > slightest)
    player->AimAt(View::Current().ToWorld(_place));
  player->Move(player->middle() + pull);
  if (pull.y > 0) player->StartJump(pull.y / maxArrowMagnitude);
  if (pull.y < 0) player->GetCharacterController().PlatformDrop(.2f);
}

void LetterQuestTouchControl::EndPull() {
  if (!std::exchange(_finger, {})) return;
  player->isAiming = false;
  onTouchInputUp();
}

void LetterQuestTouchControl::OnLateFrame() {
  constexpr int pieces = 16;
  _tongue->SetActive(isTongueOut());
  if (!_tongue->activeSelf()) return;
  const Vec2 pull = Pull();
  const float side = pull.x < 0 ? -1 : 1;
  const Vec2 mouth = player->middle() + Vec2{.32f * side, .1f}, way = player->middle() + pull - mouth;
  player->Face(side);
  _flesh->points.clear();
  for (int piece = 0; piece <= pieces; ++piece) {
    const float share = float(piece) / pieces, sag = .3f * side * share * (1 - share);
    _flesh->points.push_back(mouth + way * share + Vec2{way.y, -way.x} * sag);
  }
  _edge->points = _flesh->points;
  _tip->position(mouth + way);
}

}  // namespace Tandrel::LetterQuest
