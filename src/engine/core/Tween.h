#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Ease.h"
#include "engine/core/Ref.h"

namespace Engine {

class SceneObject;

/// What a tween changes of its object. A new one for the same aspect takes over: the one before completes
/// where it stands.
enum class Aspect { Any, Place, Turn, Size, Look, Fade };

/// Something that changes over time: `step` gets 0 to 1, bent by `ease`, and the very end once.
struct Tween {
  float seconds = 0;
  Easing ease = {};
  std::function<void(float)> step = nullptr;
  std::function<void()> onComplete = nullptr;
  float delay = 0;
  int repeats = 1;        // -1: for ever
  bool pingPong = false;  // there and back count as one
  Aspect aspect = Aspect::Any;
  bool isPrompt = false;                     // begins before anything is drawn again, not with the next frame
  std::function<void()> onCutOff = nullptr;  // its object was deactivated before the end
};

/// Names a tween for the whole run; a number whose tween has ended does nothing.
using TweenId = int;

/// Runs the tweens by game time. A tween ends silently, where it stands, when its object is deactivated or
/// destroyed; nothing ever runs inside the call that starts it.
class Tweens {
 public:
  TweenId Start(const Ref<SceneObject>& host, Tween tween);
  void Cancel(TweenId id, bool completes = false);
  /// Jumps to the end and completes; an endless one ends where it stands.
  void Finish(TweenId id);
  /// Completes what changes this aspect of the object now.
  void TakeOver(const SceneObject& host, Aspect aspect);
  /// The object is deactivated.
  void CutOffAllOf(const SceneObject& host);
  void Pause(TweenId id);
  void Resume(TweenId id);
  bool isRunning(TweenId id) const;
  /// Reads and replaces what runs at the end, so that more can be hung on behind it.
  std::function<void()> onComplete(TweenId id) const;
  void onComplete(TweenId id, std::function<void()> callback);

  void Step(float seconds);
  void BeginPrompt();

 private:
  struct Running : Tween {
    TweenId id;
    Ref<SceneObject> host;
    int startedIn;
    float passed = 0;
    bool isPaused = false, isOver = false;
  };
  using Entry = std::shared_ptr<Running>;

  Entry Find(TweenId id) const;
  static void Advance(Running& tween, float seconds);
  static void Show(Running& tween, float share);
  static void End(Running& tween, bool completes);

  std::vector<Entry> _running;
  TweenId _lastId = 0;
};

}  // namespace Engine
