#pragma once

#include "engine/data/EnumNames.h"
#include "foundation/Names.h"

namespace Zelmor {

/// A speech sound of British English. Letters that are silent or no letters at all sound as NONE; MISSING
/// stands where nobody knows the sound.
///
///   A1 cat     E1 hen     I1 pig     O1 dog     O5 fork    U1 sun
///   A2 rain    E2 bee     I2 kite    O2 boat    O6 cow     U2 the last sound of spider
///   A3 car     E3 bird               O3 moon    O7 coin
///   A4 chair   E4 ear                O4 book
///
/// C is the sound of cat, kite and duck alike, DH of feather, NG of ring, Q of queen and X of fox. Words are
/// split into single sounds, so K and the pairs CR, DR, SC, ST and TR stand in none.
NAMED_ENUM(PhonemeKey, MISSING, NONE, A1, A2, A3, A4, B, C, CH, CR, D, DH, DR, E1, E2, E3, E4, F, G, H, I1,
           I2, J, K, L, M, N, NG, O1, O2, O3, O4, O5, O6, O7, P, Q, R, S, SC, SH, ST, T, TH, TR, U1, U2, V, W,
           X, Y, Z)

/// How a word or a letter's name sounds.
using PhonemeSequence = std::vector<PhonemeKey>;

namespace PhonemeKeyUtility {

/// The 50 sounds, A1 to Z.
const std::vector<PhonemeKey>& Keys();
/// "sh" for SH: how a sound is written behind its letters, and the name of its character's picture.
const std::string& WrittenForm(PhonemeKey phonemeKey);
/// The sound written so, in small letters or capitals.
std::optional<PhonemeKey> Find(std::string_view writtenForm);

}  // namespace PhonemeKeyUtility
}  // namespace Zelmor
