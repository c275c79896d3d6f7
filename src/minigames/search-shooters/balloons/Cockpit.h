#pragma once

#include "app-frame/scenery/Puffin.h"
#include "minigames/search-shooters/balloons/RezivurArazideGameLogic.h"

namespace Tandrel::RezivurArazide {

/// The plane as its pilot sees it, with Puffin on the radio. A balloon that has been caught floats in to him.
class Cockpit : public MinigameModule {
 public:
  static constexpr Vec2 rightHorn{3.95f, -1};

  Cockpit();

 private:
  void OnEnableModule() override;
  void OnFrame() override;
  Routine TakeAboard(Ref<Balloon> balloon);

  Needs<RezivurArazideGameLogic> _logic{*this};
  Needs<RezivurArazideMinigameData> _data{*this};
  Ref<Puffin> _puffin;
  Ref<SceneObject> _propeller, _wheel, _speedNeedle;
};

}  // namespace Tandrel::RezivurArazide
