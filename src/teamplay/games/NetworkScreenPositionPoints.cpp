#include "teamplay/games/NetworkScreenPositionPoints.h"

#include "engine/core/Random.h"

namespace Tandrel::Multiplayer {

NetworkScreenPositionPoints::NetworkScreenPositionPoints(Ref<PointGenerator> onScreen,
                                                         Ref<PointGenerator> offScreen)
    : _onScreen(onScreen), _offScreen(offScreen) {
  // This property is the last that `Generate` writes.
  _shuffledOffScreenPoints.AddOnUpdateListener([this] { _echoesAwaited = std::max(_echoesAwaited - 1, 0); });
}

void NetworkScreenPositionPoints::Generate(int count) {
  NetworkUtilities::RunIfMasterClient([&] {
    if (count <= 0) count = -1;
    ++_echoesAwaited;
    Publish(_onScreen->Generate(count), _onScreenPoints, _shuffledOnScreenPoints);
    Publish(_offScreen->Generate(count), _offScreenPoints, _shuffledOffScreenPoints);
  });
}

void NetworkScreenPositionPoints::Publish(Points points, Property& inOrder, Property& shuffled) {
  inOrder.value(points);
  Random::Shuffle(points);
  shuffled.value(points);
}

}  // namespace Tandrel::Multiplayer
