#pragma once

#include <string>

#include "tools/effects/Samples.h"

constexpr int effectsRate = 44100;

/// Plays notes `step` seconds apart and lets them ring on: "C4" is the middle C, "F#4" a semitone above F,
/// "-" is a rest, and "C4+E4" is a chord.
Samples Notes(const std::string& notes, double step, const std::string& instrument);
/// A tone that glides from one frequency to another, in hertz.
Samples Glide(double from, double to, double seconds);
/// Noise like rushing air, whose pitch glides between two frequencies; `rough` makes it crackle like paper.
Samples Rush(double from, double to, double seconds, double rough);
/// Mixes in the reverberation of a small room; `share` goes from 0, none, to 1.
Samples InRoom(Samples dry, double share);
