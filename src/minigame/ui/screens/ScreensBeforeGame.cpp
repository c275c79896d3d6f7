#include "minigame/ui/screens/ScreensBeforeGame.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/PlayButton.h"

namespace Tandrel {

namespace {

constexpr float windowSize = 500, windowStep = 570;

void AddBoat(RoundWindow& window, Vec2 place, float angle, const Moving::Way& way) {
  const auto boat = window.At(Centre, place).Add<Image>("boat", 230);
  boat->object().localAngles({0, 0, angle});
  boat->Attach<Moving>(way);
}

void AddSea(RoundWindow& window, const char* picture, Vec2 place, const Moving::Way& way) {
  window.At(Centre, place).Add<Image>(picture, windowSize)->Attach<Moving>(way);
}

Ref<RoundWindow> LetDownCalmSea(Hush& hush) {
  const auto window = hush.LetDownWindow({-windowStep, 0}, windowSize, 0xA9E1F5_rgb, 0);
  window->At(Centre, {110, 110}).Add<Image>("card-sun", 130);
  AddBoat(*window, {-20, -30}, 0, afloat);
  AddSea(*window, "sea-fun", {0, 0}, {.move = {40, 2}, .seconds = 2.4f});
  return window;
}

Ref<RoundWindow> LetDownBumpySea(Hush& hush) {
  const auto window = hush.LetDownWindow({0, 0}, windowSize, 0x9CC9DA_rgb, .12f);
  window->At(Centre, {-90, 140}).Add<Image>("cloud", 90);
  AddBoat(*window, {10, 14}, 17, {.move = {6, 26}, .turn = 12, .seconds = 1.1f});
  AddSea(*window, "sea-tricky", {30, 0}, {.move = {44, 8}, .seconds = 1.5f});
  return window;
}

Ref<RoundWindow> LetDownWildSea(Hush& hush) {
  const auto window = hush.LetDownWindow({windowStep, 0}, windowSize, 0x6A5AA8_rgb, .24f);
  window->At(Centre).Add<Image>("sky-crazy", windowSize);
  AddBoat(*window, {-26, 66}, -34, {.move = {14, 34}, .turn = 20, .seconds = .7f});
  AddSea(*window, "sea-crazy", {-20, -20}, {.move = {46, 14}, .seconds = .9f});
  return window;
}

void Lock(Component& window) {
  window.Attach<GreyscaleGroup>()->amount = .85f;
  window.Get<Button>()->interactable(false);
  window.object().parent()->At(Bottom, {0, -40}).Add<Image>("locked", 150);
}

}  // namespace

void MinigameComplexityUI::Build(Hush& hush) {
  std::vector<Choice> levels{{LetDownCalmSea(hush), "screens.fun.1"},
                             {LetDownBumpySea(hush), "screens.tricky.1"},
                             {LetDownWildSea(hush), "screens.crazy.1"}};
  const size_t open = _complexity->hasUnlockedCrazy() ? 3 : _complexity->hasUnlockedTricky() ? 2 : 1;
  for (size_t i = 0; i < levels.size(); ++i) {
    LeadOn(levels[i].shown->Get<Button>(), flow->complexityScreen, [=, this] { _complexity->index(i); });
    if (i >= open) Lock(*levels[i].shown);
  }
  levels.resize(open);
  OfferWayBack(hush);
  Speak(Welcome(levels));
}

Routine MinigameComplexityUI::Welcome(std::vector<Choice> levels) {
  canvasGroup()->interactable(false);
  co_await Say(FindVoice("screens.complexity.1"));
  canvasGroup()->interactable(true);
  co_await Name(levels);
  co_await RealSeconds(15);
  co_await Ask("screens.complexity.1", std::move(levels));
}

void MinigameHandednessUI::Build(Hush& hush) {
  hush.LetDownPuffin({0, -370}, 680)->SetAnimation("high-five", true);
  for (const bool isRight : {false, true}) {
    const float side = isRight ? 1 : -1;
    const auto hand = hush.Named(isRight ? "Right hand" : "Left hand")
                          .At(Centre, {side * 430, 20})
                          .Add<IconButton>("slap", Theme::action);
    hand->object().localScale(1.25f);
    hand->icon->object().localScale({side, 1, 1});
    LeadOn(hand, flow->handednessScreen, [=, this] { _handedness->isRightHanded(isRight); });
  }
  OfferWayBack(hush);
  Speak(Ask("screens.handedness.1", {}));
}

void MinigameTitleUI::Build(Hush& hush) {
  const auto board = hush.LetDown({0, 170}, {1096, 310}, 520, .2f, false);
  // taller than the holder: the rings for the ropes lie below the picture's upper edge
  board->At(Centre).Add<Image>("name-board", 390);
  board->At(Centre, {0, 4}).Size(800, 200).Add<Label>(_info->title, Theme::gameName);
  LeadOn(board->At(Centre, {0, -230}).Add<PlayButton>(270), flow->titleScreen);
  OfferWayBack(hush);
  AudioChannel::Play(FindEffect("slide"));
}

void MinigameOnBoardingEndUI::Build(Hush& hush) {
  const auto puffin = hush.LetDownPuffin({0, -150}, 540);
  LeadOn(hush.At(Centre, {0, -350}).Add<PlayButton>(270), flow->onBoardingEnd);
  AudioChannel::Play(FindEffect("star"));
  Speak(Say(FindVoice("screens.onboardingend.1"), puffin));
}

}  // namespace Tandrel
