#pragma once

#include "app-frame/juice/JuiceAction.h"
#include "engine/core/Component.h"

namespace Zelmor {

/// One step of a juice machine: what it does to whom, for how long, and when.
struct JuiceFlow {
  enum class Type {
    Append,  ///< Starts after everything before it.
    Join,    ///< Starts with the last one that was appended; what follows still waits for both lengths.
  };
  static constexpr int endless = -1;

  std::string label = {};  ///< For code that looks for certain flows, to change them.
  Type type = Type::Append;
  float delay = 0, duration = 0;
  int repeatCount = 1;
  bool isPingPong = false;                     ///< There and back count as one.
  std::vector<Ref<SceneObject>> targets = {};  ///< None: the machine's own object.
  std::vector<JuiceAction> actions = {};
  Event<> onStart = {}, onComplete = {};

  float Length() const;
};

/// Plays a short sequence of movements, colours and sizes, and can put everything back afterwards. It ends
/// with its owner's object, so that a reused copy starts clean.
///
///   JuiceMachine pop{*this};
///   card->pop.flows = {{.duration = .3f, .actions = {{.actionType = JuiceAction::Scale, ...}}}};
///
/// Code may change the flows at any time; what runs already goes on as it was.
class JuiceMachine {
 public:
  explicit JuiceMachine(Component& owner) : _owner(owner) {}
  ~JuiceMachine();
  JuiceMachine(const JuiceMachine&) = delete;

  std::vector<JuiceFlow> flows;
  Event<> onStart, onComplete;

  /// Started again while it plays, it drops what was under way without completing. The given
  /// handler runs with the next completion, once.
  void Play(bool shouldRevert, Event<> onComplete = {});
  /// Completes where it stands; does nothing unless it plays.
  void Stop(bool shouldRevert);
  /// Ends without completing.
  void Cancel();
  void Pause();
  void Resume();
  /// Puts back all that has been animated since the last time, as it was before.
  void Revert();
  bool isPlaying() const { return _isPlaying; }

  auto begin() { return flows.begin(); }
  auto end() { return flows.end(); }

 private:
  struct Kept {
    Ref<SceneObject> target;
    JuiceAction::ActionType type;
    Aspect aspect;
    std::function<void()> restore;
  };

  /// Has everything end with the owner's object, also what an earlier play would put back.
  void WatchOwner();
  /// Answers when all of it will have come to its end.
  float Schedule();
  TweenId After(float seconds, std::function<void()> callback);
  void Begin(JuiceFlow flow);
  void Animate(const JuiceFlow& flow, const JuiceAction& action, SceneObject& target,
               std::function<void()> onComplete);
  void Finish();
  void Complete(bool shouldRevert);
  void DropFlows();

  Component& _owner;
  bool _isPlaying = false, _reverts = false;
  TweenId _watch = 0, _start = 0, _completion = 0;
  std::vector<TweenId> _calls;   // each begins a flow
  std::vector<TweenId> _tweens;  // of the flows that have begun
  std::vector<Kept> _kept;
  Event<> _onceComplete;
};

}  // namespace Zelmor
