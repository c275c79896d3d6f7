#include "minigame/ui/screens/ScreensAfterGame.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/PlayButton.h"
#include "engine/drawing/Particles.h"

namespace Tandrel {

namespace {

/// An answer as a mood of the puffin, with a sign beside it.
struct Mood {
  const char *animation, *sign;
  Color sky;
};

Ref<Button> LetDownMood(Hush& hush, const Mood& mood, int place, int count) {
  const float step = count > 2 ? 570 : 660, size = count > 2 ? 500 : 540;
  const auto window =
      hush.LetDownWindow({step * (place - .5f * (count - 1)), 0}, size, mood.sky, .12f * place);
  window->At(Centre, {0, size * -.3f})
      .Add<SkeletonAnimation>("puffin", size * 1.05f)
      ->SetAnimation(mood.animation, true);
  window->At(Centre, Vec2{.23f, .18f} * size)
      .Add<Image>(mood.sign, size * .2f)
      ->Attach<Moving>(Moving::Way{.move = {3, 9}, .turn = 5, .seconds = 1.2f + .3f * place});
  return window->Get<Button>();
}

}  // namespace

void MinigameScoreUI::OnEnableModule() {
  Listen(flow->scoreScreen->onVisit, [this] {
    if (_info->hasScoring) Show();
  });
  Listen(flow->scoreScreen->onLeave, &MinigameUI::Hide);
}

void MinigameScoreUI::Build(Hush& hush) {
  constexpr float plateWidth = 280;
  hush.At(Centre, {0, 190}).Add<Image>("glow", 1500, Theme::lamplight)->isLight = true;
  const auto chest = hush.LetDown({0, -70}, {858, 422}, 704, 0, false);
  chest->At(Bottom).Add<Image>("score-chest", 700);
  const std::string score = std::to_string(_scorer->totalScore());
  const auto number = chest->At(Centre).Add<Label>(score, Theme::display);
  number->object().localScale(std::min(1.2f, plateWidth / number->SizeOf(score).x));

  const auto confetti = hush.At(Centre, {0, 200}).Add<Particles>(ParticleStyles::confetti);
  confetti->startDelay = .5f;
  confetti->Play();
  LeadOn(hush.At(Centre, {700, -330}).Add<PlayButton>(270), flow->scoreScreen);
  AudioChannel::Play(FindEffect("win"));
  Speak(Praise());
}

Routine MinigameScoreUI::Praise() {
  co_await Seconds(.6f);  // the fanfare comes first
  co_await Say(FindVoice(_scorer->totalScore() > 0 ? "screens.score.1" : "screens.wellplayed.1"));
}

void MinigameFeedbackUI::Build(Hush& hush) {
  const auto offer = [&](int index, const Mood& mood, const char* voice) {
    const auto answer = LetDownMood(hush, mood, index, 3);
    LeadOn(answer, flow->feedbackScreen, [=, this] { _feedback->feedbackIndex(index); });
    return Choice{answer, voice};
  };
  Speak(
      Ask("screens.feedback.1",
          {offer(MinigameFeedback::TooEasy, {"yawn", "zzz", 0x8FC4E8_rgb}, "screens.tooeasy.1"),
           offer(MinigameFeedback::AboutRight, {"beam", "star", 0xFFD57A_rgb}, "screens.aboutright.1"),
           offer(MinigameFeedback::TooHard, {"reel", "sweat-droplets", 0xF2A08C_rgb}, "screens.toohard.1")}));
}

void MinigameRatingUI::Build(Hush& hush) {
  const auto like = LetDownMood(hush, {"adore", "two-hearts", 0xFFD0C4_rgb}, 0, 2);
  const auto dislike = LetDownMood(hush, {"refuse", "broken-heart", 0xA9C4DA_rgb}, 1, 2);
  LeadOn(like, flow->ratingScreen, [this] { Rate(MinigameRating::Like); });
  LeadOn(dislike, flow->ratingScreen, [this] { Rate(MinigameRating::Dislike); });
  Speak(Ask("screens.rating.1", {{like, "screens.like.1"}, {dislike, "screens.dislike.1"}}));
}

void MinigameRatingUI::Rate(int index) {
  if (_rating) _rating->ratingIndex(index);
}

}  // namespace Tandrel
