#pragma once

#include "app-frame/juice/JuiceMachine.h"

namespace Zelmor {

/// The ways in which panels and pieces come and go everywhere in the app.
JuiceFlow FadeIn();
JuiceFlow FadeOut();
JuiceFlow PopIn();
JuiceFlow PopOut();

}  // namespace Zelmor
