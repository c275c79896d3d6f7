#pragma once

#include <optional>

#include "engine/data/Text.h"
#include "literacy/phonics/GPCText.h"
#include "literacy/phonics/LetterKey.h"

namespace TandrelDatabase {

/// A set of letters or of sounds, one bit each. NONE is never in it.
template <class Key>
class KeyFlags {
 public:
  KeyFlags() = default;
  KeyFlags(const std::vector<Key>& keys) {
    for (const Key key : keys) Add(key);
  }
  KeyFlags(std::initializer_list<Key> keys) : KeyFlags(std::vector(keys)) {}

  void Add(Key key) {
    if (key != Key::NONE) _bits |= Bit(key);
  }
  bool Has(Key key) const { return _bits & Bit(key); }
  bool isEmpty() const { return !_bits; }
  bool Shares(KeyFlags other) const { return _bits & other._bits; }
  bool IsWithin(KeyFlags other) const { return !(_bits & ~other._bits); }
  KeyFlags operator|(KeyFlags other) const {
    other._bits |= _bits;
    return other;
  }
  bool operator==(const KeyFlags&) const = default;
  /// The keys' names, such as "A1, B".
  std::string ToString() const {
    std::vector<std::string> names;
    for (const Key key : EnumNames<Key>::All()) {
      if (Has(key) && int(key)) names.push_back(ToText(key));  // 0 is NONE or MISSING
    }
    return Join(names, ", ");
  }

 private:
  /// A file may hold any number as a key; one that doesn't fit into 64 bits gets no bit.
  static uint64_t Bit(Key key) { return size_t(key) < 64 ? uint64_t(1) << int(key) : 0; }

  uint64_t _bits = 0;
};

using LetterKeyFlags = KeyFlags<LetterKey>;
using PhonemeKeyFlags = KeyFlags<PhonemeKey>;

LetterKeyFlags LettersOf(const GPCText& text);
PhonemeKeyFlags SoundsOf(const GPCText& text);

/// What a word may be made of. A word fits when it holds nothing but main and filler sounds and letters, and
/// at least one that is main; sets that are empty ask for nothing.
struct CompositionalQuery {
  PhonemeKeyFlags mainPhonemes;
  LetterKeyFlags mainLetters;
  PhonemeKeyFlags fillerPhonemes;
  LetterKeyFlags fillerLetters;

  /// Matches every word that has a phoneme and a letter, and no MISSING phoneme.
  static const CompositionalQuery all;

  std::string ToString() const;
};

/// How long a word may be, both ends included.
class LengthLimitParameter {
 public:
  LengthLimitParameter() = default;  ///< Allows any length.
  static LengthLimitParameter LimitByLetterCount(int min, int max);
  static LengthLimitParameter LimitByPhonemeCount(int min, int max);

  bool Allows(int letterCount, int phonemeCount) const;
  std::string ToString() const;

 private:
  NESTED_NAMED_ENUM(LengthLimit, Unlimited, LimitByLetterLength, LimitByPhonemeLength)
  LengthLimitParameter(LengthLimit lengthLimit, int min, int max, int validMax);

  LengthLimit _lengthLimit = LengthLimit::Unlimited;
  int _min = 0, _max = 0;
};

/// What a word must have besides its spelling. The values are flags, combined with |.
enum class ExternalQuery { None = 0, HasAudio = 1, HasImage = 2, HasImageDecoys = 4, HasDecoys = 8 };
constexpr ExternalQuery operator|(ExternalQuery a, ExternalQuery b) { return ExternalQuery(int(a) | int(b)); }

/// Which words a game wants.
///
///   directory.Search({.external = ExternalQuery::HasImage, .firstSounds = PhonemeKeyFlags{PhonemeKey::S}});
struct GameWordsQuery {
  CompositionalQuery composition = CompositionalQuery::all;
  LengthLimitParameter length;
  ExternalQuery external = ExternalQuery::None;
  std::optional<PhonemeKeyFlags> firstSounds;
  bool isCVC = false;  ///< Only consonant, vowel, consonant, like cat and ship.
};

}  // namespace TandrelDatabase
