#include "literacy/phonics/LetterLoadableSet.h"

namespace Zelmor {

Letter LetterLoadableSet::Item(LetterKey key) const {
  if (std::ranges::find(Keys(), key) == Keys().end()) throw KeyNotFoundError("There is no such letter");
  const auto sounds = pronunciations.find(key);
  return {sounds == pronunciations.end() ? PhonemeSequence() : sounds->second,
          audios ? audios->GetAudioClip(key) : nullptr};
}

Task<> LetterLoadableSet::LoadAsync() {
  if (!audios) throw InvalidOperationError("Failed to load addressables data.");
  co_await audios->LoadAsync();
}

const AssetOf<LetterLoadableSet> alphabet("Alphabet", [](LetterLoadableSet& letters) {
  using enum PhonemeKey;
  const PhonemeSequence fromAToZ[] = {
      {A1, A2}, {B}, {C, S}, {D}, {E1, E2}, {F}, {G, J},   {H}, {I1, I2}, {J}, {C},         {L}, {M}, {N},
      {O1, O2}, {P}, {Q},    {R}, {S, Z},   {T}, {U1, O3}, {V}, {W},      {X}, {Y, I2, E2}, {Z}};
  const PhonemeSequence* sounds = fromAToZ;
  letters.audios = MakeAsset<LetterAudioDirectory>("Letter sounds");
  for (const LetterKey key : LetterKeyUtility::Keys()) {
    letters.audios->directory[key] = {"phonemes", PhonemeKeyUtility::WrittenForm(sounds->front()), 1};
    letters.pronunciations[key] = *sounds++;
  }
});

}  // namespace Zelmor
