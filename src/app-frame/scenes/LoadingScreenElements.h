#pragma once

#include "engine/core/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "foundation/Names.h"

namespace Zelmor {

/// The bar and the two texts of a loading screen. Each of them is optional.
class LoadingScreenElements : public Component {
 public:
  Ref<ProgressBar> loadingImage;
  Ref<Label> progressText, descriptionText;

  void fillAmount(float value) {
    if (loadingImage) loadingImage->fillAmount = Clamp01(value);
  }
  void progressString(std::string value) {
    if (progressText) progressText->text(std::move(value));
  }
  void descriptionString(std::string value) {
    if (descriptionText) descriptionText->text(std::move(value));
  }
};

/// Shows a copy of a loading screen and, with `isDestroyOnFinish`, destroys it when the scope ends.
class LoadingScreenScope {
 public:
  explicit LoadingScreenScope(const Ref<LoadingScreenElements>& loadingScreen, bool isDestroyOnFinish = true)
      : screen(CopyOf(loadingScreen)), isDestroyOnFinish(isDestroyOnFinish) {}
  ~LoadingScreenScope() {
    if (screen && isDestroyOnFinish) screen->object().Destroy();
  }
  LoadingScreenScope(const LoadingScreenScope&) = delete;

  const Ref<LoadingScreenElements> screen;
  bool isDestroyOnFinish;

 private:
  static Ref<LoadingScreenElements> CopyOf(const Ref<LoadingScreenElements>& loadingScreen) {
    if (!loadingScreen) throw ArgumentError("Loading Instance cannot be null!", "loadingScreenInstance");
    return Copy(loadingScreen);
  }
};

}  // namespace Zelmor
