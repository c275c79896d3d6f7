#include "library/storytime/presentation/PresentationPage.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/ui/Image.h"

namespace Tandrel::StoryTimeZone {

template <class Page>
static std::shared_ptr<const Page> Expect(const PageRef& page) {
  if (auto expected = std::dynamic_pointer_cast<const Page>(page)) return expected;
  throw ArgumentError("Invalid page eneumeration type.");
}

void PresentationPage::Speak(std::vector<Ref<AudioClip>> clips, const Event<>& onComplete) {
  AudioChannel::PlayInARow(audioEvent, std::move(clips), onComplete);
}

void MediaPresentationPage::SetContent(PageRef page) { _page = Expect<MediaPageEnumeration>(page); }

void MediaPresentationPage::OnFirstFrame() {
  imageTarget->picture(_page->image);
  if (_page->audios.empty()) {
    After(1, [this] { TriggerMoveToNextPage(); });
  } else {
    After(completionDelaySeconds,
          [this] { PlayAudio(&MediaPresentationPage::TriggerMoveToNextPage, _page->audios); });
  }
}

void InteractiveAssessmentPresentationPage::SetContent(PageRef page) {
  _page = Expect<AssessmentPageEnumeration>(page);
}

void InteractiveAssessmentPresentationPage::OnFirstFrame() {
  HideShapePointer();
  interactiveImage->SetSprite(_page->image);
  interactiveImage->enabled(false);
  PlayAudio(&InteractiveAssessmentPresentationPage::EnableInteractability, {_page->assessment.questionAudio});
}

void InteractiveAssessmentPresentationPage::EnableInteractability() {
  interactiveImage->enabled(true);
  interactiveImage->onClickIsInsideShape +=
      {this, &InteractiveAssessmentPresentationPage::OnClickIsInsideShape};
}

void InteractiveAssessmentPresentationPage::EnableInteractabilityAndHideShapePointer() {
  EnableInteractability();
  HideShapePointer();
}

void InteractiveAssessmentPresentationPage::DisableInteractability() {
  interactiveImage->enabled(false);
  interactiveImage->onClickIsInsideShape -=
      {this, &InteractiveAssessmentPresentationPage::OnClickIsInsideShape};
}

void InteractiveAssessmentPresentationPage::OnClickIsInsideShape(bool isInside) {
  DisableInteractability();
  if (isInside) {
    PlayAudio(&InteractiveAssessmentPresentationPage::TriggerMoveToNextPage,
              {_page->assessment.correctAudio});
  } else {
    PlayAudio(&InteractiveAssessmentPresentationPage::EnableInteractabilityAndHideShapePointer,
              {_page->assessment.incorrectAudio});
  }
}

void InteractiveAssessmentPresentationPage::ShowShapePointer() {
  pointer->SetActive(true);
  pointer->localPosition(interactiveImage->GetShapeCenter());
}

}  // namespace Tandrel::StoryTimeZone
