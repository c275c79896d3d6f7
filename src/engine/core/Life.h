#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"

namespace Engine {

class Component;

/// Where a component stands between its creation and its end. Every hook is run from here, and each step
/// looks at the state that it finds: hooks may switch objects on and off, this one's included.
class Life {
 public:
  using Hook = void (Component::*)();

  explicit Life(Component& component) : _component(component) {}

  /// What the component's owner wants; whether it is on also depends on its object.
  bool isWanted() const { return _isWanted; }
  void Want(bool value);
  bool isCreated() const { return _isCreated; }
  bool isOn() const { return _isOn; }
  /// Counts up with every creation; frame hooks run in this order.
  int serial() const { return _serial; }

  void Create();
  void SwitchOn();
  void SwitchOff();
  void End();
  void FirstFrame();
  bool hadFirstFrame() const { return _hadFirstFrame; }
  RoutineHandle Start(Routine routine);
  void Run(Hook hook, const char* name);

  std::vector<Subscription> listening;
  uint8_t listed = 0;  // one bit for each HookList that knows the component

 private:
  void Disable();
  void Deactivate();

  Component& _component;
  std::vector<RoutineHandle> _routines;
  int _serial = 0;
  bool _isWanted = true;
  bool _isCreating = false;
  bool _isCreated = false;
  bool _isActive = false;
  bool _isOn = false;
  bool _hadFirstFrame = false;
};

/// The components that take one of the hooks that come again and again, in the order of their creation.
class HookList {
 public:
  HookList(Life::Hook hook, const char* name, uint8_t bit) : _hook(hook), _name(name), _bit(bit) {}

  void Welcome(Component& component);
  void Call();
  /// The hook that runs now isn't overridden: its component leaves the list.
  void DropCurrent() { _isDropped = true; }

 private:
  struct Entry {
    ObjectId id;
    Component* component;
    int serial;
  };

  bool Keeps(const Entry& entry);

  const Life::Hook _hook;
  const char* const _name;
  const uint8_t _bit;
  std::vector<Entry> _entries;
  bool _isSorted = true;
  bool _isDropped = false;
};

}  // namespace Engine
