#pragma once

#include "app-frame/scenery/NightDeck.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Sprite.h"
#include "minigame/models/MinigameFlow.h"
#include "minigames/search-shooters/aiming/AimingGameLogic.h"

namespace Tandrel::SuperSearch {

/// A picture in a ring of twinkling stars.
class Constellation : public GameTarget {
 public:
  Constellation();

  void Refresh() override;

  /// It has been found: it grows solid and swells.
  void LightUp();

  /// It was not the one: it shakes.
  void Shake();

 private:
  void OnEnabled() override;
  void OnFrame() override;

  const Ref<SceneObject> _figure;
  Ref<Sprite> _glow, _picture;
  Ref<Line> _line;
  std::vector<Ref<Sprite>> _stars;
};

/// The deck at night, with the bat who asks for the pictures and cheers.
class NightSky : public MinigameModule {
 public:
  NightSky();

 private:
  void OnEnableModule() override;

  Needs<Aiming::AimingGameLogic> _logic{*this};
  Needs<MinigameFlow> _flow{*this};
  const Ref<NightDeck> _deck;
};

}  // namespace Tandrel::SuperSearch
