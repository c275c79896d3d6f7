#include "foundation/movement/Gestures.h"

#include "engine/core/App.h"

namespace Zelmor::Gestures {

static void Scale(SceneObject& thing, Tween tween, std::function<float(float share)> scale) {
  thing.localScale(scale(0));
  tween.step = [&thing, scale](float share) { thing.localScale(scale(share)); };
  tween.aspect = Aspect::Size;
  App::Current().tweens.Start(thing, std::move(tween));
}

void PopUp(SceneObject& thing, float seconds, float from) {
  Scale(thing, {.seconds = seconds, .ease = EaseType::EaseOutBack},
        [=](float share) { return Blend(from, 1.f, share); });
}

void Swell(SceneObject& thing, float seconds, float by) {
  Scale(thing, {.seconds = seconds}, [=](float share) { return 1 + by * std::sin(share * pi); });
}

void Bump(SceneObject& thing, float seconds, float by) {
  Scale(thing, {.seconds = seconds, .ease = EaseType::EasePunch},
        [=](float share) { return 1 + by * share; });
}

}  // namespace Zelmor::Gestures
