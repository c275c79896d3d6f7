#include "library/storytime/presentation/BookPresentationManager.h"

#include "engine/core/Template.h"

namespace Tandrel::StoryTimeZone {

void BookPresentationManager::StartPresentation() {
  _bookEnumerator = std::make_unique<BookEnumerator>(bookLoader->book());
  _bookEnumerator->sessionIndex = std::max(0, sessionIndex.value());
  if (paragraphIndex->value() < 0) return NextPage();
  _bookEnumerator->MoveTo(paragraphIndex->value());
  LoadPage();
}

void BookPresentationManager::NextPage() {
  if (_bookEnumerator->MoveNext()) return LoadPage();
  onFinished();
  paragraphIndex->value(-1);
}

void BookPresentationManager::LoadPage() {
  paragraphIndex->value(_bookEnumerator->paragraphIndex());
  const PageRef& page = _bookEnumerator->Current();
  const auto found = presentationPageTemplateDictionary.find(page->baseType());
  Ref<PresentationPage> next;
  if (found != presentationPageTemplateDictionary.end()) {
    next = Copy<PresentationPage>(found->second, pageContainer,
                                  [&](PresentationPage& copy) { copy.SetContent(page); });
    next->onTriggerMoveToNextPage += {this, &BookPresentationManager::NextPage};
  }
  if (_currentPage) _currentPage->object().Destroy();
  _currentPage = next;
}

}  // namespace Tandrel::StoryTimeZone
