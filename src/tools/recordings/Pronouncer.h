#pragma once

#include <filesystem>
#include <map>
#include <regex>
#include <string>
#include <vector>

/// A stretch of a text that the synthesiser says in one go.
struct Utterance {
  enum class Kind { Sentence, Word, Sound };

  Kind kind;
  /// Words in the synthesiser's markup, or the X-SAMPA of a pure sound.
  std::string text;
};
using Script = std::vector<Utterance>;

/// The markup that makes the synthesiser say these sounds, which are written in X-SAMPA.
std::string Dictated(const std::string& sounds);

/// Turns a phrase's text into the markup that makes the synthesiser say it correctly. Fails for a sound that
/// the synthesiser doesn't have, since the synthesiser would drop it silently.
class Pronouncer {
 public:
  /// The folder holds `sounds.json`, `respellings.json` and `stresses.json`.
  explicit Pronouncer(const std::filesystem::path& folder);

  /// Learns how a word is said when it stands alone, from a pronunciation such as "c-c/a-a1/t-t". Left to
  /// itself, the synthesiser mumbles "an" and "at", and guesses at words that it doesn't know.
  void Learn(const std::string& pronunciation);
  /// Among the words of the text, "[[s]]" is a pure sound and "{v a1 p}" a word that is given by its sounds.
  Script ScriptOf(const std::string& text) const;
  /// The text for a person to read, with an example for each pure sound: "[ai as in rain]".
  std::string Explained(const std::string& text) const;

 private:
  std::string Respelled(const std::string& text) const;
  void AddWords(Script& script, const std::string& text) const;
  /// The sounds are named as in the word list, and a "'" may mark the stressed vowel.
  std::string DictatedWord(std::vector<std::string> sounds) const;
  std::string PureSound(const std::string& written) const;

  using Table = std::map<std::string, std::string>;
  Table _soundsOfPhrases, _soundsOfWords, _respellings;
  std::map<std::string, int> _stressedSyllables;
  std::regex _respelled;
  Table _dictatedWords, _examplesOfSounds;
};
