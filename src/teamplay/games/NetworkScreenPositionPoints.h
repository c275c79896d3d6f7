#pragma once

#include "minigame/framework/MinigameModule.h"
#include "minigame/framework/spawning/PointGenerator.h"
#include "teamplay/rooms/NetworkProperty.h"

namespace Tandrel::Multiplayer {

/// Places on and off the screen that the master client makes up and all devices share.
class NetworkScreenPositionPoints : public MinigameModule {
 public:
  using Points = std::vector<Vec3>;

  NetworkScreenPositionPoints(Ref<PointGenerator> onScreen, Ref<PointGenerator> offScreen);

  // Empty until the master client has written them.
  Points onScreenPoints() const { return _onScreenPoints.value(); }
  Points shuffledOnScreenPoints() const { return _shuffledOnScreenPoints.value(); }
  Points offScreenPoints() const { return _offScreenPoints.value(); }
  Points shuffledOffScreenPoints() const { return _shuffledOffScreenPoints.value(); }

  /// Does nothing unless this is the master client. A count below 1 means the generators' own.
  void Generate(int count);
  /// Whether points that this device has generated have still to come back from the server.
  bool isAwaitingEcho() const { return _echoesAwaited > 0; }

 private:
  using Property = RoomNetworkProperty<Points>;

  static void Publish(Points points, Property& inOrder, Property& shuffled);

  const Ref<PointGenerator> _onScreen, _offScreen;
  Property _onScreenPoints{"__spp_on"}, _shuffledOnScreenPoints{"__spp_sOn"};
  Property _offScreenPoints{"__spp_of"}, _shuffledOffScreenPoints{"__spp_sOf"};
  int _echoesAwaited = 0;
};

}  // namespace Tandrel::Multiplayer
