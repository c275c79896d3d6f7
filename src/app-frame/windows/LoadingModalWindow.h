#pragma once

#include "app-frame/windows/ModalWindowBuilderBase.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

namespace Zelmor {

/// Something to look at while the app loads or connects. It leaves with the scene that was active when
/// it was shown: nobody may be left to hide it.
class LoadingModalWindow : public ModalWindowBase {
 public:
  LoadingModalWindow();

  bool shouldShowLoadingLogs = true;  ///< Else it keeps descriptions to itself.
  /// The bar comes only with the first progress; it goes from 0 to 1.
  void SetContent(float loadingProgress, const std::string& description);
  void Show() override;

 private:
  void OnEnabled() override;

  Ref<ProgressBar> _bar;
  Ref<Label> _description;
  std::optional<int> _sceneHandle;
};

class LoadingModalWindowBuilder : public ModalWindowBuilderBase<LoadingModalWindow> {
 public:
  float loadingProgress = 0;
  std::string description;

  void Show();
  void Hide();
  void Clear() override;
  // What changes while it is hidden shows the next time.
  void UpdateLoadingProgress(float value);
  void UpdateDescription(std::string text);

 private:
  void SetContent(LoadingModalWindow& window) override { window.SetContent(loadingProgress, description); }
  void Refresh();

  bool _isShowing = false;
};

}  // namespace Zelmor
