#pragma once

#include "engine/data/EnumNames.h"
#include "foundation/Names.h"

namespace Zelmor {

/// A speech sound of British English. Silent letters, blanks and punctuation have NONE; MISSING marks a
/// grapheme whose phoneme is unknown.
///
///   A1 cat     E1 hen     I1 pig     O1 dog     O5 fork    U1 sun
///   A2 rain    E2 bee     I2 kite    O2 boat    O6 cow     U2 the last sound of spider
///   A3 car     E3 bird               O3 moon    O7 coin
///   A4 chair   E4 ear                O4 book
///
/// C is the sound of cat, kite and duck alike, DH of feather, NG of ring, Q of queen and X of fox. The app's
/// words are split into single sounds, so none of them uses K or the pairs CR, DR, SC, ST and TR.
NAMED_ENUM(PhonemeKey, MISSING, NONE, A1, A2, A3, A4, B, C, CH, CR, D, DH, DR, E1, E2, E3, E4, F, G, H, I1,
           I2, J, K, L, M, N, NG, O1, O2, O3, O4, O5, O6, O7, P, Q, R, S, SC, SH, ST, T, TH, TR, U1, U2, V, W,
           X, Y, Z)

/// The phonemes of a word, or those that a letter can spell.
using PhonemeSequence = std::vector<PhonemeKey>;

namespace PhonemeKeyUtility {

/// The 50 sounds, A1 to Z.
const std::vector<PhonemeKey>& Keys();
/// "sh" for SH: the phoneme as GPC texts, recordings and the characters' pictures name it.
const std::string& WrittenForm(PhonemeKey phonemeKey);
/// The phoneme with that written form, ignoring case.
std::optional<PhonemeKey> Find(std::string_view writtenForm);

}  // namespace PhonemeKeyUtility
}  // namespace Zelmor
