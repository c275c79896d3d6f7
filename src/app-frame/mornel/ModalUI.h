#pragma once

#include "app-frame/mornel/ComponentSingleton.h"
#include "engine/ui/Theme.h"

namespace Mornel {

/// A modal frame over the app, and over the frames shown before it. While any is shown, a tint blocks the
/// app.
class ModalUI : public Component {
 public:
  bool isShown() const { return object().activeSelf(); }
  void Show();
  void Hide();
};

namespace ModalUITemplates {
extern const Template<ModalUI> fullScreen, XLargeYSmallStretch, XLargeYLargeStretch;
}

/// Holds all frames, and the tint behind them.
class ModalRoot : public ComponentSingleton<ModalRoot> {
 public:
  ModalRoot();

  Ref<SceneObject> tint;

  Ref<ModalUI> AddFrame(const Ref<ModalUI>& original, const std::string& id);
  /// Shows the tint if any frame is shown, and hides it otherwise.
  void Refresh();
};

/// Finds the content view of that class and id, and the frame around it. Both are made at the first use and
/// last for the whole run.
///
///   const ModalUIBuilder<Question> quit("Quit", ModalUITemplates::XLargeYSmallStretch, quitQuestion);
///   quit.modalUI->Show();
template <class TContentUI>
struct ModalUIBuilder {
  ModalUIBuilder(const std::string& id, const Ref<ModalUI>& modalUITemplate,
                 const Ref<TContentUI>& contentUITemplate) {
    const Ref<ModalRoot> root = ModalRoot::instance();
    for (const Ref<ModalUI>& made : root->GetAllBelow<ModalUI>()) {
      if (made->object().name() != id) continue;
      modalUI = made;
      contentUI = made->GetBelow<TContentUI>();
      if (contentUI) return;
    }
    modalUI = root->AddFrame(modalUITemplate, id);
    contentUI = Copy<TContentUI>(contentUITemplate, modalUI->object(),
                                 [](TContentUI& content) { content.rect().CoverParent(Theme::wideGap); });
  }

  Ref<ModalUI> modalUI;
  Ref<TContentUI> contentUI;
};

}  // namespace Mornel
