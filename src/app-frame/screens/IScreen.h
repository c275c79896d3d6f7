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
  /// Begins to show; `onShowComplete` tells when it is there to be used.
  virtual void Show() = 0;
  virtual void Hide() = 0;

  virtual Event<>& onShow() = 0;
  virtual Event<>& onShowComplete() = 0;
  virtual Event<>& onHide() = 0;
  virtual Event<>& onHideComplete() = 0;

  /// The one on the screen's own object.
  virtual Ref<CanvasGroup> canvasGroup() const = 0;

 protected:
  ~IScreen() = default;
};

/// A screen that is about something: whoever shows it says what.
template <class T>
class IScreenOf {
 public:
  virtual void UpdateData(T data) = 0;

 protected:
  ~IScreenOf() = default;
};

}  // namespace Zelmor
