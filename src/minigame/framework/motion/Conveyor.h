#pragma once

#include "app-frame/juice/JuiceMachine.h"
#include "foundation/variables/GenericReference.h"

namespace Tandrel {

/// Something that a conveyor carries from a start to an end, and parks out of sight in between.
class ConveyorObject : public Component {
 public:
  static constexpr Vec3 offscreenPoint{1000, 1000, 1000};

  float moveSpeed = 10;

  // The conveyor sets these for each run.
  Vec3 startPoint, endPoint;
  float duration = 1;  ///< It has arrived when this time is up, wherever it is.
  float speedFactor = 1;
  float speedChangeFactor = 1;  ///< How fast it takes up a new speed factor, in a second.

  Event<> onInitialize, onDeinitialize, onPause, onResume, onReachEndPoint;

  /// For a new copy: takes what the scene has set on the original, which its template knows nothing of.
  virtual void TakeSettings(const ConveyorObject& original) { moveSpeed = original.moveSpeed; }
  /// Sets off from the start, with the time that the way takes at its speed.
  virtual void Initialize();
  virtual void Deinitialize();
  /// One physics step; answers no once it has arrived.
  bool Run();

 protected:
  float timeElapsed() const { return _timeElapsed; }

 private:
  virtual void Move();

  float _curSpeedFactor = 1, _timeElapsed = 0;
  bool _beganAtRest = false;  ///< No time could be worked out, so its clock runs as fast as it moves.
};

/// An animation of the conveyor object beside it, which pauses and resumes with it.
class ConveyorObjectJuice : public Component {
 public:
  JuiceMachine juice{*this};

  void Play() { juice.Play(false); }
  void Stop() { juice.Stop(false); }

 private:
  void OnEnabled() override;
};

/// Carries a stream of things across the screen. It makes them once, and releases one after another in
/// shuffled order.
class ConveyorLayer : public Component {
 public:
  ConveyorLayer() = default;
  /// With markers for both ends at these places around it.
  ConveyorLayer(Vec3 start, Vec3 end);

  /// One that stands in the scene rides along itself; if it came from no `Template`, it can't be copied and
  /// rides alone. A copy gets its settings through `TakeSettings` and `ISpawnable::Copy`.
  std::vector<Ref<ConveyorObject>> templates;
  int instanceCountPerTemplate = 5;
  Ref<SceneObject> container;  ///< Holds the copies; nothing: the layer does.
  float minSpawnInterval = 1, maxSpawnInterval = 3;
  FloatReference lerpTimeToSetSpeedSeconds = 1;
  bool isRun = true;
  bool isCanSpawn = true;  ///< Else those under way ride on, and no other follows.

  Event<Ref<ConveyorObject>> onConveyorObjectSetup;  ///< Before it sets off: the time to change its way.
  Event<Ref<ConveyorObject>> onConveyorObjectReachEndPoint;

  // A change reaches those under way too.
  Ref<SceneObject> startPoint() const { return _startPoint; }
  void startPoint(const Ref<SceneObject>& value);
  Ref<SceneObject> endPoint() const { return _endPoint; }
  void endPoint(const Ref<SceneObject>& value);
  float duration() const { return _duration; }
  void duration(float value) { Change(_duration, value, &ConveyorObject::duration); }
  float speedFactor() const { return _speedFactor; }
  void speedFactor(float value) { Change(_speedFactor, value, &ConveyorObject::speedFactor); }
  float speedChangeFactor() const { return _speedChangeFactor; }
  void speedChangeFactor(float value) {
    Change(_speedChangeFactor, value, &ConveyorObject::speedChangeFactor);
  }
  /// Comes to the new factor gently.
  void LerpSpeedFactorValue(float newSpeedFactor);

  bool Contains(const Ref<ConveyorObject>& rider) const;
  using Component::Add;
  /// Parks it until its turn comes.
  void Add(const Ref<ConveyorObject>& rider);
  /// Leaves it where it is.
  void Remove(Ref<ConveyorObject> rider);

  /// Releases the next one now, unless that is still under way.
  void SpawnObject();
  void Pause();
  void Resume();

 protected:
  /// Tells it where to go, and how fast.
  virtual void SetUp(ConveyorObject& rider);

 private:
  using Riders = std::vector<Ref<ConveyorObject>>;

  void OnFirstFrame() override;
  void OnPhysicsStep() override;
  void Change(float& stored, float value, float ConveyorObject::* field);
  Routine EaseSpeedFactor(float goal);
  Riders LatestFirst();

  Ref<SceneObject> _startPoint, _endPoint;
  float _duration = 2, _speedFactor = 1, _speedChangeFactor = 1;
  Riders _instanceList, _waitingInstanceList, _runningInstanceList;
  float _spawnInterval = 0, _timeElapsed = 0;
};

}  // namespace Tandrel
