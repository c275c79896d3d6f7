#pragma once

#include "engine/ui/HoldButton.h"
#include "foundation/Names.h"

// The controllers of the reader's buttons, which outlive the pages. The current page decides which buttons
// show and receives their presses. Any button may be null.
namespace Tandrel::Library {

class PresentationPage;

/// Turns the pages. The next button hides at its tap, so that no page is turned twice.
class EnumerationController : public Component {
 public:
  Ref<Button> previousPageButton, nextPageButton;
  Event<> onMoveToPreviousPage, onMoveToNextPage;

  void Subscribe(PresentationPage& page);
  void Unsubscribe(PresentationPage& page);
  void MakeInteractableMoveToNextPageButton();
  void MakeUninteractableMoveToNextPageButton();
  void SetInteractableMoveToPreviousPageButton(bool value);

 private:
  void OnEnabled() override;
  void TriggerMoveToNextPage() { onMoveToNextPage(); }
};

/// Ties two buttons that show and hide together to the current page.
class ButtonPairController : public Component {
 public:
  void Unsubscribe();

 protected:
  void Follow(Event<bool>& onShown, Event<bool>& onInteractable, const Ref<Button>& button);

  std::vector<Subscription> _subscriptions;
};

class FontSizeController : public ButtonPairController {
 public:
  Ref<Button> increaseFontSizeButton, decreaseFontSizeButton;

  void Subscribe(PresentationPage& page);
};

using ScrollButton = HoldButton;

class ScrollController : public ButtonPairController {
 public:
  Ref<ScrollButton> scrollUpButton, scrollDownButton;

  void Subscribe(PresentationPage& page);
};

/// Raises an event when the app loses focus or is paused, so that the place in the book can be saved.
class ApplicationController : public Component {
 public:
  Event<> onApplicationOutOfFocus, onApplicationPause;

 private:
  void OnAppFocus(bool hasFocus) override;
  void OnAppPause(bool isPaused) override;
};

}  // namespace Tandrel::Library
