#pragma once

namespace Tandrel {

/// The side of the screen on which a hand plays.
enum class InputOrientation { Left, Right };

}  // namespace Tandrel
