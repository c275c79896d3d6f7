#pragma once

#include <string>

#include "tools/recordings/Samples.h"

constexpr int effectsRate = 44100;

/// Notes of equal length, one after another, and their ringing on: "C4" is the middle C, "F#4" a semitone
/// above F, "-" is a rest, and "C4+E4" sounds together.
Samples Notes(const std::string& notes, double step, const std::string& instrument);
/// A tone that glides from one height to another.
Samples Glide(double from, double to, double seconds);
/// Air that rushes past, from one height to another; `rough` makes it crackle like paper.
Samples Rush(double from, double to, double seconds, double rough);
/// With so much of the echo of a small, friendly room.
Samples InRoom(Samples dry, double share);
