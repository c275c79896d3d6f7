#pragma once

namespace Engine {

/// How a movement speeds up and slows down.
enum class Ease { Linear, In, Out, InOut, OutBack, OutElastic };

/// How far the movement has come after the share `t` of its time.
float Eased(Ease ease, float t);

}  // namespace Engine
