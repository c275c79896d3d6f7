#pragma once

#include <vector>

#include "foundation/variables/GenericReference.h"

namespace Zelmor {

/// A rule for what people type, shared by all fields that ask for the same thing.
class TextValidation : public Asset {
 public:
  virtual bool Validate(const std::string& text) = 0;
};

/// The address needs no dot after the "@".
class EmailTextValidation : public TextValidation {
 public:
  bool Validate(const std::string& text) override;
};

class NonEmptyTextValidation : public TextValidation {
 public:
  bool Validate(const std::string& text) override;
};

class StringComparisonTextValidation : public TextValidation {
 public:
  StringReference toCompare;
  bool ignoreCase = false;

  bool Validate(const std::string& text) override;
};

/// Counts characters and asks for one of each kind that is set.
class PasswordTextValidation : public TextValidation {
 public:
  int minCharLength = 8;
  bool lowerCase = false, upperCase = false, number = false, symbol = false, letters = false,
       numberOrSymbol = false;

  bool Validate(const std::string& text) override;
};

/// Keeps words out that nobody should be called by.
class NoProfanityTextValidation : public TextValidation {
 public:
  /// A content file with the list: {"profanities": ["…"]}. One that can't be read forbids nothing.
  std::string profanityList;
  bool caseSensitive = false;
  bool wholeWordsOnly = false;  ///< Compares the whole text.

  bool Validate(const std::string& text) override;

 private:
  const std::vector<std::string>& Profanities();

  std::optional<std::vector<std::string>> _profanities;
};

}  // namespace Zelmor
