#include "minigames/search-shooters/assessment/office/CounterUI.h"
#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenery/PressedBySlides.h"
#include "engine/core/Scene.h"

namespace Tandrel::ReadingAssessor {

void CounterUI::Present(bool value) {
  if (value == isShown()) return;
  if (value) return Show();
  Hide();
}

void CounterUI::OnEnableModule() {
  Listen(flow->onInterrupted, [this](bool isInterrupted) {
    if (isInterrupted) return HideImmediate();
    if (isShown()) ShowImmediate();
  });
  Listen(flow->onBoardingEnd->onVisit, [this] { Present(false); });
  Listen(flow->gameEnd->onVisit, [this] { Present(false); });
}

static const char* RubberStampPicture(bool isYes) { return isYes ? "stamp-yes" : "stamp-no"; }

RubberStamps::RubberStamps(Vec2 printsAt) : _printsAt(printsAt), _yes(AddStamp(true)), _no(AddStamp(false)) {}

Ref<Button> RubberStamps::AddStamp(bool isYes) {
  const char* picture = RubberStampPicture(isYes);
  const auto button = Named(picture).At(Centre, HomeOf(isYes)).Add<Image>(picture, 290)->Attach<Button>();
  button->Attach<PressedBySlides>();  // a stamp asks to be carried to the letter
  button->onClicked += {this, [=, this] {
                          Open(false);
                          Print(isYes);
                          onPressed(isYes);
                        }};
  return button;
}

void RubberStamps::Open(bool value) {
  _yes->interactable(value);
  _no->interactable(value);
  _look->alpha = value ? 1 : closedAlpha;
}

// A copy does the printing, since the answer may take the stamps' screen away at once.
void RubberStamps::Print(bool isYes) {
  Canvas& air = scene().root().GetBelow<PostOffice>()->air();
  const Vec2 from = HomeOf(isYes), to = _printsAt + Vec2{0, 110};
  const auto mark = air.At(Centre, _printsAt).Add<Image>(isYes ? "mark-yes" : "mark-no", 216);
  const auto copy = air.At(Centre, from).Add<Image>(RubberStampPicture(isYes), 290);
  const auto original = button(isYes)->Get<Image>();
  mark->color.a = original->color.a = 0;
  copy->After(.3f, [] { AudioChannel::Play(FindEffect("post-stamp")); });
  copy->Animate({.seconds = 1.3f,
                 .step =
                     [=](float share) {
                       const float way = std::sin(Clamp01(2 * share) * pi);
                       copy->object().anchoredPosition(Blend(from, to, std::sqrt(std::max(0.f, way))));
                       copy->color.a = share < .5f;
                       original->color.a = share >= .5f;
                       mark->color.a = share < .25f ? 0 : Clamp01(6 * (1 - share));
                     },
                 .onComplete =
                     [=] {
                       mark->object().Destroy();
                       copy->object().Destroy();
                     }});
}

}  // namespace Tandrel::ReadingAssessor
