#pragma once

#include "foundation/variables/GenericVariable.h"

/// What a minigame shares with the scenes around it: the lessons fill it from the learner's progress, and
/// read it back for their report.
namespace Tandrel::MinigameVariables {

// The running game, or the last one, and whether the learner has finished its tutorial, or the game itself.
inline const AssetOf<StringVariable> minigameId("Minigame id");
inline const AssetOf<BoolVariable> isOnboardingFinished("Is onboarding finished");
inline const AssetOf<BoolVariable> hasPlayedToEnd("Has played to the end");

// How hard the game is to play, from 0 to 1, and by how much a right answer raises that.
inline const AssetOf<FloatVariable> gamingAdaptiveness("Gaming adaptiveness");
inline const AssetOf<FloatVariable> gamingAdaptivenessUpStep("Gaming adaptiveness up step");
inline const AssetOf<BoolVariable> isNewGamingAdaptivenessData("Is new gaming adaptiveness data");

// The same for how hard its words are to read.
inline const AssetOf<FloatVariable> literacyAdaptiveness("Literacy adaptiveness");
inline const AssetOf<FloatVariable> literacyAdaptivenessUpStep("Literacy adaptiveness up step");
inline const AssetOf<BoolVariable> isNewLiteracyAdaptivenessData("Is new literacy adaptiveness data");

// What the lesson asks for.
inline const AssetOf<BoolVariable> shouldUseLiteracyAdaptiveness("Should use literacy adaptiveness");
inline const AssetOf<BoolVariable> shouldUseDelayedLumaglyph("Should use delayed Lumaglyph");

inline const AssetOf<BoolVariable> hasUnlockedTricky("Has unlocked Tricky");
inline const AssetOf<BoolVariable> hasUnlockedCrazy("Has unlocked Crazy");

// What the learner has chosen and answered.
inline const AssetOf<IntVariable> complexityIndex("Complexity index");
inline const AssetOf<BoolVariable> isRightHanded("Is right-handed",
                                                 [](BoolVariable& is) { is.initialValue = true; });
inline const AssetOf<IntVariable> feedbackIndex("Feedback index",
                                                [](IntVariable& index) { index.initialValue = 1; });
inline const AssetOf<BoolVariable> isPositiveReview("Is positive review");
/// Whether the running game has asked for a review. If not, `isPositiveReview` is another game's.
inline const AssetOf<BoolVariable> hasReviewed("Has reviewed");
inline const AssetOf<BoolVariable> didSkip("Did skip");

}  // namespace Tandrel::MinigameVariables
