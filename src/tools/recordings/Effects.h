#pragma once

#include <map>
#include <string>

#include "tools/recordings/Samples.h"

struct Effect {
  Samples (*play)();
  double loudness = -24;
};

/// The app's effects and its music, by name; all is played on instruments of our own.
extern const std::map<std::string, Effect> effects;
