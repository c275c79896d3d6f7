#pragma once

#include "literacy/characters/LumaglyphCharacterSet.h"

namespace Zelmor {

/// The app's own character set. Each character's name contains its phoneme, and their skeletons have the
/// animations "idle", "talk", "hop" and "wiggle".
extern const AssetOf<LumaglyphCharacterLoadableSet> soundFriends;

/// The name of the picture of the phoneme's character.
std::string PictureOf(PhonemeKey sound);

}  // namespace Zelmor
