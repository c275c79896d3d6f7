#include "app-frame/mornel/ModalUI.h"

#include <algorithm>

#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"

namespace Mornel {

void ModalUI::Show() {
  if (isShown()) return;
  object().SetLast();
  SetActive(true);
  GetAbove<ModalRoot>()->Refresh();
}

void ModalUI::Hide() {
  SetActive(false);
  GetAbove<ModalRoot>()->Refresh();
}

ModalRoot::ModalRoot() {
  Attach<Canvas>(Layer::Modal);
  tint = Fill().Add<Panel>(Theme::tint)->object();
  tint->SetActive(false);
}

Ref<ModalUI> ModalRoot::AddFrame(const Ref<ModalUI>& original, const std::string& id) {
  return Copy<ModalUI>(original, object(), [&](ModalUI& copy) {
    copy.object().name(id);
    copy.SetActive(false);
  });
}

void ModalRoot::Refresh() {
  tint->SetActive(
      std::ranges::any_of(GetAllBelow<ModalUI>(), [](const auto& frame) { return frame->isShown(); }));
}

namespace ModalUITemplates {

/// Anchors the frame between two corners, which are given as shares of the screen.
static void Stretch(ModalUI& modal, Vec2 from, Vec2 to, const Surface& surface) {
  modal.rect().CoverParent();
  modal.rect().anchorMin = from;
  modal.rect().anchorMax = to;
  modal.Attach<Panel>(surface);
}

TEMPLATE(fullScreen, ModalUI& modal) { Stretch(modal, {0, 0}, {1, 1}, {.top = Theme::paper}); }
TEMPLATE(XLargeYSmallStretch, ModalUI& modal) { Stretch(modal, {.1f, .3f}, {.9f, .7f}, Theme::card); }
TEMPLATE(XLargeYLargeStretch, ModalUI& modal) { Stretch(modal, {.1f, .1f}, {.9f, .9f}, Theme::card); }

}  // namespace ModalUITemplates

}  // namespace Mornel
