#pragma once

#include "app-frame/windows/ModalWindowBase.h"
#include "engine/core/App.h"
#include "engine/ui/Layout.h"

namespace Zelmor {

/// The asset through which code fills, shows and hides one kind of window. All builders of a kind share one
/// window, so a new `Show` replaces the content of the last.
template <class Window>
class ModalWindowBuilderBase : public Asset {
 public:
  /// If set, this builder shows its own copy of the template instead of the shared window.
  Ref<Window> customWindowTemplate;

  void Show() {
    const Ref<Window> window = GetWindow();
    window->OnInit();
    SetContent(*window);
    window->Show();
  }
  void Hide() { GetWindow()->Hide(); }
  /// Resets the settings that belong to a single request.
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
