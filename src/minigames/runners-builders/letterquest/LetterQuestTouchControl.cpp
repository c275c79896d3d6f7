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
  if (!_isEnabled || Time::scale() == 0) return EndPull();
  Pointer& latest = Pointers::Current().latest();
  if (latest.wentDown() && latest.position.y <= touchHeight * View::Current().pixels.y) {
    _finger = latest;
    _restingPlace.reset();
    onTouchInputDown();
  }
  if (!_finger) return;
  player->isAiming = true;
  if (_finger->isDown()) return;
  if (isTongueOut()) Release();
  EndPull();
}

void LetterQuestTouchControl::OnLettersComeUp() {
  if (_finger) _restingPlace = _finger->position;
}

Vec2 LetterQuestTouchControl::PullTo(Vec2 finger) const {
  const Vec2 offset = finger - player->middle();
  return offset * (maxArrowMagnitude / std::max(Length(offset), maxArrowMagnitude));
}

void LetterQuestTouchControl::Release() {
  const float slightest = View::Current().pixelsPerUnit() / 2;
  const Vec2 place = _finger->worldPosition().xy(), pull = PullTo(place);
  if (!_restingPlace || Length(_finger->position - *_restingPlace) > slightest) player->AimAt(place);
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
  const Vec2 pull = PullTo(_finger->worldPosition().xy());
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
