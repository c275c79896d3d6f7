#pragma once

#include "foundation/ILoadable.h"
#include "foundation/variables/GenericReference.h"
#include "library/storytime/book/Book.h"
#include "literacy/storage/Bucket.h"

namespace Tandrel::StoryTimeZone {

/// Fetches the selected book and holds it for the whole run, so that coming back to it needs no new load.
class BookSelectionLoader : public Asset, public ILoadable {
 public:
  Ref<BucketRerouter> bucketRerouter;
  /// The book's name in the bucket.
  StringReference bookSelection;

  const std::shared_ptr<Book>& book() const { return _book; }
  bool hasLoaded() const { return _book != nullptr; }

  /// Loads the selected book's document and title, but not its pages.
  Task<> LoadAsync() override;
  Task<> LoadFullContentAsync();
  std::string description() const override { return "Loading book selection..."; }
  /// Lets the book go, so that the next load fetches it again.
  void Reset();

  /// Fetches any book of the bucket with its title loaded, without selecting it.
  static Task<std::shared_ptr<Book>> Fetch(Ref<BucketWithJsonKey> bucket, std::string name);

 private:
  std::shared_ptr<Book> _book;
  std::string _currentLoadedSelection;
};

}  // namespace Tandrel::StoryTimeZone
