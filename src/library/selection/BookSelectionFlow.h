#pragma once

#include "app-frame/flow/Link.h"

namespace Tandrel::Library {

/// The states of one visit to the library, in their order.
class BookSelectionFlow : public Component {
 public:
  BookSelectionFlow();

  bool isBookFinished = false;  ///< Else it was put down, or the time was up.

  Ref<Link> initialize, fetchLMSData, preload, postLoad;
  Ref<Link> cooldownScreen, unavailableScreen;
  Ref<Link> selectionLoading, selectionScreen, timerSelectionScreen;
  Ref<Link> bookStart, bookEnd, timeoutUnfinishedScreen;
  Ref<Link> postPresentationScreen, feedbackScreen, exit, outside;
  Ref<Link> lostScreen;  ///< In place of the rest, when no book can be had.
};

}  // namespace Tandrel::Library
