#pragma once

#include <unordered_map>

#include "engine/core/Asset.h"
#include "engine/core/Scene.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"

namespace Engine {

/// One run of the app: its scenes, assets, clock and frame loop. A test makes its own and turns the clock by
/// hand.
class App {
 public:
  App();
  ~App();
  App(const App&) = delete;
  static App& Current();
  static bool isRunning();

  /// Runs the `AtStart` functions that come before the first scene, loads that scene, then runs the rest.
  void Start(const std::string& scene);
  /// Runs one frame. `draw` is called at the frame's drawing step; tests leave it out.
  void Frame(float seconds = 1 / 60.f, const std::function<void()>& draw = {});
  void Quit() { _isQuitting = true; }
  bool isQuitting() const { return _isQuitting; }
  void TellFocus(bool hasFocus);
  void TellPause(bool isPaused);

  Scenes scenes;
  Routines routines;
  Tweens tweens;
  /// Counts up with every change that can alter the layout of a canvas.
  uint32_t layoutVersion = 1;

  bool isAssembling() const { return _assemblies > 0; }

 private:
  friend class Assembly;
  friend class Component;
  friend class Life;
  friend class Scene;
  friend class SceneObject;
  friend struct Time;
  friend struct WallClock;
  friend Assets& assets();
  friend SceneObject& PrototypeOf(const std::shared_ptr<const Blueprint>&);
  template <class T>
  friend T& RunState();

  int NextSerial() { return ++_lastSerial; }
  int NextSceneHandle() { return ++_lastSceneHandle; }
  void ComesAlive(Component& component) { _fresh.push_back(component); }
  void Welcome(Component& component);
  void FinishAssembly();
  void CallFirstFrames();
  void StepPhysics(float seconds);
  void LetLeave();
  template <class Tell>
  void TellAll(Tell tell);

  struct {
    double now = 0, unscaledNow = 0;
    float delta = 0, unscaledDelta = 0, scale = 1;
    int frame = 0;
  } _time;
  struct FixedDate {
    int64_t utcTicks, localOffsetTicks;
  };
  std::optional<FixedDate> _fixedDate;  // no `RunState`, since any thread may ask for the date
  double _physicsTime = 0;
  int _lastSerial = 0, _lastSceneHandle = 0;
  bool _isQuitting = false;

  std::unordered_map<const void*, std::shared_ptr<void>> _state;
  std::vector<const void*> _stateOrder;
  Assets assets;
  std::unordered_map<const Blueprint*, std::unique_ptr<SceneObject>> _prototypes;

  int _assemblies = 0;
  std::vector<Ref<Component>> _fresh;
  std::vector<Ref<SceneObject>> _parents, _awaken;

  std::vector<Ref<Component>> _awaitingFirstFrame;
  HookList _frameHooks, _lateFrameHooks, _physicsHooks;
  std::vector<Ref<SceneObject>> _leaving;
  std::vector<Ref<Component>> _leavingComponents;
};

/// The one T of this run, made at its first use: what a class would otherwise keep in static fields.
template <class T>
T& RunState() {
  // The key's address tells types apart, even two of one name in different files.
  static const char key = 0;
  App& app = App::Current();
  std::shared_ptr<void>& state = app._state[&key];
  if (!state) {
    state = std::make_shared<T>();
    app._stateOrder.push_back(&key);
  }
  return *static_cast<T*>(state.get());
}

/// Has a function run at every start of the app, in no fixed order among others of the same moment.
class AtStart {
 public:
  enum class When { BeforeFirstScene, AfterFirstScene };
  AtStart(When when, void (*run)());

 private:
  friend class App;
  static std::vector<std::pair<When, void (*)()>>& all();
};

template <class T>
std::vector<Ref<T>> FindAll() {
  std::vector<Ref<T>> found;
  Scenes& scenes = App::Current().scenes;
  for (const auto& scene : scenes.loaded()) scene->root().CollectBelow(found);
  scenes.persistent().root().CollectBelow(found);
  return found;
}

template <class T>
Ref<T> FindAny() {
  const auto all = FindAll<T>();
  return all.empty() ? nullptr : all.front();
}

}  // namespace Engine
