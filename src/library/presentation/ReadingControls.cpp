#include "library/presentation/ReadingControls.h"

#include "library/presentation/PresentationPage.h"

namespace Tandrel::Library {

static void Offer(const Ref<Button>& button, bool isOffered) {
  if (!button) return;
  button->interactable(isOffered);
  button->SetActive(isOffered);
}

void EnumerationController::OnEnabled() {
  if (previousPageButton) Listen(previousPageButton->onClicked, [this] { onMoveToPreviousPage(); });
  if (nextPageButton)
    Listen(nextPageButton->onClicked, &EnumerationController::MakeUninteractableMoveToNextPageButton);
}

void EnumerationController::Subscribe(PresentationPage& page) {
  page.onMakeInteractableMoveToNextPageButton +=
      {this, &EnumerationController::MakeInteractableMoveToNextPageButton};
  page.onTriggerMoveToNextPage += {this, &EnumerationController::TriggerMoveToNextPage};
  if (nextPageButton) nextPageButton->onClicked += {&page, &PresentationPage::MoveToNextPage};
}

void EnumerationController::Unsubscribe(PresentationPage& page) {
  page.onMakeInteractableMoveToNextPageButton -=
      {this, &EnumerationController::MakeInteractableMoveToNextPageButton};
  page.onTriggerMoveToNextPage -= {this, &EnumerationController::TriggerMoveToNextPage};
  if (nextPageButton) nextPageButton->onClicked -= {&page, &PresentationPage::MoveToNextPage};
}

void EnumerationController::MakeInteractableMoveToNextPageButton() { Offer(nextPageButton, true); }
void EnumerationController::MakeUninteractableMoveToNextPageButton() { Offer(nextPageButton, false); }
void EnumerationController::SetInteractableMoveToPreviousPageButton(bool value) {
  Offer(previousPageButton, value);
}

void ButtonPairController::Follow(Event<bool>& onShown, Event<bool>& onInteractable,
                                  const Ref<Button>& button) {
  _subscriptions.push_back(onShown.Add({button, [=](bool value) { button->SetActive(value); }}));
  _subscriptions.push_back(onInteractable.Add({button, [=](bool value) { button->interactable(value); }}));
}

void ButtonPairController::Unsubscribe() {
  for (const Subscription& subscription : std::exchange(_subscriptions, {})) subscription->Remove();
}

void FontSizeController::Subscribe(PresentationPage& page) {
  const auto bind = [&](const Ref<Button>& button, Event<bool>& onInteractable,
                        void (PresentationPage::*change)()) {
    if (!button) return;
    Follow(page.onStartSetFontSizeButtonsEnabled, onInteractable, button);
    _subscriptions.push_back(button->onClicked.Add({&page, change}));
  };
  bind(decreaseFontSizeButton, page.onSetDecreaseFontSizeButtonInteractable,
       &PresentationPage::DecreaseFontSize);
  bind(increaseFontSizeButton, page.onSetIncreaseFontSizeButtonInteractable,
       &PresentationPage::IncreaseFontSize);
}

void ScrollController::Subscribe(PresentationPage& page) {
  const auto bind = [&](const Ref<ScrollButton>& button, Event<bool>& onInteractable, bool& isScrolling) {
    if (!button) return;
    Follow(page.onStartSetScrollButtonsEnabled, onInteractable, button);
    _subscriptions.push_back(button->onPressedDown.Add({&page, [&isScrolling] { isScrolling = true; }}));
    _subscriptions.push_back(button->onPressedUp.Add({&page, [&isScrolling] { isScrolling = false; }}));
  };
  bind(scrollUpButton, page.onSetScrollUpButtonInteractable, page.isScrollingUp);
  bind(scrollDownButton, page.onSetScrollDownButtonInteractable, page.isScrollingDown);
}

void ApplicationController::OnAppFocus(bool hasFocus) {
  if (!hasFocus) onApplicationOutOfFocus();
}

void ApplicationController::OnAppPause(bool isPaused) {
  if (isPaused) onApplicationPause();
}

}  // namespace Tandrel::Library
