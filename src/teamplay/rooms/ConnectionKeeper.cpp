#include "teamplay/rooms/ConnectionKeeper.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/windows/InfoModalWindow.h"
#include "teamplay/rooms/Activities.h"
#include "teamplay/rooms/Requests.h"

namespace Tandrel::Multiplayer {

static const AssetOf<InfoModalWindowBuilder> connectionLost(
    "Team Play Lost", [](InfoModalWindowBuilder& window) {
      window.header = "Lost in the fog";
      window.body = "We can't find the other boats just now. Let's go back to the ship and try again later.";
      window.shouldUseOnTintPressedEvent = false;
      window.confirmButton.label = "Back to the ship";
      window.confirmButton.actions += [] { ConnectionKeeper::ReturnToShip(); };
    });

void ConnectionKeeper::ReturnToShip() {
  DisconnectRequest().Send();
  AssetOf<SceneLoader>("ShipDashboard")->LoadScene();
}

void ConnectionKeeper::ReturnToZone() {
  DisconnectRequest().Send();
  teamPlayZoneScene->LoadScene();
}

void ConnectionKeeper::OnCreate() {
  _connection.onDisconnected += {this, &ConnectionKeeper::OnDisconnected};
  _connection.AddCallbackTarget();
}

// A paused app runs no frames, and as the host it would hold everybody up. The zone opens when it resumes.
void ConnectionKeeper::OnAppPause(bool isPaused) {
  if (isPaused && roomService().isConnected()) ReturnToZone();
}

void ConnectionKeeper::OnDestroyed() {
  if (!roomService().isLoadingLevel()) roomService().Disconnect();
}

void ConnectionKeeper::OnDisconnected(DisconnectCause cause) {
  if (cause == DisconnectCause::ByClient) return;
  connectionLost->Show();
  AudioChannel::Play(FindVoice("teamplay.lost.1"));
  // A child who can't read the button gets back as well.
  constexpr float secondsToRead = 12;
  After(secondsToRead, &ConnectionKeeper::ReturnToShip);
}

}  // namespace Tandrel::Multiplayer
