#pragma once

#include "app-frame/audio/AudioEvent.h"
#include "library/common/PictureQuestion.h"
#include "library/storytime/presentation/BookEnumerator.h"

namespace Tandrel::StoryTimeZone {

/// One page on the screen. It asks for the next page by itself, once its narration or question is over.
class PresentationPage : public Component {
 public:
  Ref<RuntimeVOXAudioEvent> audioEvent;
  Event<> onTriggerMoveToNextPage;

  /// Called before the page's first frame. Fails for a description of another kind than the page shows.
  virtual void SetContent(PageRef page) = 0;

 protected:
  void TriggerMoveToNextPage() { onTriggerMoveToNextPage(); }
};

/// Shows a picture, plays its narration and turns by itself.
class MediaPresentationPage : public PresentationPage {
 public:
  Ref<Engine::Image> imageTarget;
  FloatReference completionDelaySeconds = .5f;

  void SetContent(PageRef page) override;

 private:
  void OnFirstFrame() override;

  std::shared_ptr<const MediaPageEnumeration> _page;
};

/// Asks a question that the child answers by tapping a place in the picture, as often as it takes.
class InteractiveAssessmentPresentationPage : public PresentationPage {
 public:
  const Ref<PictureQuestion> question = Attach<PictureQuestion>();

  void SetContent(PageRef page) override;

 private:
  void OnFirstFrame() override;

  std::shared_ptr<const AssessmentPageEnumeration> _page;
};

}  // namespace Tandrel::StoryTimeZone
