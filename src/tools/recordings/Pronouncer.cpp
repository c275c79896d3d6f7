#include "tools/recordings/Pronouncer.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <sstream>

#include "tools/recordings/Recording.h"

namespace {

/// All sounds that the British voice has, in X-SAMPA.
const std::string vowels = R"([eaO]_I|[@a]_U|[IeU]_@|[iu3OA]:|[IUE@{VQ])",
                  consonants = "t_S|d_Z|[pbtdkgfvTDszSZhmnNlrwj]";
const std::regex pureSound(R"(\[\[(.*?)\]\])");

template <class Replace>
std::string Replaced(const std::string& text, const std::regex& pattern, Replace replace) {
  std::string result, rest = text;
  for (std::sregex_iterator found(text.begin(), text.end(), pattern), end; found != end; ++found) {
    result += found->prefix().str() + replace(*found);
    rest = found->suffix();
  }
  return result + rest;
}

std::string InSmallLetters(std::string text) {
  for (char& letter : text) letter = char(std::tolower(static_cast<unsigned char>(letter)));
  return text;
}

std::vector<std::string> Split(const std::string& text, char separator) {
  std::vector<std::string> pieces;
  std::istringstream stream(text);
  for (std::string piece; std::getline(stream, piece, separator);) {
    if (!piece.empty()) pieces.push_back(piece);
  }
  return pieces;
}

std::string Translated(const std::string& sound, const std::map<std::string, std::string>& table) {
  static const std::regex known("(" + vowels + "|" + consonants + ")+");
  if (!table.contains(sound)) throw std::runtime_error("sounds.json has no sound \"" + sound + "\"");
  if (!std::regex_match(table.at(sound), known)) {
    throw std::runtime_error("the voice can't say \"" + table.at(sound) + "\" of sounds.json");
  }
  return table.at(sound);
}

/// In the word list only the names of vowels end in a digit: "a1", but "sh".
bool IsVowel(const std::string& sound) { return std::isdigit(sound.back()); }

/// Puts a mark before each syllable. A syllable takes as many consonants as could begin a word.
std::string InSyllables(const std::string& sounds) {
  static const std::regex syllable(
      "(s?[ptk][rw]|s?[pk]l|[bdgfT]r|[bgf]l|s[ptkmnlw]|t_S|d_Z|[pbtdkgfvTDszSZhmnlrwj])?('?)(" + vowels +
      ")");
  std::string marked = Replaced(sounds, syllable, [](const std::smatch& found) {
    return (found.length(2) ? ".\"" : ".") + found.str(1) + found.str(3);
  });
  const size_t first = marked.find('.');
  if (first == std::string::npos) return marked;
  marked.erase(first, 1);
  if (marked[first] == '"') std::rotate(&marked[0], &marked[first], &marked[first + 1]);
  return marked;
}

}  // namespace

std::string Dictated(const std::string& sounds) {
  static const std::regex r("r");
  return "<phoneme ph='" + std::regex_replace(sounds, r, R"(r\\)") + "'/>";
}

Pronouncer::Pronouncer(const std::filesystem::path& folder)
    : _respellings(ReadJSON(folder / "respellings.json").get<Table>()) {
  const nlohmann::json sounds = ReadJSON(folder / "sounds.json");
  sounds.at("ofPhrases").get_to(_soundsOfPhrases);
  sounds.at("ofWords").get_to(_soundsOfWords);
  ReadJSON(folder / "stresses.json").get_to(_stressedSyllables);

  // Backwards, so that "read on" is tried before "read".
  std::string any = "(?!)";
  for (auto entry = _respellings.rbegin(); entry != _respellings.rend(); ++entry) any += "|" + entry->first;
  _respelled = std::regex(R"(\[\[.*?\]\]|\{.*?\}|\b()" + any + R"()\b(?!'\w))", std::regex::icase);
}

