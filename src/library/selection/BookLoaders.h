#pragma once

#include <set>

#include "foundation/ILoadable.h"
#include "library/database/Book.h"
#include "library/database/BookAvailability.h"
#include "literacy/storage/Bucket.h"

namespace Tandrel::Library {

using LibraryBook::Book;

/// Where books come from: the content's folder "library", unless the settings name a bucket.
extern const AssetOf<BucketRerouter> libraryBucketSigner;

/// Fetches the list of which book opens when, for the learner's curriculum.
class BookAvailabilityLoader : public Asset, public ILoadable {
 public:
  /// Downloads the list on every call. After a failure the earlier list stays.
  Task<> LoadAsync() override;
  std::string description() const override { return "Loading book availability..."; }
  bool isLoaded() const { return _bookAvailability.has_value(); }

  /// For example "book-availability_1_en-GB.json".
  static std::string GetBookAvailabilityFileName();
  static Task<std::vector<std::string>> GetAllBooksInBucket();

  // These fail with an InvalidOperationError until the list has loaded.
  std::vector<std::string> GetAvailableBooks() const;
  /// Whether the learner's own lessons have opened the book, and not only a teacher's library control.
  bool IsWithinLessons(const std::string& key) const;
  /// How many books there are, open or not.
  size_t bookCount() const { return loaded().bookCount(); }
  std::string GetRawBookAvailability() const { return loaded().ToJSON(); }

 private:
  const LibraryBook::BookAvailability& loaded() const;

  std::optional<LibraryBook::BookAvailability> _bookAvailability;
};

/// Picks today's book: the one that was put down, else the latest that is unread, else the one most worth
/// reading again.
class BookSelectionProcessor : public Asset, public ILoadable {
 public:
  std::set<std::string> lostBooks;  ///< Books that failed to load on this visit and are passed over.

  /// Fails when there is nothing to pick.
  Task<> LoadAsync() override;
  std::string description() const override { return "Processing book selection..."; }

  bool hasBookOnHold() const;
  /// The available books that aren't in `lostBooks`, each once.
  std::vector<std::string> GetCandidates() const;
  std::vector<std::string> GetUnreadBooks() const;

 private:
  static Task<> OverrideSelection();
  static void StartWithNewBook(const std::string& key);
};

/// Fetches the selected book and holds it for the whole run, so that coming back to it needs no new load.
class BookSelectionLoader : public Asset, public ILoadable {
 public:
  const std::shared_ptr<Book>& book() const { return _book; }
  bool hasLoaded() const { return _book != nullptr; }

  /// Loads the selected book's document and title. If that book is held already, its missing pictures
  /// and recordings are fetched again.
  Task<> LoadAsync() override;
  std::string description() const override { return "Loading book selection..."; }
  /// Like `LoadAsync`, and also loads the first paragraph that can be loaded. Fails when all of them fail.
  Task<> LoadReadableAsync();
  Task<> LoadFullContentAsync(Book::Progress onProgress = {});
  Task<> LoadParagraphAtIndex(int index, Book::Progress onProgress = {});
  /// Lets the book go, so that the next load fetches it again.
  void Reset();

  /// Fetches any book of the bucket with its title loaded, without selecting it.
  static Task<std::shared_ptr<Book>> Fetch(std::string key);

 private:
  std::shared_ptr<Book> _book;
  std::string _currentLoadedSelection;
};

inline const AssetOf<BookAvailabilityLoader> bookAvailabilityLoader("Book Availability");
inline const AssetOf<BookSelectionProcessor> bookSelectionProcessor("Book Selection Processor");
inline const AssetOf<BookSelectionLoader> bookSelectionLoader("Book Selection Loader");

}  // namespace Tandrel::Library
