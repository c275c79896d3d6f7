#pragma once

#include "app-frame/mornel/AnimationComposition.h"
#include "engine/core/Template.h"

namespace Engine {
class Label;
}

namespace Mornel {

enum class VisibilityStatus { Hidden, Showing, Shown, Hiding };

/// The view that a Loader shows over everything; it fades in and out.
class LoaderUI : public Component {
 public:
  LoaderUI();

  Ref<Label> progressText, detailsText;  ///< Both are optional.

  VisibilityStatus visibility() const { return _visibility; }
  void Show();
  void Hide();
  void Set(std::string progress, std::string details);

 private:
  void Fade(VisibilityStatus status, float alpha, std::function<void()> onComplete);

  VisibilityStatus _visibility = VisibilityStatus::Hidden;
  AnimationComposition _fade;
};

/// The usual view: a rocking boat above the two texts.
extern const Template<LoaderUI> loaderUI;

}  // namespace Mornel
