#pragma once

#include "foundation/variables/GenericVariable.h"

/// What the library shares with the learner's account and the developer tools.
namespace Tandrel::LibraryVariables {

/// In seconds; what is left over from the last reading, and belongs to one learner.
inline const AssetOf<FloatVariable> remainingReadingTime("Remaining Reading Time");
inline const AssetOf<BoolVariable> shouldOverrideBookSelection("Should Override Book Selection");
inline const AssetOf<BoolVariable> shouldOverrideProgressNumber("Should Override Progress Number");

}  // namespace Tandrel::LibraryVariables
