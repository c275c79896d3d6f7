#pragma once

#include "engine/ui/Dropdown.h"
#include "engine/ui/Layout.h"
#include "foundation/Names.h"

namespace Tandrel::Lessons {

/// Lets a developer choose level, lesson and step by hand. It stays empty while no curriculum has loaded.
class DebugLessonPanelController : public Row {
 public:
  DebugLessonPanelController();

  const Ref<Dropdown> levelIndexDropdown, lessonIndexDropdown, stepIndexDropdown;

  /// Shows where the lessons stand.
  void Initialize();

 private:
  void OnEnabled() override;
  void Choose(int level, int lesson, int step);
};

}  // namespace Tandrel::Lessons
