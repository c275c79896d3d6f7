#include "lessons/zones/GameInfo.h"

#include "engine/ui/Image.h"
#include "foundation/Names.h"

namespace Tandrel {

void GameInfo::Show(const Ref<Image>& place) const {
  place->picture(image);
  if (!isPair) return;
  place->color.a = 0;
  const float height = place->rect().size.y;
  for (const float side : {-1.f, 1.f}) {
    const Vec2 shift = Vec2{.27f * side, -.1f * side} * height;
    place->At(Centre, shift).Add<Image>(image, .75f * height)->takesTouch = false;
  }
}

}  // namespace Tandrel

namespace Tandrel::ZoneGames {

static constexpr GameInfo funGames[] = {
    {"Picture Snap", "octopus", "PictureSnap"},
    {"Finger Dance", "red-paper-lantern", "FingerDance"},
    {"Fishing", "tropical-fish", "Fishing"},
    {"Rabbit Run", "carrot", "RabbitRun"},
    {"Paint the Sails", "artist-palette", "FunPaintball"},
    {"Egg Bounce", "spotted-egg", "Rizi"},
    {"Pinball", "crab", "FunPinball"},
    {"Grumpy Moles", "mole-face", "ZiduZezudor"},
    {"Pancakes", "pancakes", "FunDorezEdova"},
    {"Island Hop", "desert-island", "VadodErorodude"},
    {"Pictures in the Stars", "bat", "SuperSearch"},
    {"I Spy", "looking-glass", "FunDOva"},
    {"Bubble Plane", "small-airplane", "FunRezivurArazide"},
};

static constexpr GameInfo gamesForTwo[] = {
    {"Snap for Two", "clapping-hands", "SnapTwoPlayer"},
    {"Dance Race", "red-paper-lantern", "FingerDanceRace", true},
    {"Eggs for Two", "spotted-egg", "RiziTwoPlayer", true},
    {"Two Rabbits", "carrot", "RabbitRunTwoPlayer", true},
    {"Letter Race", "input-latin-lowercase", "LetterFingerDanceRace"},
    {"Listening Race", "ear", "ListeningFingerDanceRace"},
};

static constexpr GameInfo otherGames[] = {
    {"Rolling Coast", "rabbit-face", "RabbitRunAR"},
    {"Letter Dance", "musical-notes", "LetterFingerDance"},
    {"Friend Dance", "maracas", "CharacterFingerDance"},
    {"Paint the Letter", "paintbrush", "LetterPaintball"},
    {"Paint the Sound", "elephant", "CharacterPaintball"},
    {"Paint the Word", "sailboat", "WordPaintball"},
    {"Friends in the Stars", "glowing-star", "CharacterSearch"},
    {"Sounds in the Stars", "telescope", "SoundSearch"},
    {"Sound Biscuits", "cloche", "SoundPicker"},
    {"Picture Biscuits", "cookie", "PicturePicker"},
    {"Word Biscuits", "cupcake", "WordPicker"},
    {"Hungry Chests", "treasure", "RoomTidy"},
    {"Word Snap", "joker", "WordSnap"},
    {"Flip Snap", "card-back", "SpriteCardSnap"},
    {"Word Pinball", "oyster", "Pinball"},
    {"Word Pancakes", "strawberry", "DorezEdova"},
    {"Word Balloons", "balloon", "RezivurArazide"},
    {"Letter Fishing", "blowfish", "LetterFishing"},
    {"Washing Day", "raccoon", "WordBuilder"},
    {"All Aboard", "ring-buoy", "LumaglyphBuilder"},
    {"Letter Quest", "frog", "LetterQuest"},
};

std::span<const GameInfo> forFun() { return funGames; }
std::span<const GameInfo> forTwo() { return gamesForTwo; }

std::vector<GameInfo> all() {
  std::vector<GameInfo> games;
  for (const std::span<const GameInfo> kind : {forFun(), forTwo(), std::span<const GameInfo>(otherGames)})
    games.insert(games.end(), kind.begin(), kind.end());
  return games;
}

}  // namespace Tandrel::ZoneGames
