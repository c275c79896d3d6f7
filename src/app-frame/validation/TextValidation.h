#pragma once

#include <vector>

#include "foundation/variables/GenericReference.h"

namespace Zelmor {

/// A rule for what people type, shared by all fields that ask for the same thing.
class TextValidation : public Asset {
 public:
  virtual bool Validate(const std::string& text) = 0;
};

/// Accepts an e-mail address, also one without a dot after the "@".
class EmailTextValidation : public TextValidation {
 public:
  bool Validate(const std::string& text) override;
};

class NonEmptyTextValidation : public TextValidation {
 public:
  bool Validate(const std::string& text) override;
};

/// Accepts a text whose letters the app's font has, and no empty one.
class WritableTextValidation : public TextValidation {
 public:
  bool Validate(const std::string& text) override;
};

class StringComparisonTextValidation : public TextValidation {
 public:
  StringReference toCompare;
  bool ignoreCase = false;

  bool Validate(const std::string& text) override;
};

/// Requires `minCharLength` characters, and at least one of each kind whose flag is set.
class PasswordTextValidation : public TextValidation {
 public:
  int minCharLength = 8;
  bool lowerCase = false, upperCase = false, number = false, symbol = false, letters = false,
       numberOrSymbol = false;

  bool Validate(const std::string& text) override;
};

/// Rejects a text, such as a name, that contains a word of a list.
class NoProfanityTextValidation : public TextValidation {
 public:
  /// The content file with the list: {"profanities": ["…"]}. If it can't be read, every text passes.
  std::string profanityList;
  bool caseSensitive = false;
  bool wholeWordsOnly = false;  ///< Rejects only a text that is a listed word as a whole.

  bool Validate(const std::string& text) override;

 private:
  const std::vector<std::string>& Profanities();

  std::optional<std::vector<std::string>> _profanities;
};

}  // namespace Zelmor
