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

/// A tester's bar over the library: the selection's log, short cuts through waiting and reading, and the
/// selector of whichever override is on. For everybody else it stays empty.
class LibraryHacks : public Row {
 public:
  LibraryHacks(Ref<BookSelectionController> controller, Ref<CooldownUI> cooldown)
      : _controller(controller), _cooldown(cooldown) {}

  void SetTimerToFiveSeconds() { _controller->libraryTimer->Set(5); }
  /// The book is then put down at its beginning.
  void QuicklyEndSession();
  void FastForwardCooldown();
  void ShowLog();

 private:
  void OnFirstFrame() override;
  Routine AddBookSelector();
  Routine AddLessonSelector();
  void SelectAgain();

  const Ref<BookSelectionController> _controller;
  const Ref<CooldownUI> _cooldown;
};

}  // namespace Tandrel::Library
