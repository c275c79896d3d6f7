#pragma once

#include "engine/core/Component.h"

namespace Engine {

/// Fades a part of a canvas, or closes it to fingers. Groups within groups add up.
class CanvasGroup : public Component {
 public:
  float alpha = 1;
  bool blocksRaycasts = true;  ///< When false, touches pass through the group to what lies behind it.

  bool interactable() const { return _interactable; }
  void interactable(bool value);

 private:
  void Appear(Appearance& appearance) const override;

  bool _interactable = true;
};

/// A component that hears when a canvas group above it, or beside it, opens or closes to fingers.
class ICanvasGroupListener {
 public:
  virtual void OnCanvasGroupChanged() = 0;

 protected:
  ~ICanvasGroupListener() = default;
};

/// Whether every canvas group on the object and above is open to fingers.
bool IsInteractable(const SceneObject& object);

}  // namespace Engine
