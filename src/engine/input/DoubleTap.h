#pragma once

namespace Engine {

/// The most seconds from the first to the second tap of somebody who has learned to click twice. Controls
/// take the two for one.
constexpr double longestDoubleTap = .4;

}  // namespace Engine
