#pragma once

#include "app-frame/small-ui/CooldownUI.h"
#include "engine/ui/Dropdown.h"
#include "library/selection/BookSelectionController.h"

namespace Tandrel::Library {

/// Lets a tester choose any book of the bucket.
class HackBookSelector : public Dropdown {
 public:
  HackBookSelector() : Dropdown("Book") {}

  void LoadBookObjectsList(std::vector<std::string> list);

 private:
  void OnValueChanged(int index);

  std::vector<std::string> _selection;
};

/// A tester's bar over the library: the selection's log, short cuts through the cooldown and the reading
/// time, a choice of presentation, and the selector of whichever override is on. It stays empty unless
/// developer mode or an override is on.
class LibraryHacks : public Row {
 public:
  LibraryHacks(Ref<BookSelectionController> controller, Ref<CooldownUI> cooldown)
      : _controller(controller), _cooldown(cooldown) {}

  void SetTimerToFiveSeconds() { _controller->libraryTimer->Set(5); }
  /// Cuts the countdown to five seconds and sets the saved place back to the book's beginning.
  void QuicklyEndSession();
  void FastForwardCooldown();
  void ShowLog();

 private:
  void OnFirstFrame() override;
  void AddPresentationSelector();
  Routine AddBookSelector();
  Routine AddLessonSelector();
  void SelectAgain();

  const Ref<BookSelectionController> _controller;
  const Ref<CooldownUI> _cooldown;
};

}  // namespace Tandrel::Library
