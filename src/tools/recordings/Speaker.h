#pragma once

#include "tools/recordings/Samples.h"

/// Speaks British English.
class Speaker {
 public:
  /// The synthesiser's data go into the folder.
  explicit Speaker(const std::filesystem::path& home);
  ~Speaker();
  Speaker(const Speaker&) = delete;

  /// Words and sentences; or one sound of the language in the synthesiser's notation, as in "[[s]]".
  Samples Say(const std::string& text);

 private:
  Samples SaySound(const std::string& sound);
  void Speak(const std::string& text, int wordsAMinute);

  Samples _spoken;
  std::vector<double> _phonemeStarts;
};
