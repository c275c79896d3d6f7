#include "tools/recordings/Speaker.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <random>
#include <set>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

constexpr int rate = 16000;
constexpr int lineSpeed = 85, wordSpeed = 70, soundSpeed = 50;
constexpr double pauseAroundSounds = .4;

const pico_Char* Text(const char* text) { return reinterpret_cast<const pico_Char*>(text); }

void Check(pico_Status status) {
  if (status < PICO_OK) throw std::runtime_error("the speech synthesiser failed: " + std::to_string(status));
}

/// Boosts or cuts the frequencies around `hertz`.
void Emphasise(Samples& samples, double hertz, double decibels) {
  const double gain = std::pow(10, decibels / 40), angle = 2 * std::numbers::pi * hertz / rate;
  const double width = std::sin(angle) / 1.4, a0 = 1 + width / gain, middle = -2 * std::cos(angle) / a0;
  Filter peak{{(1 + width * gain) / a0, middle, (1 - width * gain) / a0}, {middle, (1 - width / gain) / a0}};
  for (float& sample : samples) sample = float(peak.Next(sample));
}

/// A low-pass filter that leaves only the voice's hum, below some 400 Hz.
Samples Hum(Samples samples) {
  for (int pass = 0; pass < 3; ++pass) {
    float low = 0;
    for (float& sample : samples) sample = low += .2f * (sample - low);
  }
  return samples;
}

/// When the voice sets in, in seconds.
double VoiceStart(const Samples& syllable) {
  const Samples hum = Hum(syllable);
  const float peak = std::ranges::max(hum);
  return double(std::ranges::find_if(hum, [&](float sample) { return sample > .4f * peak; }) - hum.begin()) /
         rate;
}

/// How well two stretches of samples match, so that one can blend into the other.
double Likeness(const float* a, const float* b, size_t count) {
  double both = 0, power = 1e-9;
  for (size_t i = 0; i < count; ++i) {
    both += a[i] * b[i];
    power += b[i] * b[i];
  }
  return both / std::sqrt(power);
}

/// Makes a steady sound longer: pieces from anywhere in it overlap, each taken where it fits the one before.
Samples Hold(const Samples& steady, double seconds) {
  const size_t overlap = std::min<size_t>(steady.rate / 50, steady.size() / 3);
  const size_t starts = steady.size() - 2 * overlap;
  std::minstd_rand random;
  Samples held = steady.Part(0, 2. * double(overlap) / steady.rate);
  while (held.seconds() < seconds) {
    float* end = held.data() + held.size() - overlap;
    size_t best = 0;
    double bestLikeness = -1e9;
    for (int tries = 0; tries < 200; ++tries) {
      const size_t start = random() % (starts + 1);
      const double likeness = Likeness(end, &steady[start], overlap);
      if (likeness > bestLikeness) std::tie(best, bestLikeness) = std::tie(start, likeness);
    }
    for (size_t i = 0; i < overlap; ++i) {
      const float share = float(i) / float(overlap);
      end[i] = end[i] * (1 - share) + steady[best + i] * share;
    }
    const auto next = steady.begin() + ptrdiff_t(best + overlap);
    held.insert(held.end(), next, next + ptrdiff_t(overlap));
  }
  return held;
}

/// Makes a whisper with the timbre of that sound, by scattering tiny pieces of it at random.
Samples Whispered(const Samples& sound, double seconds) {
  constexpr size_t speck = rate / 200;
  std::minstd_rand random;
  Samples whisper(rate, seconds);
  for (size_t count = whisper.size() / 8; count > 0; --count) {
    const size_t from = random() % (sound.size() - speck), to = random() % (whisper.size() - speck);
    const double sign = random() % 2 ? 1 : -1;
    for (size_t i = 0; i < speck; ++i) {
      whisper[to + i] += float(sign * sound[from + i] * std::sin(std::numbers::pi * double(i) / speck));
    }
  }
  return whisper;
}

/// Lengthens a steady sound, as a teacher draws out "sss".
Samples DrawnOut(const Samples& steady) {
  Samples held = Hold(steady, .6);
  SoftenEdges(held, .06, .15);
  return held;
}

}  // namespace

Speaker::Speaker(const fs::path& folder) {
  Check(pico_initialize(_memory.data(), pico_Uint32(_memory.size()), &_system));
  Check(pico_createVoiceDefinition(_system, Text("voice")));
  for (const char* file : {"en-GB_ta.bin", "en-GB_kh0_sg.bin"}) {
    pico_Resource resource = nullptr;
    pico_Retstring name;
    Check(pico_loadResource(_system, Text((folder / file).c_str()), &resource));
    Check(pico_getResourceName(_system, resource, name));
    Check(pico_addResourceToVoiceDefinition(_system, Text("voice"), Text(name)));
  }
  Check(pico_newEngine(_system, Text("voice"), &_engine));
}

Speaker::~Speaker() { pico_terminate(&_system); }

