#include "teamplay/search/SearchMultiplayerController.h"

#include "engine/core/Time.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "teamplay/rooms/Activities.h"
#include "teamplay/rooms/Properties.h"
#include "teamplay/rooms/Requests.h"

namespace Tandrel::Multiplayer {

SearchMultiplayerController::SearchMultiplayerController() {
  _view->OnCallToMaster("EvaluateCorrectEvent", [this] { EvaluateCorrectEvent(); });
  _room.onMasterClientSwitched += {this, &SearchMultiplayerController::LeadPhase};
}

void SearchMultiplayerController::OnEnableModule() {
  Listen(_gameFlow->GetNode("roundSetup")->onVisit(), &SearchMultiplayerController::OnRoundSetupVisit);
  Listen(_gameFlow->GetNode("roundStart")->onVisit(), [this] { _askedAt = Time::unscaledNow(); });
  for (const std::string& phase : phases)
    Listen(_gameFlow->GetNode(phase)->onVisit(), &SearchMultiplayerController::LeadPhase);
  _room.AddCallbackTarget();
}

bool SearchMultiplayerController::IsIn(std::string_view phase) const {
  return _gameFlow->GetNode(phase)->isCurrent();
}

void SearchMultiplayerController::OnRoundSetupVisit() {
  _gameContentRepository->GetNextRoundElements();
  ++_roundIndex;
}

// A finger that taps on and on would end every round before the others have heard whom to look for. So no
// tap counts until then, and a decoy ends the round only after a pause.
void SearchMultiplayerController::OnFrame() {
  const Pointer& finger = Pointers::Current().latest();
  if (!finger.wentDown()) return;
  constexpr double pauseSeconds = 1, questionSeconds = 2;
  const bool hasPaused = finger.downTime() - std::exchange(_lastTap, finger.downTime()) > pauseSeconds;
  if (!IsIn("roundStart") || !roomService().inRoom()) return;
  if (finger.downTime() - _askedAt < questionSeconds) return;
  if (const RayHit hit = Physics::RayCast(finger.worldPosition().xy(), {})) {
    Log::Info("hit: " + hit.collider->object().name());
    const auto target = hit.collider->Get<GameTarget>();
    if (hasPaused || target->isRightTarget) _view->CallMaster("EvaluateCorrectEvent");
    onTapped(target);
  }
  Log::Info("click");
}

// A tap that arrives after its round has ended must not move a later phase on. Nor must more taps of one
// round have the host send more calls: the room keeps them all, and would throw out who fills it.
void SearchMultiplayerController::EvaluateCorrectEvent() {
  if (IsIn("roundStart") && std::exchange(_endedRound, _roundIndex) != _roundIndex)
    _gameFlow->current()->Next();
}

void SearchMultiplayerController::LeadPhase() {
  StopRoutine(_leading);
  if (!roomService().isMasterClient() || IsIn("roundStart")) return;
  _leading = StartRoutine(IsIn("gameStart")    ? StartGame()
                          : IsIn("roundSetup") ? SetUpRound()
                          : IsIn("roundEnd")   ? EndRound()
                                               : EndGame());
}

Routine SearchMultiplayerController::StartGame() {
  if (_gameContentRepository->maxRoundCount() == 0) _gameContentRepository->CreateRoundElements(roundCount);
  co_await Seconds(gameStartSeconds);
  while (_gameContentRepository->maxRoundCount() == 0) co_await NextFrame();
  _gameFlow->GetNode("gameStart")->Next();
}

Routine SearchMultiplayerController::SetUpRound() {
  // A device that hadn't yet heard of the start may have marked the room as open since.
  ActivityRoomProperties().status.value(ActivityRoomStatus::Running);
  co_await ClearTargets();  // those of a master who has left halfway
  _points->Generate(-1);
  while (_points->isAwaitingEcho()) co_await NextFrame();
  _networkTargets->SpawnServer(_roundIndex - 1, _points->shuffledOnScreenPoints());
  _gameFlow->GetNode("roundSetup")->Next();
}

Routine SearchMultiplayerController::EndRound() {
  co_await Seconds(roundEndSeconds);
  co_await ClearTargets();
  if (_roundIndex >= roundCount) {
    _gameFlow->GetNode("roundEnd")->Next();
  } else {
    _gameFlow->GetNode("roundSetup")->Set();
  }
}

Routine SearchMultiplayerController::EndGame() {
  // Whoever has waited for the boat can board it before the host sails again.
  ActivityRoomProperties().status.value(ActivityRoomStatus::Open);
  co_await Seconds(gameEndSeconds);
  // After a lost connection, the ConnectionKeeper decides where the child goes.
  if (roomService().inRoom()) EndActivityRequest().SetEndActivityScene(teamPlayZoneScene).Send();
}

Routine SearchMultiplayerController::ClearTargets() {
  if (_networkTargets->allTargets.empty()) co_return;
  _networkTargets->DespawnAllServer();
  while (!_networkTargets->allTargets.empty()) co_await NextFrame();
}

}  // namespace Tandrel::Multiplayer
