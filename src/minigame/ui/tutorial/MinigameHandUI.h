#pragma once

#include "minigame/ui/MinigameUI.h"
#include "minigame/ui/tutorial/Mark.h"

namespace Engine {
class Image;
}

namespace Tandrel {

/// The sailor's glove that shows what to do, with its fingertip on the mark. Each gesture ends the one
/// before.
class HandUI : public Component {
 public:
  HandUI();

  /// Rests there.
  void Point(const Mark& target);
  /// Taps there in a halo, and goes away after the time; with 0 seconds it taps until it's stopped.
  void StartPoint(const Mark& target, float seconds = 0);
  /// Stays on the target; where that is gone, it stays where it is.
  void StartFollow(const Mark& target, std::optional<float> seconds = {});
  /// Shows a drag so many times, each taking `seconds`, and then rests where it began.
  void StartMove(const Mark& from, const Mark& to, int loopCount = 1, float seconds = 1,
                 Event<> onComplete = {});
  /// Holds a drag where it is.
  void Pause() { _isPaused = true; }
  /// Goes away, with whatever was left of the gesture.
  void Stop();
  /// Comes back where it was.
  void Setup() { SetActive(true); }

 private:
  void OnLateFrame() override;
  void Begin(const Mark& target, std::function<void()> step);
  void PlaceOn(const Mark& target);
  void Press(float depth);

  const Ref<Image> _halo, _glove;
  std::function<void()> _step;
  float _elapsed = 0, _side = 1;
  bool _isPaused = false;
};

/// The screen on which a tutorial's hands appear; hiding it stops them all.
///
///   _hands->PointAt({_drawButton}, 5);
class MinigameHandUI : public MinigameUI {
 public:
  MinigameHandUI();

  Vec2 handOffset;  ///< Keeps a fingertip clear of what is written on a thing.
  Mark WithOffset(const Mark& target) const { return target.Shifted(handOffset); }

  // The two usual ways to show what to do. Both bring the screen with them.
  /// A glove taps each of these, as `StartPoint` does, and no other stays.
  void PointAt(const std::vector<Mark>& targets, float seconds = 0);
  template <class T>
  void PointAt(const std::vector<Ref<T>>& targets, float seconds = 0) {
    PointAt(std::vector<Mark>(targets.begin(), targets.end()), seconds);
  }
  /// The first glove shows a drag, as `StartMove` does.
  void ShowDrag(const Mark& from, const Mark& to, int loopCount, float seconds, Event<> onComplete = {});

  /// Hands are made as they are asked for.
  HandUI& hand(size_t index = 0);
  const std::vector<Ref<HandUI>>& hands() const { return _hands; }
  void PauseAll();
  void StopAll();
  void DespawnAll();

 private:
  void OnHide() override { StopAll(); }

  std::vector<Ref<HandUI>> _hands;
};

/// A glove whose fingertip is where its object stands, for a canvas.
Ref<Image> AddGlove(const Spot& spot);

}  // namespace Tandrel
