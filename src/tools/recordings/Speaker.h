#pragma once

#include <picoapi.h>

#include "tools/recordings/Pronouncer.h"
#include "tools/recordings/Samples.h"

/// Speaks British English with the synthesiser SVOX Pico.
class Speaker {
 public:
  /// The folder holds the synthesiser's data.
  explicit Speaker(const std::filesystem::path& folder);
  ~Speaker();
  Speaker(const Speaker&) = delete;

  Samples Say(const Script& script);

 private:
  /// The sound is written in X-SAMPA.
  Samples SaySound(const std::string& sound);
  Samples SayBuzzing(const std::string& hiss, double hissLevel);
  Samples SaySlowly(const std::string& sounds);
  /// The speed is in percent of the usual.
  Samples Speak(const std::string& text, int speed);

  std::vector<char> _memory = std::vector<char>(2'500'000);
  pico_System _system = nullptr;
  pico_Engine _engine = nullptr;
};
