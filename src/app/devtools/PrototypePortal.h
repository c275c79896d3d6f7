#pragma once

#include "app-frame/scenes/SceneLoader.h"
#include "app-frame/windows/ModalWindowBuilderBase.h"

namespace Tandrel::ModalWindows {

/// The scenes that a tester may open directly, outside any lesson.
extern const AssetOf<SceneLoaderSet> prototypes;

/// A button for each of the `prototypes`, which loads it alone and closes the window.
class PrototypePortalModalWindow : public ModalWindowBase {
 public:
  PrototypePortalModalWindow();

  void OnInit() override;

 private:
  Ref<Grid> _container;
};

inline const AssetOf<ModalWindowBuilderBase<PrototypePortalModalWindow>> prototypePortal("Prototype Portal");

}  // namespace Tandrel::ModalWindows