void Pronouncer::Learn(const std::string& pronunciation) {
  std::string word;
  std::vector<std::string> spellings, sounds;
  for (const std::string& piece : Split(pronunciation, '/')) {
    const size_t dash = piece.rfind('-');
    word += InSmallLetters(piece.substr(0, dash));
    if (dash == std::string::npos || dash + 1 == piece.size()) continue;
    spellings.push_back(piece.substr(0, dash));
    sounds.push_back(piece.substr(dash + 1));
  }
  int syllablesLeft = _stressedSyllables.contains(word) ? _stressedSyllables[word] : 0;
  for (size_t i = 0; i < sounds.size(); ++i) {
    std::string& example = _examplesOfSounds[Translated(sounds[i], _soundsOfWords)];
    const bool isPlainer = spellings[i] == sounds[i] && !example.starts_with(sounds[i] + " ");
    if (example.empty() || isPlainer) example = spellings[i] + " as in " + word;
    if (IsVowel(sounds[i]) && --syllablesLeft == 0) sounds[i].insert(0, "'");
  }
  _dictatedWords.emplace(word, DictatedWord(sounds));
}

Script Pronouncer::ScriptOf(const std::string& text) const {
  Script script;
  std::string rest = Respelled(text);
  for (std::smatch found; std::regex_search(rest, found, pureSound); rest = found.suffix()) {
    AddWords(script, found.prefix());
    script.push_back({Utterance::Kind::Sound, PureSound(found[1])});
  }
  AddWords(script, rest);
  return script;
}

std::string Pronouncer::Explained(const std::string& text) const {
  return Replaced(text, pureSound, [&](const std::smatch& found) {
    const auto example = _examplesOfSounds.find(PureSound(found[1]));
    return "[" + (example == _examplesOfSounds.end() ? found.str(1) : example->second) + "]";
  });
}

std::string Pronouncer::Respelled(const std::string& text) const {
  if (_dictatedWords.contains(InSmallLetters(text))) return text;
  return Replaced(text, _respelled, [&](const std::smatch& found) {
    return found[1].matched ? _respellings.at(InSmallLetters(found[1])) : found.str();
  });
}

void Pronouncer::AddWords(Script& script, const std::string& text) const {
  static const std::regex letter("[A-Za-z0-9]"), bySounds(R"(\{(.*?)\})"),
      oneWord(R"(([A-Za-z']+|\{[^}]*\})([.!?,]?)\s*)");
  if (!std::regex_search(text, letter)) return;
  std::string words = text.substr(text.find_first_not_of(" .,!?"));
  std::smatch found;
  const bool isOneWord = std::regex_match(words, found, oneWord);
  const auto known = isOneWord ? _dictatedWords.find(InSmallLetters(found[1])) : _dictatedWords.end();
  if (known != _dictatedWords.end()) {
    words = known->second + found.str(2);
  } else {
    words =
        Replaced(words, bySounds, [&](const std::smatch& word) { return DictatedWord(Split(word[1], ' ')); });
  }
  script.push_back({isOneWord ? Utterance::Kind::Word : Utterance::Kind::Sentence, words});
}

std::string Pronouncer::DictatedWord(std::vector<std::string> sounds) const {
  const auto isStressed = [](const std::string& sound) { return sound.starts_with('\''); };
  if (std::ranges::none_of(sounds, isStressed)) {
    auto vowel =
        std::ranges::find_if(sounds, [](const auto& sound) { return IsVowel(sound) && sound != "u2"; });
    if (vowel != sounds.end()) vowel->insert(0, "'");
  }
  std::string said;
  for (const std::string& sound : sounds) {
    if (isStressed(sound)) said += '\'';
    said += Translated(sound.substr(isStressed(sound)), _soundsOfWords);
  }
  return Dictated(InSyllables(said));
}

std::string Pronouncer::PureSound(const std::string& written) const {
  return Translated(written, _soundsOfPhrases);
}
