#include "literacy/lumaglyph/DelayedLumaglyph.h"

#include "app-frame/pointer/WordSelector.h"
#include "engine/core/App.h"
#include "literacy/lumaglyph/LumaglyphWordExtractor.h"

namespace Zelmor {

static Tweens& tweens() { return App::Current().tweens; }

Ref<Lumaglyph> DelayedLumaglyph::lumaglyph() const { return Get<Lumaglyph>(); }

void DelayedLumaglyph::OnFirstFrame() {
  if (isPlayOnStart) Play();
}

void DelayedLumaglyph::Play() {
  if (!isActiveAndEnabled()) return;
  tweens().Cancel(_fade);
  SetPhonemesAlpha(0);
  const auto step = [text = lumaglyph()](float alpha) { text->phonemeContainerAlpha(alpha); };
  _fade = Animate({.seconds = duration, .step = step, .delay = delay});
}

void DelayedLumaglyph::Stop() {
  if (enabled()) Show();
}

void DelayedLumaglyph::Show() {
  tweens().Cancel(_fade);
  if (const Ref<Lumaglyph> text = lumaglyph()) text->phonemeContainerAlpha(1);
}

void DelayedLumaglyph::Pause() { tweens().Pause(_fade); }
void DelayedLumaglyph::Resume() { tweens().Resume(_fade); }

void DelayedLumaglyph::SetPhonemesAlpha(float value) {
  if (enabled()) lumaglyph()->phonemeContainerAlpha(value);
}

DelayedLumaglyphParagraph::DelayedLumaglyphParagraph()
    : _lumaglyph(Get<Lumaglyph>()),
      _words(GetOrAttach<LumaglyphWordExtractor>()),
      _wordSelector(GetOrAttach<WordSelector>()) {
  _wordSelector->richText = _lumaglyph;
}

void DelayedLumaglyphParagraph::OnEnabled() {
  Listen(_wordSelector->onWordClicked, &DelayedLumaglyphParagraph::Play);
  Listen(_lumaglyph->onRefresh, &DelayedLumaglyphParagraph::FindWords);
  for (auto& [word, fade] : _fades) {
    // A word fades only once, so a fade that was cut off must end fully shown.
    if (!tweens().isRunning(fade.tween)) fade.alpha = 1;
  }
  FindWords();
}

void DelayedLumaglyphParagraph::FindWords() {
  _words->ExtractWords();
  ShowFades();
}

void DelayedLumaglyphParagraph::ShowFades() {
  for (const auto& [word, fade] : _fades) {
    if (fade.alpha && word < _words->lumaglyphWords.size())
      _words->lumaglyphWords[word].phonemeAlpha(*fade.alpha);
  }
}

void DelayedLumaglyphParagraph::Play(int index) {
  if (!isActiveAndEnabled() || size_t(index) >= _words->lumaglyphWords.size() || _fades.contains(index))
    return;
  const auto step = [self = Ref(*this), index](float alpha) {
    self->_fades[index].alpha = alpha;
    self->ShowFades();
  };
  _fades[index].tween = Animate({.seconds = duration, .step = step, .delay = delay});
}

void DelayedLumaglyphParagraph::Stop() {
  if (!enabled()) return;
  for (auto& [word, fade] : _fades) {
    tweens().Cancel(fade.tween);
    fade.alpha = 1;
  }
  _lumaglyph->phonemeContainerAlpha(1);
}

void DelayedLumaglyphParagraph::Pause() {
  for (const auto& [word, fade] : _fades) tweens().Pause(fade.tween);
}

void DelayedLumaglyphParagraph::Resume() {
  for (const auto& [word, fade] : _fades) tweens().Resume(fade.tween);
}

}  // namespace Zelmor
