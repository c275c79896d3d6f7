#include "library/presentation/BookPresentationManager.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenes/BackgroundLoadingPriorityScope.h"
#include "app-frame/windows/LoadingModalWindow.h"
#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "library/selection/BookLoaders.h"
#include "progress/LibraryVariables.h"

namespace Tandrel::Library {

using LibraryVariables::paragraphIndex, LibraryVariables::presentationType;
using BaseType = LibraryBook::PageEnumeration::BaseType;

static const AssetOf<LoadingModalWindowBuilder> loadingModalWindow("Loading a paragraph");

static Book& SelectedBook() { return *bookSelectionLoader->book(); }

static Task<> Forgiving(Task<> load) {
  try {
    co_await load;
  } catch (const std::exception& error) {
    Log::Warning(error.what());
  }
}

Task<> BookDynamicLoader::LoadNextParagraph(int paragraphIndex) {
  const BackgroundLoadingPriorityScope urgent(LoadingPriority::High);
  return Forgiving(SelectedBook().LoadParagraphAtIndexAsync(paragraphIndex));
}

void BookDynamicLoader::LoadSucceedingParagraphs(int paragraphIndex) {
  if (SelectedBook().IsLoaded(paragraphIndex + paragraphsToLoad)) return;
  const BackgroundLoadingPriorityScope leisurely(LoadingPriority::Low);
  Forgiving(SelectedBook().LoadSucceedingParagraphsAsync(paragraphIndex + 1, paragraphsToLoad));
}

void BookDynamicLoader::LoadPrecedingParagraphs(int paragraphIndex) {
  if (SelectedBook().IsLoaded(paragraphIndex - paragraphsToLoad)) return;
  const BackgroundLoadingPriorityScope leisurely(LoadingPriority::Low);
  Forgiving(SelectedBook().LoadPrecedingParagraphsAsync(paragraphIndex - 1, paragraphsToLoad));
}

Task<> BookPresentationManager::LoadAsync() {
  return bookSelectionLoader->LoadParagraphAtIndex(paragraphIndex->value(), progress);
}

void BookPresentationManager::StartBookPresentation() {
  if (!bookSelectionLoader->hasLoaded())
    return onBookLoadingFailed("Cannot begin book presentation without a loaded book!");
  _bookEnumerator.emplace(bookSelectionLoader->book(), presentationType->value());
  const int resumed = paragraphIndex->value();
  if (resumed >= 0 && SelectedBook().IsLoaded(resumed)) {
    _bookEnumerator->MoveTo(resumed);
  } else {
    _bookEnumerator->MoveNext();
  }
  LoadPage();
  BookDynamicLoader::LoadNextParagraph(std::max(0, _bookEnumerator->paragraphIndex()) + 1);
  Listen(enumerationController->onMoveToNextPage, &BookPresentationManager::NextPage);
  Listen(enumerationController->onMoveToPreviousPage, &BookPresentationManager::PreviousPage);
  onBookStarted();
}

void BookPresentationManager::Turn(Direction direction) {
  LibraryBook::BookEnumerator& pages = *_bookEnumerator;
  if (_isWaiting) return;
  if (pages.MissingParagraph(direction)) {
    StartRoutine(LoadAndTurn(direction));
  } else if (direction == Direction::Backwards) {
    if (pages.MovePrevious()) LoadPage();
    if (pages.IsStartOfParagraph()) BookDynamicLoader::LoadPrecedingParagraphs(pages.paragraphIndex());
  } else if (pages.MoveNext()) {
    LoadPage();
    if (pages.IsEndOfParagraph()) BookDynamicLoader::LoadSucceedingParagraphs(pages.paragraphIndex());
  } else {
    onBookFinished();
    paragraphIndex->value(-1);
  }
}

Routine BookPresentationManager::LoadAndTurn(Direction direction) {
  _isWaiting = true;
  loadingModalWindow->Show();
  while (const std::optional<int> missing = _bookEnumerator->MissingParagraph(direction)) {
    co_await BookDynamicLoader::LoadNextParagraph(*missing);
    if (!SelectedBook().IsLoaded(*missing)) _bookEnumerator->GiveUp(*missing);
  }
  loadingModalWindow->Hide();
  _isWaiting = false;
  Turn(direction);
}

/// If the reading time runs out during a wait, the loading window would otherwise stay over the library.
void BookPresentationManager::OnDisabled() {
  if (std::exchange(_isWaiting, false)) loadingModalWindow->Hide();
}

void BookPresentationManager::LoadPage() {
  paragraphIndex->value(_bookEnumerator->paragraphIndex());
  if (const Ref<PresentationPage> last = std::exchange(_currentPage, nullptr)) {
    enumerationController->Unsubscribe(*last);
    fontSizeController->Unsubscribe();
    scrollController->Unsubscribe();
    last->object().Destroy();
    AudioChannel::SkipAllTrackedVOXAudioEvent();
  }

  const LibraryBook::PageRef page = _bookEnumerator->Current();
  const auto found = presentationPageTemplateDictionary.find(page->baseType);
  if (found == presentationPageTemplateDictionary.end()) return;
  _currentPage = Copy<PresentationPage>(found->second, pageContainer,
                                        [&](PresentationPage& copy) { copy.SetContent(page); });
  fontSizeController->Subscribe(*_currentPage);
  scrollController->Subscribe(*_currentPage);
  enumerationController->SetInteractableMoveToPreviousPageButton(_bookEnumerator->HasPrevious());
  enumerationController->MakeUninteractableMoveToNextPageButton();
  enumerationController->Subscribe(*_currentPage);

  onPage(*_bookEnumerator);
  if (page->baseType == BaseType::NormalPhraseOrParagraph || page->baseType == BaseType::NormalPhrase)
    onParagraphOrPhrasePage();
}

}  // namespace Tandrel::Library
