#include "minigames/runners-builders/lumaglyph-builder/WordBoat.h"

#include "engine/ui/Panel.h"
#include "foundation/movement/Gestures.h"
#include "minigame/ui/actors/OnlyPuffin.h"

namespace Tandrel::LumaglyphBuilder {

static constexpr float mooredHeight = -.75f, outOfSight = 22, roomForWord = 9.6f;

TextStyle WordBoat::LetterStyle() {
  TextStyle style = Theme::reading;
  style.size = 195;
  style.spacing = .15f;
  return style;
}

Rect WordBoat::PlankOf(const LumaglyphGrapheme& letters) {
  const Rect place = letters.place();
  return {place.min - Vec2{.12f, .04f}, place.max + Vec2{.12f, .2f}};
}

WordBoat::WordBoat() {
  _hull = At({outOfSight, mooredHeight}).Add("Hull");
  puffin = _hull->At({-5.3f, 3.2f}).Add<Puffin>(4.2f);
  puffin->Get<SortingGroup>()->order = 1;
  Add<OnlyPuffin>(puffin);
  _hull->Add<Sprite>("word-boat", 6.2f)->order = 2;
  const auto flag = _hull->At({6.9f, 2.75f}).Add("Flag");
  flag->Size(.13f, 2.6f).Add<Panel>(Surface{.top = 0xE3AA6E_rgb, .bottom = 0xA9673A_rgb, .radius = 6});
  flag->At({.72f, .85f}).Add<Sprite>("letter-flag", .95f)->color = Theme::coral;
  _sparkle = Add<Particles>(ParticleStyles::sparkle);
  _confetti = At({0, 1}).Add<Particles>(ParticleStyles::confetti);
  _sparkle->order = _confetti->order = 50;
}

// A new label takes the place of the last one, which goes with the slots that it holds.
void WordBoat::SailIn(GPCText word) {
  if (_word) {
    _word->SetActive(false);
    _word->object().Destroy();
  }
  _word = _hull->At({.7f, .1f}).Add<Lumaglyph>(std::move(word), LetterStyle());
  _word->phonemeContainerScaleFactor = .45f;
  _word->phonemeContainerSpacingFactor = .52f;
  _word->order = 5;
  _word->Refresh();
  _word->object().localScale(std::min(1.f, roomForWord / _word->place().Width()));
  Sail(outOfSight, 0, EaseType::EaseOutCubic);
}

void WordBoat::SailOff() {
  puffin->Cheer();
  _confetti->Play();
  Sail(0, -outOfSight, EaseType::EaseInCubic);
}

void WordBoat::Sail(float from, float to, EaseType ease) {
  _hull->localPosition({from, mooredHeight});
  Animate({.seconds = secondsToSail,
           .ease = ease,
           .step = [=, this](float share) { _hull->localPosition({Blend(from, to, share), mooredHeight}); },
           .aspect = Aspect::Place});
}

void WordBoat::PointOut(int index) {
  const Ref<LumaglyphPhoneme> cue = _word->gpcs().at(index).phonemes.at(0);
  cue->Animate(
      {.seconds = .45f,
       .step = [=, seat = Vec3(cue->place().Centre())](
                   float share) { cue->object().localPosition(Gestures::Arc(seat, seat, .6f, share)); },
       .aspect = Aspect::Place});
}

void WordBoat::Sparkle(Vec3 position) {
  _sparkle->object().position(position);
  _sparkle->Play();
}

}  // namespace Tandrel::LumaglyphBuilder
