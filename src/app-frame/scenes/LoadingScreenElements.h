#pragma once

#include "engine/core/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "foundation/Names.h"

namespace Zelmor {

/// What a loading screen shows of the loading; parts that a screen lacks are passed over.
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

/// Shows a copy of a loading screen, as a rule for as long as the scope lasts.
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