Samples Speaker::Speak(const std::string& text, int speed) {
  const std::string marked = "<speed level='" + std::to_string(speed) + "'>" + text + "</speed>";
  Check(pico_resetEngine(_engine, PICO_RESET_FULL));  // or a line would depend on the one before
  Samples spoken(rate);
  for (size_t sent = 0; sent <= marked.size();) {  // the closing zero ends the sentence
    pico_Int16 count = 0, type = 0;
    Check(
        pico_putTextUtf8(_engine, Text(marked.c_str() + sent), pico_Int16(marked.size() + 1 - sent), &count));
    sent += count;
    for (pico_Status status = PICO_STEP_BUSY; status == PICO_STEP_BUSY;) {
      std::array<short, 512> wave;
      Check(status = pico_getData(_engine, wave.data(), sizeof wave, &count, &type));
      for (int i = 0; i < count / 2; ++i) spoken.push_back(float(wave[i]) / 32768);
    }
  }
  Emphasise(spoken, 3000, 8);  // the voice is dull by nature, and consonants differ up here
  Trim(spoken);
  return spoken;
}

Samples Speaker::Say(const Script& script) {
  Samples said(rate);
  for (const auto& [kind, text] : script) {
    using enum Utterance::Kind;
    Samples part = kind == Sound ? SaySound(text) : Speak(text, kind == Word ? wordSpeed : lineSpeed);
    Trim(part);
    // A lone hiss or puff is much fainter than a word.
    Level(part, -30);
    SoftenEdges(part, .003, .02);
    if (!said.empty()) said.resize(said.size() + size_t(pauseAroundSounds * rate));
    said.insert(said.end(), part.begin(), part.end());
  }
  return said;
}

Samples Speaker::SaySound(const std::string& sound) {
  static const std::set<std::string> steady{"s", "f", "T", "S", "m", "n", "N"};
  // Without a vowel beside them, "m" and "n" or "f" and "th" are nearly alike, so what sets them apart is
  // brought out: a frequency and its gain in decibels.
  static const std::map<std::string, std::pair<double, double>> colours{
      {"m", {1100, 10}}, {"n", {2500, 10}}, {"f", {1800, 8}}, {"T", {3500, -6}}};
  // For each buzzing sound: the hiss that it is made from, and how many decibels that lies above the hum.
  static const std::map<std::string, std::pair<std::string, double>> buzzing{
      {"z", {"s", -3}}, {"Z", {"S", -3}}, {"v", {"f", -10}}, {"D", {"T", -12}}};
  // These sounds differ only in how the mouth opens. So each is spoken before a vowel, and cut off this many
  // seconds after the voice has set in.
  static const std::map<std::string, double> opening{{"p", -.01},  {"b", .06}, {"d", .05}, {"g", .05},
                                                     {"d_Z", .05}, {"w", .2},  {"j", .17}};
  constexpr double openingOfPairs = .12;

  if (steady.contains(sound)) {
    Samples alone = SaySlowly(sound);
    if (colours.contains(sound)) Emphasise(alone, colours.at(sound).first, colours.at(sound).second);
    return DrawnOut(alone.Part(.25 * alone.seconds(), .6 * alone.seconds()));
  }
  if (buzzing.contains(sound)) return SayBuzzing(buzzing.at(sound).first, buzzing.at(sound).second);
  if (sound == "h") {
    const Samples syllable = SaySlowly("\"h3:");
    Samples breath = Whispered(syllable.Part(VoiceStart(syllable) - .06, VoiceStart(syllable)), .35);
    SoftenEdges(breath, .04, .2);
    return breath;
  }
  if (sound == "l" || sound == "r") {
    const Samples syllable = SaySlowly('"' + sound + "3:");
    return DrawnOut(syllable.Part(VoiceStart(syllable) + .02, VoiceStart(syllable) + .09));
  }
  if (opening.contains(sound) || sound.find_last_of("lrwmn") == sound.size() - 1) {
    const double seconds = opening.contains(sound) ? opening.at(sound) : openingOfPairs;
    const Samples syllable = SaySlowly('"' + sound + (sound == "p" ? "A:" : "3:"));
    Samples pure = syllable.Part(0, VoiceStart(syllable) + seconds);
    SoftenEdges(pure, 0, seconds > .1 ? .07 : .035);
    return pure;
  }
  if (sound.find_first_of(":@{EIQUV") == std::string::npos) return Speak(Dictated(sound), wordSpeed);
  // The synthesiser puts a breath before a vowel, and lets a short one drift off at its end, since no English
  // word ends in one. Both are cut away.
  const Samples vowel = SaySlowly('"' + sound);
  Samples pure = vowel.Part(VoiceStart(vowel) - .02, vowel.seconds() - (sound.size() == 1 ? .085 : 0));
  SoftenEdges(pure, .015, .06);
  return pure;
}

/// Alone, the synthesiser whispers a "z" or a "v", so they are made of the hum of an "m" and a hiss.
Samples Speaker::SayBuzzing(const std::string& hiss, double hissLevel) {
  Samples hum = Hum(SaySound("m")), noise = SaySound(hiss);
  Level(hum, -30);
  Level(noise, -30 + hissLevel);
  const float peak = std::ranges::max(hum);
  hum.resize(std::min(hum.size(), noise.size()));
  for (size_t i = 0; i < hum.size(); ++i) hum[i] += noise[i] * (1 + .7f * hum[i] / peak);
  return hum;
}

Samples Speaker::SaySlowly(const std::string& sounds) { return Speak(Dictated(sounds), soundSpeed); }
