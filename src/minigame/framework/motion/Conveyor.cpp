#include "minigame/framework/motion/Conveyor.h"

#include <limits>

#include "engine/core/MoveTowards.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "foundation/collections/ListExtensions.h"
#include "minigame/framework/spawning/Spawner.h"

namespace Tandrel {

void ConveyorObject::Initialize() {
  _timeElapsed = 0;
  _curSpeedFactor = speedFactor;
  _beganAtRest = speedFactor <= 0;
  const float speed = moveSpeed * (_beganAtRest ? 1 : speedFactor);
  duration = speed > 0 ? Length(endPoint - startPoint) / speed : std::numeric_limits<float>::infinity();
  object().position(startPoint);
  SetActive(true);
  onInitialize();
}

void ConveyorObject::Deinitialize() {
  object().position(offscreenPoint);
  SetActive(false);
  onDeinitialize();
}

bool ConveyorObject::Run() {
  if (_timeElapsed >= duration) {
    onReachEndPoint();
    return false;
  }
  _curSpeedFactor = MoveTowards(_curSpeedFactor, speedFactor, speedChangeFactor * Time::fixedDelta);
  Move();
  _timeElapsed += Time::fixedDelta * (_beganAtRest ? _curSpeedFactor : 1);
  return true;
}

void ConveyorObject::Move() {
  object().position(
      MoveTowards(object().position(), endPoint, moveSpeed * _curSpeedFactor * Time::fixedDelta));
}

void ConveyorObjectJuice::OnEnabled() {
  const Ref<ConveyorObject> rider = Get<ConveyorObject>();
  Listen(rider->onPause, [this] { juice.Pause(); });
  Listen(rider->onResume, [this] { juice.Resume(); });
}

ConveyorLayer::ConveyorLayer(Vec3 start, Vec3 end)
    : _startPoint(At(start).Add("Start")), _endPoint(At(end).Add("End")) {}

void ConveyorLayer::OnFirstFrame() {
  for (const Ref<ConveyorObject>& original : templates) {
    const auto takeSettings = [&](ConveyorObject& copy) {
      copy.TakeSettings(*original);
      if (const Ref<ISpawnable> spawnable = copy.Get<ISpawnable>()) spawnable->Copy(original->object());
    };
    for (int left = original->object().blueprint() ? instanceCountPerTemplate : 0; left > 0; --left) {
      Add(Copy<ConveyorObject>(original, container ? container : object(), takeSettings));
    }
    if (original->object().isInScene()) Add(original);
  }
}

void ConveyorLayer::OnPhysicsStep() {
  if (!isRun) return;
  if (isCanSpawn && _timeElapsed >= _spawnInterval) {
    _spawnInterval = Random::Range(minSpawnInterval, maxSpawnInterval);
    _timeElapsed = 0;
    SpawnObject();
  }
  for (const Ref<ConveyorObject>& rider : LatestFirst()) {
    // A listener to an earlier arrival may have removed this object.
    if (!Zelmor::Contains(_runningInstanceList, rider) || rider->Run()) continue;
    Zelmor::Remove(_runningInstanceList, rider);
    rider->Deinitialize();
    onConveyorObjectReachEndPoint(rider);
  }
  _timeElapsed = isCanSpawn ? _timeElapsed + Time::fixedDelta * _speedFactor : 0;
}

ConveyorLayer::Riders ConveyorLayer::LatestFirst() {
  std::erase(_runningInstanceList, Ref<ConveyorObject>());
  return {_runningInstanceList.rbegin(), _runningInstanceList.rend()};
}

void ConveyorLayer::RefillWaiting() {
  if (!_waitingInstanceList.empty()) return;
  _waitingInstanceList = _instanceList;
  Random::Shuffle(_waitingInstanceList);
}

void ConveyorLayer::SpawnObject() {
  Remove({});  // drops the objects that have been destroyed
  RefillWaiting();
  if (_waitingInstanceList.empty()) return;
  const Ref<ConveyorObject> rider = TakeFirst(_waitingInstanceList);
  if (Zelmor::Contains(_runningInstanceList, rider)) return;
  SetUp(*rider);
  _runningInstanceList.push_back(rider);
  onConveyorObjectSetup(rider);
  rider->Initialize();
}

void ConveyorLayer::PutFirst(const Ref<ConveyorObject>& rider) {
  if (!Contains(rider)) return;
  RefillWaiting();
  std::erase(_waitingInstanceList, rider);
  _waitingInstanceList.insert(_waitingInstanceList.begin(), rider);
}

void ConveyorLayer::SetUp(ConveyorObject& rider) {
  if (_startPoint) rider.startPoint = _startPoint->position();
  if (_endPoint) rider.endPoint = _endPoint->position();
  rider.speedFactor = _speedFactor;
  rider.speedChangeFactor = _speedChangeFactor;
}

void ConveyorLayer::startPoint(const Ref<SceneObject>& value) {
  if (std::exchange(_startPoint, value) == value) return;
  for (const Ref<ConveyorObject>& rider : LatestFirst()) rider->startPoint = value->position();
}

void ConveyorLayer::endPoint(const Ref<SceneObject>& value) {
  if (std::exchange(_endPoint, value) == value) return;
  for (const Ref<ConveyorObject>& rider : LatestFirst()) rider->endPoint = value->position();
}

void ConveyorLayer::Change(float& stored, float value, float ConveyorObject::* field) {
  if (std::exchange(stored, value) == value) return;
  for (const Ref<ConveyorObject>& rider : LatestFirst()) (*rider).*field = value;
}

void ConveyorLayer::LerpSpeedFactorValue(float newSpeedFactor) {
  if (object().activeInHierarchy()) StartRoutine(EaseSpeedFactor(newSpeedFactor));
}

Routine ConveyorLayer::EaseSpeedFactor(float goal) {
  for (float share = 0; share < lerpTimeToSetSpeedSeconds; share += Time::delta() / 2) {
    speedFactor(Blend(_speedFactor, goal, Clamp01(share)));
    co_await EndOfFrame();
  }
}

bool ConveyorLayer::Contains(const Ref<ConveyorObject>& rider) const {
  return Zelmor::Contains(_instanceList, rider);
}

void ConveyorLayer::Add(const Ref<ConveyorObject>& rider) {
  if (Contains(rider)) return;
  _instanceList.push_back(rider);
  rider->Deinitialize();
}

void ConveyorLayer::Remove(Ref<ConveyorObject> rider) {
  for (Riders* list : {&_instanceList, &_waitingInstanceList, &_runningInstanceList})
    std::erase(*list, rider);
}

void ConveyorLayer::Pause() {
  isRun = false;
  for (const Ref<ConveyorObject>& rider : LatestFirst()) rider->onPause();
}

void ConveyorLayer::Resume() {
  isRun = true;
  for (const Ref<ConveyorObject>& rider : LatestFirst()) rider->onResume();
}

}  // namespace Tandrel
