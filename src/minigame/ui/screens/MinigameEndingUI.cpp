#include "minigame/ui/screens/MinigameEndingUI.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/scenery/PlayButton.h"
#include "engine/drawing/Particles.h"
#include "minigame/ui/SoundingOut.h"
#include "minigame/ui/screens/ReadingStyle.h"

namespace Tandrel {

static constexpr size_t mostCards = 5;
static constexpr Vec2 endingCard{320, 340};
static const AssetOf<RuntimeVOXAudioEvent> cardVoice("Minigame ending voice");

/// The things of a row hang like bunting, lowest in the middle, and come down one after another.
static Ref<Component> LetDownInRow(Hush& hush, int index, int count, Vec2 size) {
  const float fromMiddle = index - .5f * (count - 1);
  return hush.LetDown({356 * fromMiddle, 230 + 16 * fromMiddle * fromMiddle}, size, 0, .15f * (index + 1));
}

/// At which the longest of the texts fits its card, since all are written in one size.
static float LetterSizeFor(const GameElementSet& elements) {
  float size = 210;
  for (const GameElementRef& element : elements) {
    const float own = element->image ? 84 : element->gPCText.count() > 1 ? 110 : size;
    const float fitting = ReadingStyleToFit(element->gPCText.text(), own, endingCard.x - 80).size;
    if (element->phonemeKey == PhonemeKey::NONE) size = std::min(size, fitting);
  }
  return size;
}

void MinigameEndingUI::OnEnableModule() {
  Listen(flow->scoreScreen->onVisit, [this] {
    if (!_info->hasScoring) Show();
  });
  Listen(flow->scoreScreen->onLeave, &MinigameUI::Hide);
}

void MinigameEndingUI::Collect(const GameElementSet& elements) {
  for (const GameElementRef& element : elements) {
    if (!element || element->gPCText.isEmpty()) continue;
    std::erase_if(_found, [&](const GameElementRef& known) { return known->gPCText == element->gPCText; });
    _found.push_back(element);
    if (_found.size() > mostCards) _found.erase(_found.begin());
  }
}

void MinigameEndingUI::Build(Hush& hush) {
  const auto puffin = hush.LetDownPuffin({0, -450}, 470);
  std::vector<Ref<Button>> cards;
  for (int index = 0; index < int(_found.size()); ++index) cards.push_back(LetDownCard(hush, index));
  for (int index = 0; _found.empty() && index < 3; ++index) {
    LetDownInRow(hush, index, 3, {280, 240})->At(Centre, {0, 10}).Add<Image>("star", 300);
  }

  const auto confetti = hush.At(Centre, {0, -60}).Add<Particles>(ParticleStyles::confetti);
  confetti->startDelay = .6f;
  confetti->Play();
  LeadOn(hush.At(Centre, {700, -330}).Add<PlayButton>(270), flow->scoreScreen);
  AudioChannel::Play(FindEffect("win"));
  Speak(Celebrate(puffin, cards));
}

Ref<Button> MinigameEndingUI::LetDownCard(Hush& hush, int index) {
  const GameElementRef element = _found[index];
  const auto card = LetDownInRow(hush, index, int(_found.size()), endingCard)->Fill().Add<Panel>(Theme::page);
  card->surface.border = Theme::bright[index];
  card->surface.borderWidth = 12;

  TextStyle writing = Theme::reading;
  writing.size = LetterSizeFor(_found);
  // a sound is shown by its character, without a spelling
  const bool isSound = element->phonemeKey != PhonemeKey::NONE;
  if (element->image) {
    const float size = isSound ? 250 : 180;
    const auto picture = card->At(Centre, {0, isSound ? 8.f : 54.f}).Size(size, size).Add<Image>();
    picture->picture(element->image);
    picture->color = element->imageColor;
    if (!isSound) card->At(Centre, {0, -88}).Add<Label>(element->gPCText.text(), writing);
  } else {
    card->At(Centre, {0, 4}).Add<Label>(element->gPCText.text(), writing);
  }
  const auto button = card->Attach<Button>();
  button->onClicked += {this, [=, this] { Speak(NameCard(card, element)); }};
  return button;
}

Routine MinigameEndingUI::Celebrate(Ref<Puffin> puffin, std::vector<Ref<Button>> cards) {
  co_await Seconds(.6f);
  puffin->Cheer();
  co_await Say(FindVoice(cards.empty() ? "screens.wellplayed.1" : "screens.found.1"));
  for (size_t index = 0; index < cards.size(); ++index) co_await NameCard(cards[index], _found[index]);
  puffin->Cheer();
}

/// In a narrated game the recording of a letter or sound is the question that has asked for it.
static Ref<AudioClip> NameOf(const GameElement& element, MinigameType type) {
  const PhonemeSequence sounds = element.sounds();
  const bool isNarrated = type == MinigameType::NarrativeMinigame;
  return isNarrated && sounds.size() == 1 ? SoundOf(sounds.front()) : element.audio;
}

Routine MinigameEndingUI::NameCard(Ref<Component> card, GameElementRef element) {
  StepForward(card);
  if (const Ref<AudioClip> name = NameOf(*element, _info->type)) {
    cardVoice->SetAudioClip(name);
    co_await Say(cardVoice);
  }
  co_await Seconds(.35f);
}

}  // namespace Tandrel
