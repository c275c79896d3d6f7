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
  float duration = 1;  ///< The object counts as arrived after this time, wherever it is.
  float speedFactor = 1;
  float speedChangeFactor = 1;  ///< How much the object's speed factor may change in a second.

  Event<> onInitialize, onDeinitialize, onPause, onResume, onReachEndPoint;

  /// Called on a new copy: takes over the settings that the scene gave the original, which its template
  /// lacks.
  virtual void TakeSettings(const ConveyorObject& original) { moveSpeed = original.moveSpeed; }
  /// Puts the object at `startPoint`, and works out `duration` from the distance and its speed.
  virtual void Initialize();
  virtual void Deinitialize();
  /// Moves the object by one physics step; false once it has arrived.
  bool Run();

 protected:
  float timeElapsed() const { return _timeElapsed; }

 private:
  virtual void Move();

  float _curSpeedFactor = 1, _timeElapsed = 0;
  /// The object was released at speed 0, which gives no duration, so its time passes only as fast as it
  /// moves.
  bool _beganAtRest = false;
};

/// An animation that pauses and resumes with the `ConveyorObject` on the same object.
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
  /// Adds markers for the start and the end at these local positions.
  ConveyorLayer(Vec3 start, Vec3 end);

  /// What the conveyor copies. An original that stands in the scene is carried too; if it came from no
  /// `Template` it can't be copied, and is carried alone. A copy gets its settings through `TakeSettings` and
  /// `ISpawnable::Copy`.
  std::vector<Ref<ConveyorObject>> templates;
  int instanceCountPerTemplate = 5;
  Ref<SceneObject> container;  ///< The parent of the copies; by default the layer's own object.
  float minSpawnInterval = 1, maxSpawnInterval = 3;
  FloatReference lerpTimeToSetSpeedSeconds = 1;
  bool isRun = true;
  bool isCanSpawn = true;  ///< When false, running objects go on, but no new one is released.

  /// Raised before an object sets off, so that a listener can change its way.
  Event<Ref<ConveyorObject>> onConveyorObjectSetup;
  Event<Ref<ConveyorObject>> onConveyorObjectReachEndPoint;

  // Setting one of these also changes the objects that are under way.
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
  /// Changes `speedFactor` gradually.
  void LerpSpeedFactorValue(float newSpeedFactor);

  bool Contains(const Ref<ConveyorObject>& rider) const;
  using Component::Add;
  /// Takes the object on, and parks it until it is released.
  void Add(const Ref<ConveyorObject>& rider);
  /// Takes the object off the conveyor, and leaves it where it is.
  void Remove(Ref<ConveyorObject> rider);

  /// Releases the next object now, unless that one is still under way.
  void SpawnObject();
  /// Makes an object that it carries the next one.
  void PutFirst(const Ref<ConveyorObject>& rider);
  void Pause();
  void Resume();

 protected:
  /// Gives an object its way and speed before it is released.
  virtual void SetUp(ConveyorObject& rider);

 private:
  using Riders = std::vector<Ref<ConveyorObject>>;

  void OnFirstFrame() override;
  void OnPhysicsStep() override;
  void Change(float& stored, float value, float ConveyorObject::* field);
  Routine EaseSpeedFactor(float goal);
  Riders LatestFirst();
  void RefillWaiting();

  Ref<SceneObject> _startPoint, _endPoint;
  float _duration = 2, _speedFactor = 1, _speedChangeFactor = 1;
  Riders _instanceList, _waitingInstanceList, _runningInstanceList;
  float _spawnInterval = 0, _timeElapsed = 0;
};

}  // namespace Tandrel
