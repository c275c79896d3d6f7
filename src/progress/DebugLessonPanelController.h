#pragma once

#include "engine/ui/Dropdown.h"
#include "engine/ui/Layout.h"
#include "foundation/variables/GenericVariable.h"

namespace Tandrel::Lessons {

/// The current step, as the developer tools show it.
inline const AssetOf<StringVariable> lessonDebugInfo("Lesson Debug Info");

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
