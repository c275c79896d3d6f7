#pragma once

namespace Tandrel {

/// What a place or a direction is measured in.
enum class Space { World, Self };

}  // namespace Tandrel
