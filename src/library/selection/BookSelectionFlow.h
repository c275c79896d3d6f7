#pragma once

#include "app-frame/flow/Link.h"

namespace Tandrel::Library {

/// The states of one visit to the library, in their order.
class BookSelectionFlow : public Component {
 public:
  BookSelectionFlow();

  bool isBookFinished = false;  ///< False when the book was closed early or the time ran out.

  Ref<Link> initialize, fetchLMSData, preload, postLoad;
  Ref<Link> cooldownScreen, unavailableScreen;
  Ref<Link> selectionLoading, selectionScreen, timerSelectionScreen;
  Ref<Link> bookStart, bookEnd, timeoutUnfinishedScreen;
  Ref<Link> postPresentationScreen, feedbackScreen, exit, outside;
  Ref<Link> lostScreen;  ///< The visit ends here when no book can be loaded.
};

}  // namespace Tandrel::Library
