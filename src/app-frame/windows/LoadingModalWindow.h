#pragma once

#include "app-frame/windows/ModalWindowBuilderBase.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

namespace Zelmor {

/// Shown while the app loads or connects.
class LoadingModalWindow : public ModalWindowBase {
 public:
  LoadingModalWindow();

  bool shouldShowLoadingLogs = true;  ///< Whether descriptions are shown.
  /// The progress goes from 0 to 1; at 0 the bar is hidden.
  void SetContent(float loadingProgress, const std::string& description);

 private:
  Ref<ProgressBar> _bar;
  Ref<Label> _description;
};

class LoadingModalWindowBuilder : public ModalWindowBuilderBase<LoadingModalWindow> {
 public:
  float loadingProgress = 0;
  std::string description;

  void Show();
  void Hide();
  /// Shows the window while `isLoading`, but only after half a second, since most waits are shorter.
  Routine ShowWhile(std::function<bool()> isLoading);
  void Clear() override;
  // An update that comes while the window is hidden shows at the next `Show`.
  void UpdateLoadingProgress(float value);
  void UpdateDescription(std::string text);

 private:
  void SetContent(LoadingModalWindow& window) override { window.SetContent(loadingProgress, description); }
  void Refresh();

  bool _isShowing = false;
};

}  // namespace Zelmor
