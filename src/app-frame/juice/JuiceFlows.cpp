#include "app-frame/juice/JuiceFlows.h"

#include "engine/ui/Theme.h"

namespace Zelmor {

JuiceFlow FadeIn() {
  return {.duration = Theme::appear.seconds,
          .actions = {{.actionType = JuiceAction::Alpha, .easing = EaseType::EaseOutCubic, .isFrom = true}}};
}

JuiceFlow FadeOut() {
  return {.duration = Theme::leave.seconds,
          .actions = {{.actionType = JuiceAction::Alpha, .easing = Theme::leave.ease}}};
}

JuiceFlow PopIn() {
  JuiceFlow flow = FadeIn();
  flow.actions.push_back({.actionType = JuiceAction::ScaleUniform,
                          .floatValue = .7f,
                          .easing = Theme::appear.ease,
                          .isFrom = true});
  return flow;
}

JuiceFlow PopOut() {
  JuiceFlow flow = FadeOut();
  flow.actions.push_back(
      {.actionType = JuiceAction::ScaleUniform, .floatValue = .7f, .easing = Theme::leave.ease});
  return flow;
}

}  // namespace Zelmor
