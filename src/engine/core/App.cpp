#include "engine/core/App.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Pointers.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/ui/Layout.h"
#include "engine/web/Web.h"

namespace Engine {

static App* current = nullptr;

App::App()
    : _frameHooks(&Component::OnFrame, "OnFrame", 1),
      _lateFrameHooks(&Component::OnLateFrame, "OnLateFrame", 2),
      _physicsHooks(&Component::OnPhysicsStep, "OnPhysicsStep", 4) {
  if (current) throw InvalidOperationError("Another app is running");
  current = this;
  scenes._persistent = std::make_unique<Scene>("Persistent");
  scenes._persistent->Build(nullptr);
}

App::~App() {
  TellAll([](Component& component) { component.OnAppQuit(); });
  scenes.EndAll();
  Tasks::EndAll();
  _prototypes.clear();
  while (!_stateOrder.empty()) {
    const auto last = _state.extract(_stateOrder.back());
    _stateOrder.pop_back();  // before it ends, since that may make another one
  }
  scenes._persistent.reset();
  current = nullptr;
}

App& App::Current() {
  if (!current) throw InvalidOperationError("No app is running");
  return *current;
}

bool App::isRunning() { return current; }

void App::Start(const std::string& scene) {
  if (!SceneEntry::Find(scene)) throw ArgumentError("There is no scene " + scene, "scene");
  auto run = [](AtStart::When when) {
    for (const auto& [moment, function] : AtStart::all()) {
      if (moment == when) Guard("start", function);
    }
  };
  run(AtStart::When::BeforeFirstScene);
  scenes.Load(scene);
  Frame(0);
  run(AtStart::When::AfterFirstScene);
}

void App::Frame(float seconds, const std::function<void()>& draw) {
  ++_time.frame;
  _time.unscaledDelta = seconds;
  _time.delta = seconds * _time.scale;
  _time.unscaledNow += _time.unscaledDelta;
  _time.now += _time.delta;

  scenes.ApplyChanges();
  LayOutCanvases();  // so that first frames and fingers find everything in its place
  CallFirstFrames();
  Pointers::Current().TellScene();
  Keyboard::Current().TellScene();
  StepPhysics(_time.delta);
  _frameHooks.Call();
  routines.RunDue();
  Web::Receive();
  Tasks::RunDue();
  tweens.Step(_time.delta);
  CallFirstFrames();  // so that nothing is drawn before its first frame
  _lateFrameHooks.Call();
  tweens.BeginPrompt();
  LetLeave();
  LayOutCanvases();
  if (draw) draw();
  routines.RunEndOfFrame();
  LetLeave();
}

void App::StepPhysics(float seconds) {
  _physicsTime += seconds;
  for (; _physicsTime >= Time::fixedDelta; _physicsTime -= Time::fixedDelta) {
    _physicsHooks.Call();
    PhysicsWorld::Current().Step();
  }
}

void App::Welcome(Component& component) {
  _frameHooks.Welcome(component);
  _lateFrameHooks.Welcome(component);
  _physicsHooks.Welcome(component);
  if (!component._life.hadFirstFrame()) _awaitingFirstFrame.push_back(component);
}

void App::CallFirstFrames() {
  if (_awaitingFirstFrame.empty()) return;
  std::vector<Ref<Component>> awaiting = std::exchange(_awaitingFirstFrame, {});
  std::ranges::stable_sort(awaiting, {}, [](const Ref<Component>& component) {
    return component ? component->_life.serial() : 0;
  });
  for (const Ref<Component>& component : awaiting) {
    if (component) component->_life.FirstFrame();
  }
}

void App::LetLeave() {
  while (!_leaving.empty() || !_leavingComponents.empty()) {
    for (const Ref<Component>& component : std::exchange(_leavingComponents, {})) {
      if (component) component->_object->Leave(*component);
    }
    for (const Ref<SceneObject>& object : std::exchange(_leaving, {})) {
      if (object) object->Leave();
    }
  }
}

template <class Tell>
void App::TellAll(Tell tell) {
  for (const Ref<Component>& component : FindAll<Component>()) {
    if (component && component->_life.isOn()) Guard("app event", [&] { tell(*component); });
  }
}

void App::TellFocus(bool hasFocus) {
  TellAll([=](Component& component) { component.OnAppFocus(hasFocus); });
}

void App::TellPause(bool isPaused) {
  TellAll([=](Component& component) { component.OnAppPause(isPaused); });
}

Assembly::Assembly() { ++App::Current()._assemblies; }

Assembly::~Assembly() {
  App& app = App::Current();
  if (app._assemblies == 1) {
    app.FinishAssembly();
  } else {
    --app._assemblies;
  }
}

void App::FinishAssembly() {
  _assemblies = 0;
  std::vector<Ref<Component>> fresh = std::exchange(_fresh, {});
  const std::vector<Ref<SceneObject>> parents = std::exchange(_parents, {}),
                                      awaken = std::exchange(_awaken, {});
  for (const Ref<SceneObject>& parent : parents) {
    if (parent) parent->TellChildrenChanged();
  }
  std::ranges::stable_sort(
      fresh, {}, [](const Ref<Component>& component) { return component ? component->creationOrder() : 0; });
  for (const Ref<Component>& component : fresh) {
    if (component) component->_life.Create();
  }
  for (const Ref<Component>& component : fresh) {
    if (component) component->_life.SwitchOn();
  }
  for (const Ref<SceneObject>& object : awaken) {
    if (object) object->Settle();
  }
}

AtStart::AtStart(When when, void (*run)()) { all().emplace_back(when, run); }

std::vector<std::pair<AtStart::When, void (*)()>>& AtStart::all() {
  static std::vector<std::pair<When, void (*)()>> all;
  return all;
}

double Time::now() { return App::Current()._time.now; }
float Time::delta() { return App::Current()._time.delta; }
double Time::unscaledNow() { return App::Current()._time.unscaledNow; }
float Time::unscaledDelta() { return App::Current()._time.unscaledDelta; }
float Time::scale() { return App::Current()._time.scale; }
void Time::scale(float value) { App::Current()._time.scale = value; }
int Time::frame() { return App::Current()._time.frame; }

}  // namespace Engine
