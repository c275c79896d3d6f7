#pragma once

#include <vector>

#include "engine/core/SceneObject.h"
#include "foundation/variables/GenericCustomVariable.h"
#include "foundation/variables/GenericVariable.h"

namespace Zelmor {

/// A variable that is clamped to 0..1 and updates derived values whenever it is set.
class TweakableVariable : public FloatVariable {
 protected:
  void OnLoaded() override;
  void Store(const float& value) override;
  virtual void UpdateRuntimeValues() = 0;
};

/// Maps its 0..1 onto a range, as a float and as a truncated int.
class RangeTweakable : public TweakableVariable {
 public:
  Vec2 tweakValueRange;  ///< The results at 0 (x) and at 1 (y).
  Ref<FloatVariable> tweakValueFloatVariable;
  Ref<IntVariable> tweakValueIntVariable;

  float tweakValueFloat() const { return _tweakValueFloat; }
  int tweakValueInt() const { return int(_tweakValueFloat); }

 private:
  void UpdateRuntimeValues() override;

  float _tweakValueFloat = 0;
};

/// Maps its 0..1 onto the items of a list. The index is truncated, so only exactly 1 picks the last item.
template <class T>
class ArrayTweakable : public TweakableVariable {
 public:
  std::vector<T> tweakArrayValueRange;

  int tweakValueIndex() const { return _tweakValueIndex; }
  const T& tweakValueObject() const { return _tweakValueObject; }

 private:
  void UpdateRuntimeValues() override {
    if (tweakArrayValueRange.empty()) return;
    _tweakValueIndex = int(Clamp01(value()) * (tweakArrayValueRange.size() - 1));
    _tweakValueObject = tweakArrayValueRange[_tweakValueIndex];
  }

  int _tweakValueIndex = 0;
  T _tweakValueObject{};
};

class SceneObjectArrayTweakable : public ArrayTweakable<Ref<SceneObject>> {
 public:
  template <class T>
  Ref<T> GetTweakValueObject() const {
    return tweakValueObject()->template Get<T>();
  }
};

using SceneObjectValueSource = GenericCustomVariable<Ref<SceneObject>>;

class RangeTweakableFloatValueSource : public FloatCustomVariable {
 public:
  Ref<RangeTweakable> range;

  float GetValue() override { return range->tweakValueFloat(); }
};

class RangeTweakableIntValueSource : public IntCustomVariable {
 public:
  Ref<RangeTweakable> range;

  int GetValue() override { return range->tweakValueInt(); }
};

class ArrayTweakableSceneObjectValueSource : public SceneObjectValueSource {
 public:
  Ref<SceneObjectArrayTweakable> array;

  Ref<SceneObject> GetValue() override { return array->tweakValueObject(); }
};

}  // namespace Zelmor
