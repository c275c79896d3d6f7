#pragma once

#include <vector>

#include "engine/core/SceneObject.h"
#include "foundation/variables/GenericCustomVariable.h"
#include "foundation/variables/GenericVariable.h"

namespace Zelmor {

/// A variable held between 0 and 1; the values that hang on it follow its changes.
class TweakableVariable : public FloatVariable {
 protected:
  void OnLoaded() override;
  void Store(const float& value) override;
  virtual void UpdateRuntimeValues() = 0;
};

/// Slides along a range, as a number and cut to a whole one.
class RangeTweakable : public TweakableVariable {
 public:
  Vec2 tweakValueRange;  ///< What 0 and 1 stand for.
  Ref<FloatVariable> tweakValueFloatVariable;
  Ref<IntVariable> tweakValueIntVariable;

  float tweakValueFloat() const { return _tweakValueFloat; }
  int tweakValueInt() const { return int(_tweakValueFloat); }

 private:
  void UpdateRuntimeValues() override;

  float _tweakValueFloat = 0;
};

/// Picks one of a list; only 1 itself picks the last.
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
