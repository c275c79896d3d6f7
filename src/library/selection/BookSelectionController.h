#pragma once

#include "engine/core/Task.h"
#include "library/selection/BookSelectionFlow.h"
#include "library/selection/LibraryTimer.h"

namespace Tandrel::Library {

/// Does the work at each node of the BookSelectionFlow: fetches the learner's data, finds a book that loads,
/// adds the scenes Reading and BookRating beside the library, and reports how the reading ended.
class BookSelectionController : public Component {
 public:
  const Ref<BookSelectionFlow> flow = Add<BookSelectionFlow>();
  const Ref<LibraryTimer> libraryTimer = Attach<LibraryTimer>();

  Event<> onBookPresentationLoaded;

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void Initialize();
  Routine FetchLMSData();
  Routine Preload();
  Routine SelectBook();
  Routine StartBook();
  void EndReading(bool isFinished);
  void OnBookEnd();
  void AskForStars();
  void OnFeedback();
  Routine Exit();

  bool _isReading = false;
};

}  // namespace Tandrel::Library
