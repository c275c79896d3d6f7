#pragma once

#include "minigame/framework/levels/LevelGenerator.h"
#include "minigame/framework/motion/Movers.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/models/MinigameLifecycle.h"
#include "minigame/ui/screens/MinigameQuickHelpUI.h"
#include "minigame/ui/screens/MinigameVisualPromptUI.h"
#include "minigames/runners-builders/island-hop/Archipelago.h"
#include "minigames/runners-builders/island-hop/Ship.h"
#include "minigames/runners-builders/island-hop/VadodErorodudeAudio.h"
#include "minigames/runners-builders/island-hop/VadodErorodudeNavigationUI.h"

namespace Tandrel::VadodErorodude {

/// The rules: the ship must come to rest in the port of the island that is asked for. Each round has the next
/// archipelago to the right.
class VadodErorodudeGameLogic : public MinigameModule {
 public:
  /// How far the middle of the screen lies ahead of the camera's follower.
  static constexpr float viewAhead = -Archipelago::checkpointOffset.x;

  Ref<Ship> ship;
  Ref<RouteManager> routeManager;
  Ref<Follower> cameraFollower;
  Ref<LevelGenerator2D> levelGenerator2D;

  Event<> onCorrectEvent, onErrorEvent;

  const Ref<Archipelago>& archipelago() const { return _curRoundArchipelago; }
  Ref<SceneObject> correctIslandPortTransform() const {
    return archipelago()->correctIsland()->port->object();
  }

  /// False, with an error in the log, when there is no archipelago for the round.
  [[nodiscard]] bool SetupRound(const RoundElements& roundElements);
  /// Looks at islands that lie too far from the ship to be seen with it, and then at the ship again.
  Routine ShowIslands();
  void CleanupRound();
  /// Opens or closes the buttons and the drawing together.
  void AllowNavigation(bool value);
  // Around a prompt.
  void PauseMovements();
  void ResumeMovements();
  /// After the second wrong port or bump of a round, or once the help has been heard, a hand shows the way,
  /// which earns nothing.
  void ShowTheWay();

 private:
  void OnEnableModule() override;
  /// The tutorial or the game is over, wherever the ship is.
  void StopPlay();
  void ListenToScreens();
  void ListenToButton(const Ref<Button>& button, void (VadodErorodudeGameLogic::*command)());
  void NoteTouch();
  /// Whether an island or a pointer is tapped by a finger that has just drawn a line or closed a screen
  /// there.
  bool IsBounce();
  void OnSailButtonPressed();
  void OnPauseButtonPressed();
  void OnShipStoppedSailing();
  void SetSailing(bool isSailing);
  void OnShipDocked(GameElementRef gameElement);
  void OnShipCollided();
  void HidePostObstacleHitScreen();
  void OnIslandSelected(GameElementRef gameElement);
  void OnPromptUINextButtonClicked();
  void LookAt(float x);

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<MinigameComplexity> _complexity{*this};
  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this};
  Needs<MinigameQuickHelpUI> _quickHelp{*this};
  Needs<MinigameVisualPromptUI> _visualPromptUI{*this};
  Needs<VadodErorodudeNavigationUI> _navigationUI{*this};
  Needs<PostObstacleHitUI> _postObstacleHitScreen{*this};
  Needs<RoutePointer> _routePointer{*this};
  Needs<VadodErorodudeAudio> _audio{*this};
  Ref<Archipelago> _curRoundArchipelago;
  int _currentRoundIndex = -1, _mistakes = 0, _bumps = 0;
  double _lastPress = -1, _lastTouch = -1;
  bool _wasShipMovingWhenPaused = false, _wasNavigationAllowed = false, _isIslandShown = false,
       _hasHeardHelp = false;
};

}  // namespace Tandrel::VadodErorodude
