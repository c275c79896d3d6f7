#pragma once

#include "minigame/Rounds.h"

namespace Tandrel {
class Minigame;
}

/// The forms in which the aiming games are played.
namespace Tandrel::Aiming {

/// One target with two decoys, or more for a skilled child.
Rounds::Size RoundSize();

/// The form in which a word is said, and read on a target.
void PlayWithWords(Minigame& game);

/// The form for fun, in which a picture is shown and found again.
void PlayWithPictures(Minigame& game);

}  // namespace Tandrel::Aiming
