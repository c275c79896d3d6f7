#include "library/storytime/presentation/PresentationPage.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/ui/Image.h"

namespace Tandrel::StoryTimeZone {

template <class Page>
static std::shared_ptr<const Page> Expect(const PageRef& page) {
  if (auto expected = std::dynamic_pointer_cast<const Page>(page)) return expected;
  throw ArgumentError("Invalid page eneumeration type.");
}

void MediaPresentationPage::SetContent(PageRef page) { _page = Expect<MediaPageEnumeration>(page); }

void MediaPresentationPage::OnFirstFrame() {
  imageTarget->picture(_page->image);
  if (_page->audios.empty()) {
    After(1, [this] { TriggerMoveToNextPage(); });
  } else {
    After(completionDelaySeconds, [this] {
      AudioChannel::PlayInARow(audioEvent, _page->audios,
                               {this, &MediaPresentationPage::TriggerMoveToNextPage});
    });
  }
}

void InteractiveAssessmentPresentationPage::SetContent(PageRef page) {
  _page = Expect<AssessmentPageEnumeration>(page);
}

void InteractiveAssessmentPresentationPage::OnFirstFrame() {
  question->onAnswered += {this, &InteractiveAssessmentPresentationPage::TriggerMoveToNextPage};
  question->Ask(_page->assessment, _page->image, audioEvent);
}

}  // namespace Tandrel::StoryTimeZone
