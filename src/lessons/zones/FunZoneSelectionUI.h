#pragma once

#include "engine/ui/Button.h"
#include "foundation/Names.h"
#include "lessons/zones/GameInfo.h"

namespace Tandrel::FunZone {

/// The fair on the pier, with one stall for each game; a few are in sight at a time.
class FunZoneSelectionUI : public Component {
 public:
  explicit FunZoneSelectionUI(std::vector<GameInfo> sceneDirectory);

  Event<GameInfo> onButtonClicked;
  Event<> onBack;

  void SetupButtons();
  void ClearButtons();

 private:
  void Walk(int pages);

  const std::vector<GameInfo> _sceneDirectory;
  Ref<SceneObject> _pier;
  Ref<Button> _earlier, _further;
  int _page = 0;
};

}  // namespace Tandrel::FunZone
