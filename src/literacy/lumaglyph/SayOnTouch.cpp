#include "literacy/lumaglyph/SayOnTouch.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/drawing/View.h"
#include "engine/ui/ScrollView.h"
#include "literacy/characters/LumaglyphCharacterSet.h"

namespace Zelmor {

static constexpr float hopSeconds = .45f;
static const AssetOf<RuntimeVOXAudioEvent> voice("Sounding out");

static void Hop(Ref<LumaglyphPhoneme> cue) {
  const auto step = [cue](float share) {
    const Rect place = cue->place();
    cue->object().localPosition(place.Centre() + Vec2{0, place.Height() * .55f * std::sin(share * pi)});
  };
  cue->Animate({.seconds = hopSeconds, .step = step, .aspect = Aspect::Place});
}

void SayOnTouch::OnEnabled() {
  Listen(AudioChannel::onVOXStartPlay(), [this] { _isInterrupted = true; });
}

void SayOnTouch::OnPointerDown(Pointer& pointer) {
  if (!canScroll()) Say(pointer);
}

void SayOnTouch::OnPointerClick(Pointer& pointer) {
  if (canScroll()) Say(pointer);
}

bool SayOnTouch::canScroll() const {
  const Ref<ScrollView> view = GetAbove<ScrollView>();
  return view && view->canScroll();
}

void SayOnTouch::Say(const Pointer& pointer) {
  const std::optional<Vec2> point = View::Current().PointOn(object(), pointer.worldPosition().xy());
  const float reach = _words->lumaglyph->phonemeContainerSpacing();
  const auto isTouched = [&](const Ref<LumaglyphGPC>& gpc) {
    return point && gpc->place().Grown(reach).Contains(*point);
  };
  _words->ExtractWords();
  for (const LumaglyphWord& word : _words->lumaglyphWords) {
    if (std::ranges::none_of(word.gpcList, isTouched)) continue;
    StopRoutine(_sounding);
    _sounding = StartRoutine(SoundOut(word));
    return;
  }
}

Routine SayOnTouch::SoundOut(LumaglyphWord word) {
  const std::string text = _words->lumaglyph->rawText();
  std::vector<Ref<LumaglyphPhoneme>> cues;
  std::string written;
  for (const auto& gpc : word.gpcList) {
    cues.insert(cues.end(), gpc->phonemes.begin(), gpc->phonemes.end());
    written += gpc->gpc.grapheme;
  }
  for (const Ref<LumaglyphPhoneme>& cue : cues) {
    if (!cue || _words->lumaglyph->rawText() != text) co_return;
    if (!cue->isPhonemeKeyValid()) continue;
    const Ref<AudioClip> sound = _words->lumaglyph->characterSet->Item(cue->phonemeKey()).soundAudio;
    if (sound) AudioChannel::Play(voice, sound);
    Hop(cue);
    _isInterrupted = false;
    co_await Seconds(std::max(hopSeconds, sound ? sound->length() : 0));
    if (_isInterrupted) co_return;
  }
  onSoundedOut(written);
}

}  // namespace Zelmor
