#include "minigames/search-shooters/picker/SelectionDisplay.h"

#include "app-frame/scenery/PressedBySlides.h"
#include "engine/core/App.h"
#include "engine/drawing/DrawnArea.h"
#include "literacy/characters/SoundFriends.h"
#include "literacy/lumaglyph/LumaglyphLayoutContainer.h"
#include "minigame/ui/MinigameDelayedLumaglyphController.h"
#include "minigame/ui/screens/ReadingStyle.h"

namespace Tandrel::Picker {

static constexpr Vec2 roundBiscuit{430, 440}, longBiscuit{560, 410};
static constexpr float icing = 92;  // around a picture

PickerSelectionJuice::PickerSelectionJuice() : _myCanvasGroup(Attach<CanvasGroup>()) {
  const Vec2 size = rect().size;
  _cover = At(Centre).Add<Image>("cloche", size.y * 1.1f);
  _cover->object().localScale({size.x / size.y, 1, 1});
  _cover->takesTouch = false;
  _myCanvasGroup->alpha = 0;
}

void PickerSelectionJuice::Show(std::function<void()> onComplete) {
  Play({.seconds = .45f,
        .step =
            [this](float t) {
              _myCanvasGroup->alpha = Clamp01(6 * t);
              LiftCover(t * t);
            },
        .onComplete =
            [=, this] {
              _isShown = true;
              if (onComplete) onComplete();
            }});
}

// Hiding is shorter than the wait at a round's end, so the biscuit has gone before the next ones come.
void PickerSelectionJuice::Hide(std::function<void()> onComplete) {
  _isShown = false;
  Play({.seconds = .25f,
        .step =
            [this, alpha = _myCanvasGroup->alpha](float t) {
              _myCanvasGroup->alpha = alpha * Clamp01(4 - 4 * t);
              LiftCover(Clamp01(1 - 1.5f * t));
            },
        .onComplete = std::move(onComplete)});
}

void PickerSelectionJuice::HideImmediate() {
  _isShown = false;
  App::Current().tweens.Cancel(_movement);
  _myCanvasGroup->alpha = 0;
}

void PickerSelectionJuice::Play(Tween tween) {
  App::Current().tweens.Cancel(_movement);
  _movement = Animate(std::move(tween));
}

void PickerSelectionJuice::LiftCover(float share) {
  _cover->object().anchoredPosition({120 * share * share, 12 + 340 * share});
  _cover->object().localAngles({0, 0, -24 * share});
  _cover->color.a = Clamp01(4 - 4 * share);
}

SelectionDisplay::SelectionDisplay(const std::string& dough, Vec2 size) {
  rect().size = size;
  _glow = At(Centre).Add<Image>("halo", size.y * 1.5f);
  _glow->object().localScale({size.x / size.y, 1, 1});
  _glow->takesTouch = false;
  _glow->SetActive(false);
  biscuit = At(Centre).Add<Image>(dough, size.y);
  _juice = Attach<PickerSelectionJuice>();
  Attach<PressedBySlides>();  // the walrus waits for a biscuit
}

void SelectionDisplay::OnPointerClick(Pointer&) {
  if (!_juice->isShown()) return;
  if (IsInteractable(object())) return Click();
  onTappedWhileLocked();
}

void SelectionDisplay::OnClick() {
  if (_juice->isShown()) onSelectionDisplaySelected(gameElement, phonemeKey);
}

void SelectionDisplay::Clear() {
  gameElement = nullptr;
  phonemeKey = PhonemeKey::NONE;
  onSelectionDisplaySelected = {};
  onTappedWhileLocked = {};
}

void SelectionDisplay::Hop() {
  biscuit->Animate({.seconds = .9f, .step = [this](float t) {
                      biscuit->object().anchoredPosition({0, 110 * std::abs(std::sin(t * 2 * pi)) * (1 - t)});
                    }});
}

void SelectionDisplay::Wobble() {
  biscuit->Animate({.seconds = .5f, .step = [this](float t) {
                      biscuit->object().anchoredPosition({18 * std::sin(t * 6 * pi) * (1 - t), 0});
                    }});
}

void SelectionDisplay::Glow() {
  if (isGlowing()) return;
  _glow->SetActive(true);
  _glow->Animate({.seconds = 1.1f,
                  .step = [this](float t) { biscuit->object().localScale(1 + .07f * std::sin(t * pi)); },
                  .repeats = -1});
}

ImageSelectionDisplay::ImageSelectionDisplay() : SelectionDisplay("iced-biscuit", roundBiscuit) {
  _image = biscuit->Fill(icing).Add<Image>();
}

void ImageSelectionDisplay::SetContent(GameElementRef element, PhonemeKey) {
  gameElement = std::move(element);
  _image->picture(gameElement->image);
  _image->color = gameElement->imageColor;
  const Vec2 frame = roundBiscuit - Vec2{2, 2} * icing;
  _image->object().anchoredPosition(-(DrawnOffset(*gameElement->image) * frame));
}

WordSelectionDisplay::WordSelectionDisplay() : SelectionDisplay("long-biscuit", longBiscuit) {}

void WordSelectionDisplay::SetContent(GameElementRef element, PhonemeKey) {
  gameElement = std::move(element);
  if (_word) _word->object().Destroy();
  const GPCText& text = gameElement->gPCText;
  const auto word = biscuit->At(Centre, {0, 10})
                        .Add<LumaglyphLayoutContainer>(text, ReadingStyleToFit(text.text(), 140, 360));
  word->lumaglyph->Attach<MinigameDelayedLumaglyphController>();
  _word = word;
}

PhonemeSelectionDisplay::PhonemeSelectionDisplay() : SelectionDisplay("iced-biscuit", roundBiscuit) {
  _image = biscuit->Fill(100).Add<Image>();
}

void PhonemeSelectionDisplay::SetContent(GameElementRef, PhonemeKey key) {
  phonemeKey = key;
  _image->picture(soundFriends->Item(key).idlePose);
}

}  // namespace Tandrel::Picker
