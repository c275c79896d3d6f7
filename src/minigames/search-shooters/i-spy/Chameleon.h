#pragma once

#include "engine/drawing/Line.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/ui/Image.h"
#include "minigames/search-shooters/i-spy/DOvaGameLogic.h"

namespace Tandrel::DOva {

/// Plays along: it flushes red after a close miss, turns blue after a far one, and fetches each find with its
/// tongue.
class Chameleon : public MinigameModule {
 public:
  Chameleon();

 private:
  void OnEnableModule() override;
  Routine Fetch(Ref<DOvaGameTarget> target);

  Needs<DOvaGameLogic> _logic{*this};
  Ref<SkeletonAnimation> _figure;
  Ref<Line> _tongue;
  Ref<Image> _catch;
};

}  // namespace Tandrel::DOva
