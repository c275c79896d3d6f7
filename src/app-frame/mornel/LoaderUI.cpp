#include "app-frame/mornel/LoaderUI.h"

#include "app/scenery/Afloat.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Mornel {

using enum VisibilityStatus;

LoaderUI::LoaderUI() {
  Attach<CanvasGroup>()->alpha = 0;
  rect().CoverParent();
}

void LoaderUI::Show() {
  if (_visibility == Showing || _visibility == Shown) return;
  Fade(Showing, 1, [this] { _visibility = Shown; });
  SetActive(true);
}

void LoaderUI::Hide() {
  if (_visibility == Hiding || _visibility == Hidden) return;
  Fade(Hiding, 0, [this] {
    _visibility = Hidden;
    SetActive(false);
  });
}

void LoaderUI::Fade(VisibilityStatus status, float alpha, std::function<void()> onComplete) {
  _fade.Stop();  // completes a fade the other way before this one begins
  _visibility = status;
  _fade = AnimationComposition();
  _fade.Do(object()).Fade(alpha, {.seconds = .3f, .onComplete = std::move(onComplete)}).Play();
}

void LoaderUI::Set(std::string progress, std::string details) {
  if (progressText) progressText->text(std::move(progress));
  if (detailsText) detailsText->text(std::move(details));
}

TEMPLATE(loaderUI, LoaderUI& loader) {
  loader.Fill().Add<Panel>(Surface{.top = Theme::paper});
  const Ref<Column> column = loader.At(Centre).Add<Column>();
  column->Add<Image>("sailboat", 360)->Attach<Tandrel::Afloat>();
  loader.detailsText = column->Add<Label>("", Theme::title);
  loader.progressText = column->Add<Label>("", Theme::heading);
}

}  // namespace Mornel
