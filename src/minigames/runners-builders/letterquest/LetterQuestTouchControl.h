#pragma once

#include "engine/drawing/Line.h"
#include "engine/input/Pointer.h"
#include "minigames/runners-builders/letterquest/LetterQuestPlayer.h"

namespace Tandrel::LetterQuest {

/// The frog's tongue follows the finger that slides, or else the one that came down last, and when that lets
/// go the frog hops after it. Fingers that lay there before only rest. Add the control before the player, so
/// that a hop begins in the frame of the release.
class LetterQuestTouchControl : public Component {
 public:
  LetterQuestTouchControl();

  Ref<LetterQuestPlayer> player;
  float touchHeight = .82f;  ///< The share of the screen in which a pull may begin: all below the buttons.
  float maxArrowMagnitude = 8;

  Event<> onTouchInputDown, onTouchInputUp;  ///< At the start of a pull, and at its end.

  /// It is off at first.
  void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; }
  /// A finger that is down by then chooses none of the new letters unless it moves.
  void OnLettersComeUp();
  /// Whether the tongue is out: the frog waits for the finger to let go.
  bool isTongueOut() const { return _finger && player->isGrounded() && !player->isTravelling(); }

 private:
  void OnFrame() override;
  void OnLateFrame() override;
  void BeginPull(Pointer& finger);
  /// Whether it still pulls.
  bool FollowFinger();
  void LetGo();
  void Release();
  void EndPull();
  /// From the frog's middle to the tip of the tongue.
  Vec2 Pull() const;

  Ref<Pointer> _finger;               // the one that pulls
  Vec2 _place;                        // where it is on the screen
  double _downTime = 0;               // when it came down
  double _pullsSince = 0;             // who came until then has pulled already, or presses a button
  std::optional<Vec2> _restingPlace;  // since before the letters came up
  Ref<SceneObject> _tongue, _tip;
  Ref<Line> _edge, _flesh;
  bool _isEnabled = false;
};

}  // namespace Tandrel::LetterQuest
