#include "minigame/models/rounds/WordBuilders.h"

namespace Tandrel {

void MinigameGPCBuilder::gpcText(GPCText word) {
  _slots = WordSlots(word.sequence());
  _gpcText = std::move(word);
}

std::optional<int> MinigameGPCBuilder::TryAddGPC(const GPC& gpc, std::optional<int> gpcIndex) {
  const std::optional<int> filled = _slots.TryFill(gpc, gpcIndex);
  if (filled) onGPCAdded(gpc);
  return filled;
}

void MinigameLumaglyphBuilder::SetWord(const GPCText& word) {
  std::vector<PhonemeKey> phonemes;
  std::vector<std::string> graphemes;
  for (const GPC& piece : word) {
    phonemes.push_back(piece.phoneme);
    graphemes.push_back(piece.grapheme);
  }
  _phonemes = WordSlots(std::move(phonemes));
  _graphemes = WordSlots(std::move(graphemes));
}

static bool HasCue(PhonemeKey phoneme) {
  return phoneme != PhonemeKey::NONE && phoneme != PhonemeKey::MISSING;
}

std::vector<int> MinigameLumaglyphBuilder::phonemePlaces() const {
  std::vector<int> places;
  for (int place = 0; place < int(_phonemes.pieces().size()); ++place) {
    if (HasCue(_phonemes.pieces()[place])) places.push_back(place);
  }
  return places;
}

std::vector<PhonemeKey> MinigameLumaglyphBuilder::phonemeInfos() const {
  std::vector<PhonemeKey> cues;
  std::ranges::copy_if(_phonemes.pieces(), std::back_inserter(cues), HasCue);
  return cues;
}

std::optional<int> MinigameLumaglyphBuilder::TryAddPhoneme(PhonemeKey phoneme, std::optional<int> index) {
  if (!HasCue(phoneme)) return {};
  const std::optional<int> filled = _phonemes.TryFill(phoneme, index < 0 ? std::nullopt : index);
  if (filled) onPhonemeInfoAdded(phoneme, *filled);
  return filled;
}

std::optional<int> MinigameLumaglyphBuilder::TryAddGrapheme(const std::string& grapheme,
                                                            std::optional<int> index) {
  const std::optional<int> filled = _graphemes.TryFill(grapheme, index < 0 ? std::nullopt : index);
  if (filled) onGraphemeInfoAdded(grapheme, *filled);
  return filled;
}

}  // namespace Tandrel
