#pragma once

#include "app-frame/windows/ModalWindowBase.h"
#include "engine/core/App.h"
#include "engine/ui/Layout.h"

namespace Zelmor {

/// Shows and hides one kind of window: what code holds instead of the window itself. All builders of a kind
/// share one window, and a new request takes the place of the last one.
template <class Window>
class ModalWindowBuilderBase : public Asset {
 public:
  /// Gives this builder a window of its own.
  Ref<Window> customWindowTemplate;

  void Show() {
    const Ref<Window> window = GetWindow();
    window->OnInit();
    SetContent(*window);
    window->Show();
  }
  void Hide() { GetWindow()->Hide(); }
  /// Forgets what its buttons do and what was only for the last request.
  virtual void Clear() {}

 protected:
  virtual void SetContent(Window&) {}

  Ref<Window> GetWindow() {
    struct Shared {
      Ref<Window> window;
    };
    Ref<Window>& window = customWindowTemplate ? _ownWindow : RunState<Shared>().window;
    if (!window) {
      Canvas& canvas = ModalWindowCanvas();
      window = customWindowTemplate ? Copy(customWindowTemplate, canvas.object()) : canvas.Add<Window>();
      window->SetActive(false);
    }
    return window;
  }

 private:
  Ref<Window> _ownWindow;
};

}  // namespace Zelmor
