#include "library/selection/BookSelectionFlow.h"

#include "app-frame/flow/Branch.h"
#include "app-frame/flow/FlowTree.h"
#include "progress/LibraryVariables.h"

namespace Tandrel::Library {

using namespace LibraryVariables;

BookSelectionFlow::BookSelectionFlow() {
  const auto when = [this](std::function<bool()> question) {
    return Add<ConditionBranch>(Condition(question));
  };
  const auto tree = Attach<FlowTree>();
  tree->setRootOn = FlowTree::SetRootOn::OnFirstFrame;
  tree->root = initialize = Add<Link>();
  fetchLMSData = Add<Link>();
  preload = Add<Link>();
  postLoad = Add<Link>();
  cooldownScreen = when([] { return isOnCooldown->value(); })->Add<Link>();
  unavailableScreen = when([] { return !areThereAvailableBooks->value(); })->Add<Link>();
  selectionLoading = Add<Link>();
  selectionScreen = Add<Link>();
  timerSelectionScreen = when([] { return remainingReadingTime->value() <= 0; })->Add<Link>();
  bookStart = Add<Link>();
  bookEnd = Add<Link>();
  const auto unfinished = when([this] { return !isBookFinished; });
  timeoutUnfinishedScreen = unfinished->Add<Link>();
  postPresentationScreen = Add<Link>();
  feedbackScreen = Add<Link>();
  exit = Add<Link>();
  unfinished->Add<Teleport>()->teleportTo = exit;
  outside = Add<Link>();
  lostScreen = Add<Link>();
}

}  // namespace Tandrel::Library
