/// Synthesises the app's effects and its music from the scores in a folder.
///
/// Each JSON file there maps an effect's name to its score, which is one of
///
///   {"notes": "G4 C5 E5", "step": 0.1}      on the "instrument" marimba, glockenspiel, singer or strings;
///                                           "seconds" cuts it short; F#4 is sharp, C4+E4 a chord, - a rest
///   {"glide": [900, 500], "seconds": 0.07}  a tone, in hertz
///   {"rush": [500, 2500], "seconds": 0.35}  air or water; "rough", up to 1, makes it crackle
///   {"parts": [...]}                        several of these, each "at" its second and with its "volume"
///
/// An effect may give its "loudness" in decibels, and after how many seconds it shall "loop" without a seam.

#include <algorithm>
#include <iostream>
#include <nlohmann/json.hpp>

#include "tools/effects/Instruments.h"
#include "tools/effects/Recording.h"

namespace fs = std::filesystem;
using Json = nlohmann::json;

namespace {

constexpr double usualLoudness = -24;  // well below what is spoken

Samples PlayNotes(const Json& score) {
  const std::string notes = score.at("notes");
  const double step = score.value("step", 0.), ringing = 1.2;
  const double seconds = score.value("seconds", step * double(std::ranges::count(notes, ' ')) + ringing);
  Samples played = Notes(notes, step, score.value("instrument", "marimba"));
  played.resize(size_t(seconds * effectsRate));
  played = InRoom(std::move(played), .25);
  SoftenEdges(played, 0, std::min(.3, seconds / 5));
  return played;
}

Samples Play(const Json& score) {
  if (score.contains("notes")) return PlayNotes(score);
  if (score.contains("glide")) return Glide(score["glide"].at(0), score["glide"].at(1), score.at("seconds"));
  if (score.contains("rush")) {
    return Rush(score["rush"].at(0), score["rush"].at(1), score.at("seconds"), score.value("rough", 0.));
  }
  if (!score.contains("parts")) throw std::runtime_error("A score needs notes, a glide, a rush or parts");
  Samples whole(effectsRate);
  for (const Json& part : score["parts"]) {
    const Samples played = Play(part);
    const size_t start = size_t(part.value("at", 0.) * effectsRate);
    const float volume = part.value("volume", 1.f);
    whole.resize(std::max(whole.size(), start + played.size()));
    for (size_t i = 0; i < played.size(); ++i) whole[start + i] += volume * played[i];
  }
  return whole;
}

/// Makes a seamless loop: what rings on beyond its end is mixed into its start.
Samples Looped(const Samples& once, double seconds) {
  Samples loop(effectsRate, seconds);
  for (size_t i = 0; i < once.size(); ++i) loop.at(i % std::max<size_t>(loop.size(), 1)) += once[i];
  return loop;
}

Recording EffectOf(const std::string& name, const Json& score) {
  const auto make = [=] {
    try {
      return score.contains("loop") ? Looped(Play(score), score["loop"]) : Play(score);
    } catch (const std::exception& error) {
      throw std::runtime_error("The effect \"" + name + "\": " + error.what());
    }
  };
  return {score.dump(), make, score.value("loudness", usualLoudness)};
}

Recordings Collect(const fs::path& folder) {
  Recordings effects;
  for (const fs::path& file : fs::directory_iterator(folder)) {
    const Json scores = ReadJSON(file);
    for (const auto& [name, score] : scores.items()) {
      if (!effects.emplace(name, EffectOf(name, score)).second) {
        throw std::runtime_error(file.string() + ": there is an effect \"" + name + "\" already");
      }
    }
  }
  return effects;
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "Usage: make-effects FOLDER SCORES\n";
    return 2;
  }
  try {
    Make(Collect(arguments[2]), arguments[1], arguments[0]);
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
