#include "tools/recordings/Effects.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <sstream>

namespace {

constexpr int rate = 44100;

double Wave(double turns) { return std::sin(2 * std::numbers::pi * turns); }

/// "C4" is the middle C, "F#4" a semitone above F.
double Hertz(const std::string& note) {
  static const std::string names = "C D EF G A B";
  const int semitone = int(names.find(note[0])) + (note[1] == '#');
  return 440 * std::exp2((semitone - 9) / 12. + (note.back() - '4'));
}

/// How an instrument sounds so many seconds after the note's start.
using Instrument = double (*)(double hertz, double time);

/// A soft mallet on a wooden bar: its overtone is gone at once.
double Marimba(double hertz, double time) {
  const double body = Wave(hertz * time) * std::exp(-5 * time);
  const double knock = Wave(3.93 * hertz * time) * std::exp(-25 * time);
  return (body + .25 * knock) * std::min(time / .003, 1.);
}

/// Bells that ring on for a while.
double Glockenspiel(double hertz, double time) {
  return (Wave(hertz * time) * std::exp(-3 * time) + .3 * Wave(2.76 * hertz * time) * std::exp(-8 * time)) *
         std::min(time / .002, 1.);
}

constexpr double longestNote = 4;

/// Strings far away, that swell and fade.
double Strings(double hertz, double time) {
  double sum = 0;
  for (const double detuned : {.997, 1., 1.003}) {
    sum += Wave(detuned * hertz * time) + .3 * Wave(2 * detuned * hertz * time);
  }
  return sum * std::pow(Wave(time / longestNote / 2), 2);
}

void Add(Samples& score, double start, double hertz, Instrument instrument, double volume = 1) {
  const size_t end = std::min(score.size(), size_t((start + longestNote) * rate));
  for (size_t i = size_t(start * rate); i < end; ++i) {
    score[i] += float(volume * instrument(hertz, double(i) / rate - start));
  }
}

/// Notes of equal length, one after another; "-" is a rest, and "C4+E4" sounds together.
void Add(Samples& score, double start, double step, const std::string& notes, Instrument instrument,
         double volume = 1) {
  std::istringstream beats(notes);
  for (std::string beat; beats >> beat; start += step) {
    std::istringstream chord(beat);
    for (std::string note; std::getline(chord, note, '+');) {
      if (note != "-") Add(score, start, Hertz(note), instrument, volume);
    }
  }
}

/// The echo of a small, friendly room.
Samples InRoom(Samples dry, double share = .25) {
  Samples wet(rate);
  wet.resize(dry.size());
  for (const double delay : {.0297, .0371, .0411, .0437}) {
    const size_t length = size_t(delay * rate);
    std::vector<float> echo(length);
    float dull = 0;
    for (size_t i = 0; i < dry.size(); ++i) {
      float& back = echo[i % length];
      wet[i] += back / 4;
      dull += .4f * (back - dull);
      back = dry[i] + .75f * dull;
    }
  }
  for (size_t i = 0; i < dry.size(); ++i) dry[i] = float((1 - share) * dry[i] + share * wet[i]);
  return dry;
}

Samples Melody(const std::string& notes, double step, Instrument instrument = Marimba) {
  Samples score(rate, step * double(std::ranges::count(notes, ' ')) + 1.2);
  Add(score, 0, step, notes, instrument);
  score = InRoom(std::move(score));
  SoftenEdges(score, 0, .3);
  return score;
}

/// A tone that glides from one height to another.
Samples Glide(double from, double to, double seconds) {
  Samples glide(rate, seconds);
  double turns = 0;
  for (size_t i = 0; i < glide.size(); ++i) {
    const double share = double(i) / double(glide.size());
    turns += from * std::pow(to / from, share) / rate;
    glide[i] = float(Wave(turns) * std::pow(1 - share, 2));
  }
  SoftenEdges(glide, .003, .01);
  return glide;
}

/// Air that rushes past, from one height to another; `rough` makes it crackle like paper.
Samples Rush(double from, double to, double seconds, double rough = 0) {
  Samples rush(rate, seconds);
  std::minstd_rand random;
  std::uniform_real_distribution<double> noise(-1, 1);
  double low = 0, band = 0, crackle = 1;
  for (size_t i = 0; i < rush.size(); ++i) {
    const double share = double(i) / double(rush.size());
    const double pull = 2 * std::sin(std::numbers::pi * from * std::pow(to / from, share) / rate);
    low += pull * band;
    band += pull * (noise(random) - low - .7 * band);
    if (i % 300 == 0) crackle = 1 - rough * std::abs(noise(random));
    rush[i] = float(band * crackle * std::pow(Wave(share / 2), 2));
  }
  return rush;
}

Samples Then(Samples first, const Samples& second) {
  first.insert(first.end(), second.begin(), second.end());
  return first;
}

/// Eight bars that go round without a seam: played twice, the second time with the echoes of the first.
Samples Music() {
  constexpr double beat = .75, bar = 4 * beat, length = 8 * bar;
  const std::string chords[] = {"C3+G3+E4", "A3+E4+C4", "F3+C4+A4", "G3+D4+B3",
                                "C3+G3+E4", "E3+B3+G4", "F3+A3+C4", "G3+D4+F4"};
  const std::string tunes[] = {"G4 - C5 - E5 - D5 -", "C5 - A4 - - - G4 -",  "A4 - C5 - D5 - C5 -",
                               "D5 - - - B4 - - -",   "E5 - G5 - E5 - D5 -", "B4 - D5 - G4 - - -",
                               "A4 - C5 - A4 - F4 -", "G4 - - - - - - -"};
  Samples score(rate, 2 * length);
  for (int i = 0; i < 16; ++i) {
    const double start = i * bar;
    Add(score, start, bar, chords[i % 8], Strings, .06);
    Add(score, start, beat / 2, tunes[i % 8], Marimba, .5);
    Add(score, start, 2 * beat, chords[i % 8].substr(0, 2) + " " + chords[i % 8].substr(3, 2), Marimba, .4);
  }
  return InRoom(std::move(score), .35).Part(length, 2 * length);
}

}  // namespace

const std::map<std::string, Effect> effects{
    {"tap", {[] { return Glide(900, 500, .07); }}},
    {"pop", {[] { return Glide(300, 900, .09); }}},
    {"right", {[] { return Melody("G4 C5 E5", .1); }}},
    {"wrong", {[] { return Melody("E4 C4", .16); }}},
    {"star", {[] { return Melody("E5 B5", .07, Glockenspiel); }}},
    {"win", {[] { return Melody("C5 E5 G5 - E5 C5+E5+G5", .13, Glockenspiel); }}},
    {"slide", {[] { return Rush(500, 2500, .35); }}},
    {"page", {[] { return Then(Rush(1500, 5000, .3, .9), Rush(3000, 900, .12, .5)); }}},
    {"music", {Music, -32}},
};
