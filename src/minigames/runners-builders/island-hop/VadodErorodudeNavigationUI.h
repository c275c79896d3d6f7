#pragma once

#include "engine/ui/Button.h"
#include "minigame/framework/motion/SimpleAI.h"
#include "minigame/ui/screens/MinigameHushUI.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"

namespace Tandrel::VadodErorodude {

/// Waits at the screen's edge and points to something that is out of view.
class OffScreenPointer : public Component {
 public:
  explicit OffScreenPointer(const std::string& picture);

  Ref<SceneObject> targetTransform;
  Vec2 borderMin{.085f, .5f}, borderMax{.915f, .64f};  ///< In shares of the screen; clear of the buttons.

  /// Of the strip at the screen's right edge in which a target counts as out of view, since the sail button
  /// may hide it there.
  static constexpr float hiddenWidth = 3.5f;
  Event<> onPointerClicked;

  bool isShown() const { return _button->isActiveAndEnabled(); }
  bool isTargetOutOfView() const;

 private:
  void OnLateFrame() override;

  Ref<SceneObject> _arrow;
  Ref<Button> _button;
};

/// The button that sets sail or stops, and the pointers to the ship and to the island that is asked for.
class VadodErorodudeNavigationUI : public MinigameUI {
 public:
  VadodErorodudeNavigationUI();

  const Ref<Button> sailButton, stopButton;
  const Ref<OffScreenPointer> shipPointer, targetPointer;

  void ShowSailingHUD() { ShowButton(true); }
  void ShowStoppedHUD() { ShowButton(false); }

 private:
  void ShowButton(bool isSailing);
};

/// Comes after a bump, and covers the ship's way back to the checkpoint.
class PostObstacleHitUI : public MinigameHushUI {
 public:
  Event<> onNext;

 private:
  void Build(Hush& hush) override;
};

/// Has a hand draw the way from the ship to a port, clear of the rocks, over and over.
class RoutePointer : public MinigameModule {
 public:
  RoutePointer();

  Ref<SceneObject> shipTransform;

  bool isMoving() const { return _demonstration && _demonstration->isRunning(); }
  /// Does nothing while a demonstration runs.
  void StartMoving(Ref<SceneObject> target);
  void StopMoving();

 private:
  void OnPhysicsStep() override;
  Routine Demonstrate(Ref<SceneObject> target);

  Needs<MinigameHandUI> _handUI{*this};
  const Ref<SimpleAISteeringBehaviour2D> _steering = Attach<SimpleAISteeringBehaviour2D>();
  RoutineHandle _demonstration;
};

}  // namespace Tandrel::VadodErorodude
