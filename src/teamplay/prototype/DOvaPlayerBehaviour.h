#pragma once

#include "engine/drawing/Camera.h"
#include "engine/drawing/Sprite.h"
#include "teamplay/rooms/NetworkProperty.h"

namespace Tandrel::Multiplayer::DOva {

/// Something that the players select or remove. Its id is its place among the handler's objects.
class DOvaObject : public Component {
 public:
  explicit DOvaObject(int id) : id(id) {}

  const int id;
};

/// A player's boat. Its own device steers it with the arrow keys, selects what is clicked, and removes what
/// is pointed at with the key E.
class DOvaPlayerBehaviour : public Component {
 public:
  static constexpr int destroyEventCode = 1;
  static Event<DOvaPlayerBehaviour&>& onCreate();

  Ref<PerspectiveCamera> camera;
  Ref<Sprite> sail;  ///< Takes the player's colour.
  float speed = 5;

  // Those of the controlling player, from the object's creation on.
  std::optional<PlayerNetworkProperty<Vec3>> color;
  std::optional<PlayerNetworkProperty<int>> selectedObjectId;

  static void DestroySelectedObject(int id);

 private:
  void OnCreate() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnPhysicsStep() override;

  void Point();
  Routine TellPosition();

  const Ref<NetworkView> _view = Attach<NetworkView>();
  std::optional<PlayerNetworkProperty<Vec3>> _position;
  Vec3 _moveDirection;
};

}  // namespace Tandrel::Multiplayer::DOva
