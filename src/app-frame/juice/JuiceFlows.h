#pragma once

#include "app-frame/juice/JuiceMachine.h"

namespace Zelmor {

/// The flows with which panels and pieces appear and disappear throughout the app.
JuiceFlow FadeIn();
JuiceFlow FadeOut();
JuiceFlow PopIn();
JuiceFlow PopOut();

}  // namespace Zelmor
