#pragma once

#include "literacy/characters/LumaglyphCharacterSet.h"

namespace Zelmor {

/// The app's own characters: for each sound a friend whose name has it. Their figures know the animations
/// "idle", "talk", "hop" and "wiggle".
extern const AssetOf<LumaglyphCharacterLoadableSet> soundFriends;

/// The name of the picture of the friend who makes a sound.
std::string PictureOf(PhonemeKey sound);

}  // namespace Zelmor
