#include "lessons/zones/GameInfo.h"

namespace Tandrel::ZoneGames {

constexpr GameInfo fishing{"Fishing", "tropical-fish", "Fishing"};
constexpr GameInfo letterFishing{"Letter Fishing", "blowfish", "LetterFishing"};
constexpr GameInfo pictureSnap{"Snap", "octopus", "PictureSnap"};
constexpr GameInfo wordSnap{"Word Snap", "joker", "WordSnap"};
constexpr GameInfo fingerDance{"Finger Dance", "red-paper-lantern", "FingerDance"};
constexpr GameInfo fingerDanceRace{"Dance Race", "red-paper-lantern", "FingerDanceRace"};
constexpr GameInfo characterFingerDance{"Friend Dance", "maracas", "CharacterFingerDance"};
constexpr GameInfo letterFingerDance{"Letter Dance", "input-latin-lowercase", "LetterFingerDance"};
constexpr GameInfo letterFingerDanceRace{"Letter Race", "input-latin-lowercase", "LetterFingerDanceRace"};
constexpr GameInfo rizi{"Egg Bounce", "spotted-egg", "Rizi"};
constexpr GameInfo riziForTwo{"Eggs for Two", "spotted-egg", "RiziTwoPlayer"};
constexpr GameInfo funPinball{"Pinball", "crab", "FunPinball"};
constexpr GameInfo pinball{"Word Pinball", "oyster", "Pinball"};
constexpr GameInfo moles{"Moles", "mole-face", "ZiduZezudor"};

}  // namespace Tandrel::ZoneGames
