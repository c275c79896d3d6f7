#include "minigame/models/MinigameComplexity.h"

#include <algorithm>
#include <array>

#include "progress/MinigameVariables.h"

namespace Tandrel {

void MinigameComplexity::OnEnableModule() {
  Listen(MinigameVariables::complexityIndex->onValueChanged,
         [this](int value) { onIndexValueChanged(value); });
  index(Fun);  // before the flow starts, which loads the learner's record for this level
}

int MinigameComplexity::index() const { return MinigameVariables::complexityIndex->value(); }

void MinigameComplexity::index(int value) {
  MinigameVariables::complexityIndex->value(std::clamp<int>(value, Fun, Crazy));
}

std::string MinigameComplexity::type() const { return std::array{"Fun", "Tricky", "Crazy"}.at(index()); }

bool MinigameComplexity::hasUnlockedTricky() const { return MinigameVariables::hasUnlockedTricky->value(); }
void MinigameComplexity::hasUnlockedTricky(bool value) { MinigameVariables::hasUnlockedTricky->value(value); }
bool MinigameComplexity::hasUnlockedCrazy() const { return MinigameVariables::hasUnlockedCrazy->value(); }
void MinigameComplexity::hasUnlockedCrazy(bool value) { MinigameVariables::hasUnlockedCrazy->value(value); }

}  // namespace Tandrel
