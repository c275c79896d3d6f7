#include "library/selection/BookLoaders.h"

#include "app-frame/localisation/LocalizationSettings.h"
#include "engine/core/Random.h"
#include "engine/data/Format.h"
#include "foundation/collections/ListExtensions.h"
#include "library/selection/LearnerProgressNumberForLibrary.h"
#include "progress/LearnerCurriculum.h"
#include "progress/LibrarySessionData.h"
#include "progress/LibraryVariables.h"

namespace Tandrel::Library {

using namespace LibraryVariables;

static const AssetOf<BucketWithJsonKey> productionBucket("Library bucket", [](BucketWithJsonKey& bucket) {
  Books::SetUp(bucket, "library-bucket", "library");
});

const AssetOf<BucketRerouter> libraryBucketSigner("Library buckets", [](BucketRerouter& buckets) {
  buckets.productionSigner = productionBucket;
});

std::string BookAvailabilityLoader::GetBookAvailabilityFileName() {
  return Format("book-availability_{0}_{1}.json", learnerCurriculum->GetCurriculumIdentifier(),
                LocalizationSettings::nonLocalizedFallbackDialect().completeTag());
}

Task<> BookAvailabilityLoader::LoadAsync() {
  _bookAvailability = LibraryBook::BookAvailability(co_await Books::Download(
      libraryBucketSigner->GetValue(), GetBookAvailabilityFileName(), "book availability"));
  areThereAvailableBooks->value(!GetAvailableBooks().empty());
  if (shouldOverrideBookSelection->value()) areThereAvailableBooks->value(true);
}

Task<std::vector<std::string>> BookAvailabilityLoader::GetAllBooksInBucket() {
  return libraryBucketSigner->GetValue()->ListObjectNamesWithExtension(".xml");
}

std::vector<std::string> BookAvailabilityLoader::GetAvailableBooks() const {
  return loaded().GetAvailableBookKeysForWeek(progressNumberForLibrary->GetProgressNumber());
}

bool BookAvailabilityLoader::IsWithinLessons(const std::string& key) const {
  return Contains(loaded().GetAvailableBookKeysForWeek(progressNumberForLibrary->learnerNumber()), key);
}

const LibraryBook::BookAvailability& BookAvailabilityLoader::loaded() const {
  if (!_bookAvailability) throw InvalidOperationError("BookAvailabilityLoader not loaded yet!");
  return *_bookAvailability;
}

Task<> BookSelectionProcessor::LoadAsync() {
  const LibraryProgress::Session& session = librarySessionData->loadedSession();
  if (shouldOverrideBookSelection->value()) {
    co_await OverrideSelection();
  } else if (hasBookOnHold()) {
    bookSelection->SetValue(session.currentBookProgress->bookId);
    paragraphIndex->SetValue(session.currentBookProgress->paragraphIndex);
    presentationType->SetValue(session.currentBookProgress->presentation);
  } else if (const auto unread = GetUnreadBooks(); !unread.empty()) {
    StartWithNewBook(unread.back());
  } else {
    StartWithNewBook(session.GetNextAvailableRepeatReadingBookId(GetCandidates()));
  }
}

bool BookSelectionProcessor::hasBookOnHold() const {
  const auto& held = librarySessionData->loadedSession().currentBookProgress;
  return held && !lostBooks.contains(held->bookId);
}

std::vector<std::string> BookSelectionProcessor::GetCandidates() const {
  std::vector<std::string> candidates;
  for (const std::string& key : bookAvailabilityLoader->GetAvailableBooks()) {
    if (!lostBooks.contains(key) && !Contains(candidates, key)) candidates.push_back(key);
  }
  return candidates;
}

std::vector<std::string> BookSelectionProcessor::GetUnreadBooks() const {
  std::vector<std::string> unread = GetCandidates();
  const auto& finished = librarySessionData->loadedSession().bookSession;
  std::erase_if(unread, [&](const std::string& key) { return finished.Has(key); });
  return unread;
}

Task<> BookSelectionProcessor::OverrideSelection() {
  if (bookSelection->value().empty()) {
    const std::vector<std::string> all = co_await BookAvailabilityLoader::GetAllBooksInBucket();
    bookSelection->value(ItemAt(all, Random::Range(0, int(all.size()))));
  }
  paragraphIndex->SetValue(-1);
}

/// A book that only a teacher's library control has opened is too hard to read alone, so it is a HybridBook.
void BookSelectionProcessor::StartWithNewBook(const std::string& key) {
  bookSelection->SetValue(key);
  paragraphIndex->SetValue(-1);
  presentationType->SetValue(bookAvailabilityLoader->IsWithinLessons(key)
                                 ? progressNumberForLibrary->FittingPresentation()
                                 : PresentationType::HybridBook);
}

Task<std::shared_ptr<Book>> BookSelectionLoader::Fetch(std::string key) {
  const std::string text = co_await Books::Download(libraryBucketSigner->GetValue(), key, "book file");
  const auto book = std::make_shared<Book>(LibraryBook::Document::BookDocumentSaveLoadUtility::Load(text));
  co_await book->LoadTitleAsync();
  co_return book;
}

Task<> BookSelectionLoader::LoadAsync() {
  const std::string key = bookSelection->value();
  if (IsBlank(key)) throw InvalidOperationError("Attempted to load a book using an empty book selection.");
  if (key == _currentLoadedSelection) {
    _book->ForgetWhatIsIncomplete();
    co_return co_await _book->LoadTitleAsync();
  }
  const auto fetched = co_await Fetch(key);
  if (key != bookSelection->value() || key == _currentLoadedSelection)
    co_return;  // a later load has overtaken this one
  _book = fetched;
  _currentLoadedSelection = key;
}

Task<> BookSelectionLoader::LoadReadableAsync() {
  co_await LoadAsync();
  const std::shared_ptr<Book> book = _book;
  for (int index = 0; book && index < book->paragraphCount(); ++index) {
    try {
      co_return co_await book->LoadParagraphAtIndexAsync(index);
    } catch (const Error&) {
      if (index + 1 == book->paragraphCount()) throw;
    }
  }
}

Task<> BookSelectionLoader::LoadFullContentAsync(Book::Progress onProgress) {
  co_await LoadAsync();
  if (_book) co_await _book->LoadAllAsync(onProgress);
}

Task<> BookSelectionLoader::LoadParagraphAtIndex(int index, Book::Progress onProgress) {
  co_await LoadAsync();
  if (_book) co_await _book->LoadParagraphAtIndexAsync(index, onProgress);
}

void BookSelectionLoader::Reset() {
  _book = nullptr;
  _currentLoadedSelection.clear();
}

}  // namespace Tandrel::Library
