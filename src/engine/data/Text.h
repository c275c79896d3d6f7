#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// Text is UTF-8 throughout; numbers are read and written alike wherever the device stands.

std::u32string CodePoints(std::string_view text);
std::string ToUTF8(std::u32string_view codePoints);

std::string_view Trim(std::string_view text);
bool IsBlank(std::string_view text);
/// The pieces between the separators, empty ones too; a text without any separator is one piece.
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string>& pieces, std::string_view separator);
std::string Replace(std::string_view text, std::string_view old, std::string_view replacement);

/// Letters of other alphabets than the Latin one stay as they are.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

/// A number for a text, with others in each run, so that nobody can choose many texts that share one.
uint64_t SecretHash(std::string_view text);

template <class T>
concept Number = (std::integral<T> && !std::same_as<T, bool>) || std::floating_point<T>;

/// The number that the whole text holds, white space and a plus sign in front allowed; nothing when it
/// holds none or one out of range.
template <Number T>
std::optional<T> ParseNumber(std::string_view text);

/// The shortest text that reads back as the same number: "2", "2.5".
template <Number T>
std::string ToText(T number);

}  // namespace Engine
