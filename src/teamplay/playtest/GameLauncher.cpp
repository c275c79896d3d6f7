#include "teamplay/playtest/GameLauncher.h"

#include "app-frame/scenery/Sea.h"
#include "app-frame/scenery/Ways.h"
#include "engine/ui/Layout.h"
#include "literacy/characters/SoundFriends.h"
#include "teamplay/playtest/DebugDisplays.h"
#include "teamplay/rooms/Requests.h"

namespace Tandrel::Multiplayer {

void MultiplayerGameScenePlayTest::Prewarm() {
  Scenery::OpenSea(*Add<Canvas>(Layer::Backdrop), 0);
  AddWayBack(scene(), "ShipDashboard");
  _loadingOperator->loadables = {soundFriends};
  _loadingOperator->onFinished.Once({this, &MultiplayerGameScenePlayTest::Connect});
  _loadingOperator->LoadLoadables();
}

void MultiplayerGameScenePlayTest::Connect() {
  BeginPlayTesting();
  ConnectRequest().SetRegion("asia").SetOnJoinedLobby({this, &MultiplayerGameScenePlayTest::JoinRoom}).Send();
  roomService().automaticallySyncScene = false;  // after the request, which turns it on
}

void MultiplayerGameScenePlayTest::JoinRoom() {
  JoinOrCreateRoomRequest()
      .SetRoomName("0")
      .SetMaxPlayers(4)
      .SetOnJoinedRoom({this, &MultiplayerGameScenePlayTest::LoadGame})
      .SetOnJoinedRoomFailed(
          {this,
           [this](int, const std::string& why) { Add<Screen>()->At(Centre).Add<Label>(why, Theme::sign); }})
      .Send();
}

void MultiplayerGameScenePlayTest::LoadGame() {
  roomService().LoadLevel(scenePathOnDonePrewarm);
  roomService().automaticallySyncScene = true;
}

}  // namespace Tandrel::Multiplayer
