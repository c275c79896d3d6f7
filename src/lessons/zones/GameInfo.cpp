#include "lessons/zones/GameInfo.h"

#include "engine/core/Scene.h"

namespace Tandrel::ZoneGames {

constexpr GameInfo fishing{"Fishing", "tropical-fish", "Fishing"};
constexpr GameInfo letterFishing{"Letter fishing", "blowfish", "LetterFishing"};
constexpr GameInfo pictureSnap{"Snap", "octopus", "PictureSnap"};
constexpr GameInfo wordSnap{"Word snap", "joker", "WordSnap"};
constexpr GameInfo fingerDance{"Finger dance", "drum", "FingerDance"};
constexpr GameInfo fingerDanceRace{"Dance race", "drum", "FingerDanceRace"};
constexpr GameInfo characterFingerDance{"Friend dance", "maracas", "CharacterFingerDance"};
constexpr GameInfo letterFingerDance{"Letter dance", "input-latin-lowercase", "LetterFingerDance"};
constexpr GameInfo rizi{"Egg bounce", "spotted-egg", "Rizi"};
constexpr GameInfo riziForTwo{"Eggs for two", "spotted-egg", "RiziTwoPlayer"};
constexpr GameInfo funPinball{"Pinball", "crab", "FunPinball"};
constexpr GameInfo pinball{"Word pinball", "oyster", "Pinball"};
constexpr GameInfo moles{"Moles", "hammer", "ZiduZezudor"};

std::vector<GameInfo> Present(std::vector<GameInfo> games) {
  std::erase_if(games, [](const GameInfo& game) { return !Engine::SceneEntry::Find(game.scene); });
  return games;
}

}  // namespace Tandrel::ZoneGames
