#include "minigame/framework/LerpVariables.h"

#include "engine/data/Format.h"
#include "progress/MinigameVariables.h"

namespace Tandrel {

/// Assets last for the whole run, so all who ask for the same bounds share one variable.
template <class Variable, class Bound>
static Ref<Variable> AdaptiveVariable(Bound easiest, Bound hardest) {
  const AssetOf<Variable> variable(Format("By adaptiveness from {0} to {1}", easiest, hardest));
  variable->lerp = {easiest, hardest, MinigameVariables::gamingAdaptiveness};
  return variable;
}

FloatReference ByAdaptiveness(float easiest, float hardest) {
  return AdaptiveVariable<FloatMinMaxLerpVariable>(easiest, hardest);
}

IntReference ByAdaptiveness(int easiest, int hardest) {
  return AdaptiveVariable<IntMinMaxLerpVariable>(easiest, hardest);
}

}  // namespace Tandrel
