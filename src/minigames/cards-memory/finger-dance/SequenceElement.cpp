#include "minigames/cards-memory/finger-dance/SequenceElement.h"

#include "engine/core/App.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/ui/Theme.h"
#include "foundation/movement/Sway.h"

namespace Tandrel::FingerDance {

constexpr Color colors[SequenceElement::colorCount] = {0xF4694A_rgb, 0xFFC23C_rgb, 0x58BF6C_rgb,
                                                       0x35B3C4_rgb, 0xA383F0_rgb, 0xF583B5_rgb};
constexpr const char* notes[SequenceElement::colorCount] = {"note-c",      "note-e",      "note-g",
                                                            "note-high-c", "note-high-d", "note-high-e"};
constexpr Vec2 belly{0, -2.05f};  // the lantern's middle, below the point that it hangs from

SequenceElement::SequenceElement(int index) : _index(index), _phase(Random::Range(0.f, 6.f)) {
  object().bounds = Rect::Around(belly, {3.4f, 3.6f});
  const auto add = [&](const char* picture, float size) {
    return At(Vec3(belly)).Add<Sprite>(picture, size);
  };
  _halo = add("glow", 10.5f);
  _halo->order = -1;  // behind the neighbouring lanterns
  _paper = add("lantern-paper", 3);
  _flame = add("glow", 3.8f);
  _core = add("glow", 3.4f);
  for (const Ref<Sprite>& light : {_halo, _flame, _core}) light->isLight = true;
  At({0, -2.24f}).Add<Sprite>("lantern-frame", 4.4f);
  _star = add("lantern-star", 1.5f);
  _image = At(Vec3(belly)).Add<Sprite>(PictureRef(), 2.15f);
  _letterText = At(Vec3(belly)).Add<Label>("", TextStyle{.size = 200, .bold = true, .color = white});
  ShowOnly(_star);
}

Ref<AudioClip> SequenceElement::note() const { return FindClip(notes[_index]); }

void SequenceElement::SetGameElement(const GameElement& element) {
  _audioClip = element.audio ? element.audio : note();
  if (element.image) {
    _image->picture(element.image);
    _imageColor = element.imageColor;
    ShowOnly(_image);
  } else {
    _letterText->text(element.gPCText.text());
    ShowOnly(_letterText);
  }
}

void SequenceElement::SetAbstract() {
  _audioClip = note();
  ShowOnly(_star);
}

void SequenceElement::ShowOnly(const Ref<Visual>& sign) {
  for (const Ref<Visual>& each : {Ref<Visual>(_star), Ref<Visual>(_image), Ref<Visual>(_letterText)}) {
    each->SetActive(each == sign);
  }
}

float SequenceElement::glowDuration() const { return std::max(.6f, _audioClip ? _audioClip->length() : 0); }

void SequenceElement::OnPointerDown(Pointer&) {
  if (_isInteractable) onClicked(_index);
}

void SequenceElement::Play(bool isCorrectAnswer) {
  Stop();
  if (isCorrectAnswer) {
    _light = 1;
    _glowing =
        Animate({.seconds = glowDuration(), .ease = EaseType::EaseInCubic, .step = [this](float share) {
                   _light = 1 - share;
                 }});
  } else {
    Animate({.seconds = .6f,
             .ease = EaseType::EaseShake,
             .step = [this](float share) { _wobble = share; },
             .isPrompt = true});
  }
}

void SequenceElement::Stop() {
  App::Current().tweens.Cancel(_glowing);
  _light = 0;
}

bool SequenceElement::isGlowing() const { return App::Current().tweens.isRunning(_glowing); }

void SequenceElement::OnFrame() {
  _wakefulness = std::clamp(_wakefulness + (_isInteractable ? 3 : -3) * Time::delta(), 0.f, 1.f);
  const float sway = Sway(1.6f, _phase);
  object().localAngles({0, 0, sway * (1.5f + 2 * _light) + 14 * _wobble});
  object().localScale(1 + .13f * _light);

  const Color color = colors[_index];
  const Color dim = color * Color{.7f, .58f, .68f, 1}, soft = Blend(color, white, .16f),
              bright = Blend(color, 0xFFDF7A_rgb, .34f);
  _paper->color = Blend(Blend(dim, soft, _wakefulness), bright, _light);
  const float lit = std::min(1.f, _wakefulness + _light * 3);
  _image->color = _imageColor * Blend(0xB8A8C0_rgb, white, lit);
  _letterText->color = Blend(Theme::paper, Theme::ink, lit);
  _star->color = Blend(Blend(color, Theme::paper, .35f), white, lit);
  _flame->color = (0xFFF6C8_rgb).Alpha(std::min(1.f, .3f * _wakefulness + .6f * _light));
  _core->color = (0xFFFDEB_rgb).Alpha(.3f * _light);
  _halo->color =
      Blend(color, 0xFFC65A_rgb, .4f + .5f * _light).Alpha(std::min(1.f, .16f * _wakefulness + .5f * _light));
}

}  // namespace Tandrel::FingerDance
