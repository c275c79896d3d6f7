#pragma once

#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/MinigameUI.h"
#include "minigame/ui/tutorial/Mark.h"

namespace Engine {
class Image;
}

namespace Tandrel {

/// The hand that shows what to do, with its fingertip on the mark. Each gesture ends the one before.
class HandUI : public Component {
 public:
  HandUI();

  /// Rests on the target.
  void Point(const Mark& target);
  /// Taps the target in a halo, and goes away with it or after `seconds`; with 0 it taps until it is stopped.
  void StartPoint(const Mark& target, float seconds = 0);
  /// Follows the target. If the target is destroyed, the hand stays where it is.
  void StartFollow(const Mark& target, std::optional<float> seconds = {});
  /// Shows a drag so many times, each taking `seconds`, and then rests where it began. On its way back it
  /// isn't seen.
  void StartMove(const Mark& from, const Mark& to, int loopCount = 1, float seconds = 1,
                 Event<> onComplete = {});
  /// Holds a drag where it is.
  void Pause() { _isPaused = true; }
  /// Ends the gesture and hides the hand.
  void Stop();
  /// How much of the hand is seen. Each gesture begins with 1.
  float opacity() const;
  void opacity(float value);
  /// Its opacity after that share of a drag: it fades at the goal and comes again at the start.
  static float OpacityInDrag(float share);
  /// Shows the hand again where it was.
  void Setup() { SetActive(true); }

 private:
  void OnLateFrame() override;
  void Begin(const Mark& target, std::function<void()> step);
  void PlaceOn(const Mark& target);
  void Press(float depth);

  const Ref<Image> _halo, _image;
  std::function<void()> _step;
  float _elapsed = 0, _side = 1;
  bool _isPaused = false;
};

/// The screen on which a tutorial's hands appear. Hiding it stops them all, and so does the tutorial's end.
///
///   _hands->PointAt({_drawButton}, 5);
class MinigameHandUI : public MinigameUI {
 public:
  MinigameHandUI();

  Vec2 handOffset;  ///< Keeps a fingertip clear of what is written on a thing.
  Mark WithOffset(const Mark& target) const { return target.Shifted(handOffset); }

  // The two usual ways to show what to do. Both also show this screen.
  /// One hand taps each target, as in `StartPoint`; all other hands are stopped.
  void PointAt(const std::vector<Mark>& targets, float seconds = 0);
  template <class T>
  void PointAt(const std::vector<Ref<T>>& targets, float seconds = 0) {
    PointAt(std::vector<Mark>(targets.begin(), targets.end()), seconds);
  }
  /// The first hand shows a drag, as in `StartMove`.
  void ShowDrag(const Mark& from, const Mark& to, int loopCount, float seconds, Event<> onComplete = {});

  /// Hands are made as they are asked for.
  HandUI& hand(size_t index = 0);
  const std::vector<Ref<HandUI>>& hands() const { return _hands; }
  void PauseAll();
  void StopAll();
  void DespawnAll();

 private:
  void OnEnableModule() override;
  void OnHide() override { StopAll(); }

  Needs<MinigameFlow> _flow{*this, Optional};
  std::vector<Ref<HandUI>> _hands;
};

/// Adds the hand's picture to a canvas, with its fingertip at the object's position.
Ref<Image> AddHandImage(const Spot& spot);

}  // namespace Tandrel
