#include "engine/drawing/View.h"

#include "engine/core/App.h"

namespace Engine {

View& View::Current() { return RunState<View>(); }

}  // namespace Engine
