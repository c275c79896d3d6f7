#include "lessons/zones/GameInfo.h"

namespace Tandrel::ZoneGames {

constexpr GameInfo fishing{"Fishing", "tropical-fish", "Fishing"};
constexpr GameInfo letterFishing{"Letter fishing", "blowfish", "LetterFishing"};
constexpr GameInfo pictureSnap{"Snap", "octopus", "PictureSnap"};
constexpr GameInfo wordSnap{"Word snap", "joker", "WordSnap"};
constexpr GameInfo fingerDance{"Finger dance", "red-paper-lantern", "FingerDance"};
constexpr GameInfo fingerDanceRace{"Dance race", "red-paper-lantern", "FingerDanceRace"};
constexpr GameInfo characterFingerDance{"Friend dance", "maracas", "CharacterFingerDance"};
constexpr GameInfo letterFingerDance{"Letter dance", "input-latin-lowercase", "LetterFingerDance"};
constexpr GameInfo letterFingerDanceRace{"Letter race", "input-latin-lowercase", "LetterFingerDanceRace"};
constexpr GameInfo rizi{"Egg bounce", "spotted-egg", "Rizi"};
constexpr GameInfo riziForTwo{"Eggs for two", "spotted-egg", "RiziTwoPlayer"};
constexpr GameInfo funPinball{"Pinball", "crab", "FunPinball"};
constexpr GameInfo pinball{"Word pinball", "oyster", "Pinball"};
constexpr GameInfo moles{"Moles", "mole-face", "ZiduZezudor"};

}  // namespace Tandrel::ZoneGames
