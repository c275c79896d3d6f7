#pragma once

#include "minigame/models/rounds/GameTarget.h"

namespace Engine {
class Sprite;
}

namespace Tandrel::Multiplayer {

/// A sound's friend in a ring of stars.
class StarFriend : public GameTarget {
 public:
  static constexpr float pictureHeight = 1.7f;

  StarFriend();

  void Refresh() override;
  /// Shakes its head, for a child who has taken it for the wanted one.
  void Shake();
  /// Shrinks away after so many seconds.
  void GoOut(float delay);

 private:
  void OnFirstFrame() override;
  void AddStars();

  Ref<SceneObject> _figure;
  Ref<Sprite> _picture;
};

}  // namespace Tandrel::Multiplayer
