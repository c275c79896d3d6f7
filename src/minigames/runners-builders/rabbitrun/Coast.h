#pragma once

#include "foundation/variables/GenericVariable.h"
#include "minigame/framework/levels/LevelGenerator.h"

namespace Zelmor {
class SFXAudioEvent;
}
namespace Engine {
class Particles;
class Sprite;
}  // namespace Engine

namespace Tandrel::RabbitRun {

constexpr float groundY = -1.75f;  ///< Where feet stand.

/// The land, piece after piece: each is a ledge with the water behind it, bridged or not. Pieces that have
/// been passed are destroyed, so that a long run costs no more than a short one.
class Coast : public LevelGenerator2D {
 public:
  /// A rabbit that runs on the spot can't follow a slope.
  explicit Coast(bool hasHills);

  /// A `PlatformIndex`. A change holds from the first piece that hasn't come into view.
  const Ref<IntVariable> platformIndex;

 private:
  void OnEnabled() override { Listen(platformIndex->onValueChanged, &Coast::DiscardPiecesAhead); }
  void OnLateFrame() override;
  void DiscardPiecesAhead();
  void Discard(const std::function<bool(Rect piece, Rect view)>& isUnwanted);
};

/// Waits in open water, and tosses a rabbit that falls in back to the height of the land.
class Whale : public Component {
 public:
  Whale();

 private:
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerStay(Collider& other) override;

  Ref<Sprite> _body;
  Ref<Particles> _spray;
};

}  // namespace Tandrel::RabbitRun
