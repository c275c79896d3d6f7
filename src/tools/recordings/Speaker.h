#pragma once

#include "tools/recordings/Samples.h"

/// Speaks British English.
class Speaker {
 public:
  /// The synthesiser's data go into the folder.
  explicit Speaker(const std::filesystem::path& home);
  ~Speaker();
  Speaker(const Speaker&) = delete;

  /// Words and sentences, and among them pure sounds in the synthesiser's notation: "Snake says [[s]]".
  Samples Say(const std::string& written);

 private:
  Samples SayWords(const std::string& text);
  Samples SaySound(const std::string& sound);
  void Speak(const std::string& text, int wordsAMinute);

  Samples _spoken;
  std::vector<double> _phonemeStarts;
};
