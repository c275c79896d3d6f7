#pragma once

#include "foundation/ILoadable.h"
#include "library/database/BookEnumerator.h"
#include "library/presentation/PresentationPage.h"
#include "library/presentation/ReadingControls.h"

namespace Tandrel::Library {

/// The template of each kind of page.
using PresentationPageTemplateDirectory =
    std::map<LibraryBook::PageEnumeration::BaseType, Ref<PresentationPage>>;

/// Loads the selected book's paragraphs around the reader, so that turning a page needn't wait. Its tasks
/// never fail: a paragraph that can't be loaded stays missing.
struct BookDynamicLoader {
  static constexpr int paragraphsToLoad = 2;

  static Task<> LoadNextParagraph(int paragraphIndex);
  // These skip the paragraph next to the index, which an earlier load has already fetched.
  static void LoadSucceedingParagraphs(int paragraphIndex);
  static void LoadPrecedingParagraphs(int paragraphIndex);
};

/// Shows the selected book page by page, from the paragraph at which it was put down. It goes on without a
/// paragraph that can't be loaded.
class BookPresentationManager : public Component, public ILoadable {
 public:
  Ref<SceneObject> pageContainer;
  PresentationPageTemplateDirectory presentationPageTemplateDictionary;
  const Ref<EnumerationController> enumerationController = Attach<EnumerationController>();
  const Ref<FontSizeController> fontSizeController = Attach<FontSizeController>();
  const Ref<ScrollController> scrollController = Attach<ScrollController>();

  Event<> onBookStarted, onBookFinished;
  Event<std::string> onBookLoadingFailed;
  Event<const LibraryBook::BookEnumerator&> onPage;
  Event<> onParagraphOrPhrasePage;

  /// Loads the selected book and the paragraph at which reading begins.
  Task<> LoadAsync() override;
  std::string description() const override { return "Loading book content..."; }

  void StartBookPresentation();
  void NextPage() { Turn(Direction::Forwards); }
  void PreviousPage() { Turn(Direction::Backwards); }
  const Ref<PresentationPage>& currentPage() const { return _currentPage; }

 private:
  using Direction = LibraryBook::BookEnumerator::Direction;

  void OnDisabled() override;
  void Turn(Direction direction);
  Routine LoadAndTurn(Direction direction);
  void LoadPage();

  std::optional<LibraryBook::BookEnumerator> _bookEnumerator;
  Ref<PresentationPage> _currentPage;
  bool _isWaiting = false;
};

}  // namespace Tandrel::Library
