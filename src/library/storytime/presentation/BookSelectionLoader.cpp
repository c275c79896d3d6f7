#include "library/storytime/presentation/BookSelectionLoader.h"

#include "engine/data/Text.h"

namespace Tandrel::StoryTimeZone {

Task<std::shared_ptr<Book>> BookSelectionLoader::Fetch(Ref<BucketWithJsonKey> bucket, std::string name) {
  const std::string text = co_await Books::Download(bucket, name, "book file");
  const auto book = std::make_shared<Book>(Document::BookDocumentSaveLoadUtility::Load(text));
  co_await book->LoadTitleAsync();
  co_return book;
}

Task<> BookSelectionLoader::LoadAsync() {
  const std::string selection = bookSelection;
  if (IsBlank(selection)) {
    throw InvalidOperationError("Attempted to load a book using an empty book selection.");
  }
  if (selection == _currentLoadedSelection) co_return;
  const auto book = co_await Fetch(bucketRerouter ? bucketRerouter->GetValue() : nullptr, selection);
  // During the fetch the child may have chosen another book, or a second load of this one may have finished.
  if (selection != bookSelection.value() || selection == _currentLoadedSelection) co_return;
  _book = book;
  _currentLoadedSelection = selection;
}

Task<> BookSelectionLoader::LoadFullContentAsync() {
  co_await LoadAsync();
  if (_book) co_await _book->LoadAllAsync();
}

void BookSelectionLoader::Reset() {
  _book = nullptr;
  _currentLoadedSelection.clear();
}

}  // namespace Tandrel::StoryTimeZone
