#pragma once

#include "engine/core/Event.h"
#include "foundation/Names.h"

namespace Engine {
class CanvasGroup;
}

namespace Zelmor {

/// A panel that a ScreenHandler shows and hides.
class IScreen {
 public:
  /// Begins to show the screen; `onShowComplete` is raised when it is ready for input.
  virtual void Show() = 0;
  virtual void Hide() = 0;

  virtual Event<>& onShow() = 0;
  virtual Event<>& onShowComplete() = 0;
  virtual Event<>& onHide() = 0;
  virtual Event<>& onHideComplete() = 0;

  /// The CanvasGroup on the screen's own object.
  virtual Ref<CanvasGroup> canvasGroup() const = 0;

 protected:
  ~IScreen() = default;
};

/// A screen that is given data when it is shown.
template <class T>
class IScreenOf {
 public:
  virtual void UpdateData(T data) = 0;

 protected:
  ~IScreenOf() = default;
};

}  // namespace Zelmor
