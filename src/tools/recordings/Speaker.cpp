#include "tools/recordings/Speaker.h"

#include <espeak-ng/espeak_ng.h>
#include <espeak-ng/speak_lib.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <random>
#include <regex>
#include <set>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

constexpr double pauseAroundSounds = .4;

/// A woman's voice without the synthesiser's usual roughness and echo, tuned until a speech recogniser
/// understood most single words.
constexpr char voice[] = R"(language variant
name tandrel
gender female
pitch 150 215
roughness 0
flutter 2
formant 0 102 90 165
formant 1 110 80 220
formant 2 110 70 135
formant 3 107 110 120
formant 4 106 90 150
formant 5 115 80 150
formant 6 115 80 150
formant 7 115 80 150
formant 8 115 80 150
voicing 120
consonants 60 140
breath 2 3 3 2 1 3 3 4
stressAmp 21 15 20 20 20 22 23 20
stressAdd -15 15 -10 -10 0 0 10 10
)";

/// The synthesiser looks for voices only among its own data, so these get a second home with our voice in it.
void AddVoice(const fs::path& home) {
  espeak_ng_InitializePath(nullptr);
  const char* shared = nullptr;
  espeak_Info(&shared);
  const fs::path data = home / "espeak-ng-data";
  fs::create_directories(data / "voices/!v");
  for (const auto& entry : fs::directory_iterator(shared)) {
    const fs::path link = data / entry.path().filename();
    if (!fs::exists(link)) fs::create_symlink(entry.path(), link);
  }
  std::ofstream(data / "voices/!v/tandrel") << voice;
}

/// How well the end of one sound goes on in another.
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

/// When the closed mouth of a "b" or "d" opens, in seconds.
double Release(const Samples& syllable) {
  const float peak = std::ranges::max(syllable);
  const auto loud = std::ranges::find_if(syllable, [&](float sample) { return sample > .4f * peak; });
  return double(loud - syllable.begin()) / syllable.rate;
}

Speaker* listener = nullptr;

}  // namespace

Speaker::Speaker(const fs::path& home) {
  AddVoice(home);
  _spoken.rate =
      espeak_Initialize(AUDIO_OUTPUT_SYNCHRONOUS, 0, home.c_str(), espeakINITIALIZE_PHONEME_EVENTS);
  if (espeak_SetVoiceByName("en-gb-x-rp+tandrel") != EE_OK) {
    throw std::runtime_error("the speech synthesiser doesn't speak British English");
  }
  listener = this;
  espeak_SetSynthCallback([](short* wave, int count, espeak_EVENT* event) {
    for (int i = 0; i < count; ++i) listener->_spoken.push_back(float(wave[i]) / 32768);
    for (; event->type != espeakEVENT_LIST_TERMINATED; ++event) {
      if (event->type == espeakEVENT_PHONEME && event->id.string[0] != '_') {
        listener->_phonemeStarts.push_back(event->audio_position / 1000.);
      }
    }
    return 0;
  });
}

Speaker::~Speaker() { espeak_Terminate(); }

void Speaker::Speak(const std::string& text, int wordsAMinute) {
  _spoken.clear();
  _phonemeStarts.clear();
  espeak_SetParameter(espeakRATE, wordsAMinute, 0);
  espeak_Synth(text.c_str(), text.size() + 1, 0, POS_CHARACTER, 0, espeakCHARS_UTF8 | espeakPHONEMES, nullptr,
               nullptr);
}

Samples Speaker::Say(const std::string& written) {
  static const std::regex hush(R"(\bShh\b[.!]?)");  // the synthesiser would spell it out
  const std::string text = std::regex_replace(written, hush, "[[S]]");
  Samples said(_spoken.rate);
  const auto add = [&](Samples part) {
    Trim(part);
    if (part.empty()) return;
    // A lone hiss or puff is much fainter than a word.
    Level(part, -30);
    SoftenEdges(part, .003, .02);
    if (!said.empty()) said.resize(said.size() + size_t(pauseAroundSounds * said.rate));
    said.insert(said.end(), part.begin(), part.end());
  };
  for (size_t from = 0; from < text.size();) {
    const size_t open = text.find("[[", from), close = text.find("]]", open);
    add(SayWords(text.substr(from, open - from)));
    if (close == std::string::npos) break;
    add(SaySound(text.substr(open + 2, close - open - 2)));
    from = close + 2;
  }
  return said;
}

Samples Speaker::SayWords(const std::string& text) {
  const size_t start = text.find_first_not_of(' ');
  if (start == std::string::npos) return {};
  const bool isOneWord = text.find(' ', start) == std::string::npos;
  Speak(text, isOneWord ? 125 : 145);
  return _spoken;
}

Samples Speaker::SaySound(const std::string& sound) {
  static const std::set<std::string> steady{"s", "f", "T", "S", "h", "v", "z",
                                            "D", "Z", "m", "n", "N", "l", "r"},
      voicedStops{"b", "d", "g", "dZ"}, glides{"w", "j", "kw", "kr", "dr", "tr"};
  if (steady.contains(sound)) {
    Speak("[[" + sound + sound + sound + sound + "]]", 80);
    const double start = _phonemeStarts[1], length = _phonemeStarts[2] - start;
    Samples held = Hold(_spoken.Part(start + .15 * length, start + .85 * length), .6);
    SoftenEdges(held, .06, .15);
    return held;
  }
  const bool isStop = voicedStops.contains(sound);
  if (!isStop && !glides.contains(sound)) {
    Speak("[[" + sound + "]]", 80);
    return _spoken;
  }
  // These are only told apart by how the mouth opens, so they set out for a vowel and stop before it.
  Speak("[[" + sound + "@]]", 80);
  Samples pure = _spoken.Part(0, isStop ? Release(_spoken) + .05 : _phonemeStarts.back() - .06);
  SoftenEdges(pure, 0, isStop ? .035 : .07);
  return pure;
}
