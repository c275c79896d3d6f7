#include "minigames/runners-builders/letterquest/LetterQuestTarget.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenery/Moving.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"
#include "foundation/movement/Gestures.h"

namespace Tandrel::LetterQuest {

LetterQuestTarget::LetterQuestTarget() {
  Attach<SortingGroup>(Layer::Field, 6);
  Attach<BoxCollider>(Vec2{1.6f, 1.8f})->isTrigger = true;
  _head = Add("Head");
  _glow = _head->Add<Sprite>("glow", 5);
  _glow->color = 0xFFB81F_rgb;
  _glow->SetActive(false);
  _petals = _head->Add<Sprite>("petals", 2.3f);
  _petals->Attach<Moving>(Moving::Way{.turn = 5, .seconds = 3.4f});
  _head->Size(1.5f, 1.5f)
      .Add<Panel>(Surface{.top = white,
                          .bottom = 0xFFF3D6_rgb,
                          .radius = 99,
                          .shadow = Theme::shadow,
                          .shadowBlur = 14,
                          .shadowDrop = 5});
  _ink = _head->Add<Label>("", Theme::display);
}

// Light alone is hard to see against the jungle's sky, so the flower also beats.
void LetterQuestTarget::isGlowing(bool value) {
  _glow->SetActive(value);
  StopRoutine(_beat);
  if (value) _beat = StartRoutine(Beat());
}

Routine LetterQuestTarget::Beat() {
  for (;;) {
    Gestures::Swell(*_head, .7f, .2f);
    co_await Seconds(.9f);
  }
}

void LetterQuestTarget::Refresh() {
  constexpr float room = 1.26f, largestScale = .86f;
  if (!gameElement()) return;
  _ink->text(gpc().grapheme);
  _ink->object().localScale(std::min(largestScale, room / _ink->Measure(100).x));
}

void LetterQuestTarget::Bloom(Color petals) {
  _petals->color = petals;
  Gestures::PopUp(*_head, .45f, .3f);
}

void LetterQuestTarget::ShakeNo() {
  AudioChannel::Play(FindEffect("letterquest-boing"));
  Animate({.seconds = .7f, .step = [this](float share) {
             _head->localAngles({0, 0, 18 * std::sin(share * 5 * pi) * (1 - share)});
           }});
}

}  // namespace Tandrel::LetterQuest
