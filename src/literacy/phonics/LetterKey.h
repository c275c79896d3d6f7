#pragma once

#include "engine/data/EnumNames.h"
#include "foundation/Names.h"

namespace Zelmor {

NAMED_ENUM(LetterKey, NONE, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z)

namespace LetterKeyUtility {

/// A to Z.
const std::vector<LetterKey>& Keys();
/// NONE for everything but the 26 letters, small or capital.
LetterKey GetLetterKeyForChar(char32_t character);
char GetCharForLetterKey(LetterKey letterKey, bool shouldGetUpperCase = false);

}  // namespace LetterKeyUtility
}  // namespace Zelmor
