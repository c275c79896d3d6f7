#include "engine/core/Life.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/core/Component.h"
#include "engine/core/Log.h"

namespace Engine {

void Life::Want(bool value) {
  if (_isWanted == value) return;
  _isWanted = value;
  if (value) {
    if (App::Current().isAssembling()) return App::Current().ComesAlive(_component);
    Create();
    SwitchOn();
  } else {
    SwitchOff();
  }
}

void Life::Create() {
  if (_isCreating || !_component._object->activeInHierarchy()) return;
  _isCreating = true;
  _serial = App::Current().NextSerial();
  Run(&Component::OnCreate, "OnCreate");
  _isCreated = true;
}

void Life::SwitchOn() {
  if (!_isCreated || !_component._object->activeInHierarchy()) return;
  if (!std::exchange(_isActive, true)) Run(&Component::OnActivated, "OnActivated");
  if (_isOn || !_component.isActiveAndEnabled()) return;
  _isOn = true;
  App::Current().Welcome(_component);
  Run(&Component::OnEnabled, "OnEnabled");
}

void Life::SwitchOff() {
  if (!_component.isActiveAndEnabled()) Disable();
  if (!_component._object->activeInHierarchy()) Deactivate();
}

void Life::End() {
  Disable();
  Deactivate();
  if (_isCreated) Run(&Component::OnDestroyed, "OnDestroyed");
}

// Both end only what had begun before their hook, since that may switch the component on again.

void Life::Disable() {
  if (!std::exchange(_isOn, false)) return;
  const std::vector<Subscription> handlers = std::exchange(listening, {});
  Run(&Component::OnDisabled, "OnDisabled");
  for (const Subscription& handler : handlers) handler->Remove();
}

void Life::Deactivate() {
  if (!std::exchange(_isActive, false)) return;
  const std::vector<RoutineHandle> routines = std::exchange(_routines, {});
  Run(&Component::OnDeactivated, "OnDeactivated");
  for (const RoutineHandle& routine : routines) routine->Stop();
}

void Life::FirstFrame() {
  if (_isOn && !std::exchange(_hadFirstFrame, true)) Run(&Component::OnFirstFrame, "OnFirstFrame");
}

RoutineHandle Life::Start(Routine routine) {
  auto running = std::make_shared<RunningRoutine>(std::move(routine));
  if (!_component._object->activeInHierarchy()) {
    Log::Error("No routine starts on the inactive object " + _component._object->name());
    running->Stop();
    return running;
  }
  std::erase_if(_routines, [](const RoutineHandle& routine) { return !routine->isRunning(); });
  _routines.push_back(running);
  App::Current().routines.Start(running);
  return running;
}

void Life::Run(Hook hook, const char* name) {
  try {
    (_component.*hook)();
  } catch (...) {
    Log::CaughtIn(TypeName(typeid(_component)) + "::" + name);
  }
}

void HookList::Welcome(Component& component) {
  Life& life = component._life;
  if (life.listed & _bit) return;
  life.listed |= _bit;
  _isSorted &= _entries.empty() || _entries.back().serial < life.serial();
  _entries.push_back({component.id(), &component, life.serial()});
}

bool HookList::Keeps(const Entry& entry) {
  if (!IsAlive(entry.id)) return false;
  Life& life = entry.component->_life;
  bool keeps = life.isOn();
  if (keeps && life.hadFirstFrame()) {
    _isDropped = false;
    life.Run(_hook, _name);
    if (!_isDropped) return true;
    keeps = false;
  }
  if (!keeps) life.listed &= ~_bit;
  return keeps;
}

void HookList::Call() {
  if (!std::exchange(_isSorted, true)) std::ranges::stable_sort(_entries, {}, &Entry::serial);
  const size_t count = _entries.size();  // what is switched on meanwhile waits for the next call
  size_t kept = 0;
  for (size_t i = 0; i < count; ++i) {
    const Entry entry = _entries[i];
    if (Keeps(entry)) _entries[kept++] = entry;
  }
  _entries.erase(_entries.begin() + kept, _entries.begin() + count);
}

}  // namespace Engine
