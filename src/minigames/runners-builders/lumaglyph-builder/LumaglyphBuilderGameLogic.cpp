#include "minigames/runners-builders/lumaglyph-builder/LumaglyphBuilderGameLogic.h"

#include <numeric>

#include "app-frame/audio/AudioChannel.h"
#include "foundation/collections/ListExtensions.h"
#include "foundation/movement/Gestures.h"
#include "literacy/characters/SoundFriends.h"
#include "minigame/models/rounds/SpellingMinigameContentPostProcessor.h"
#include "minigame/ui/SoundingOut.h"

namespace Tandrel::LumaglyphBuilder {

static constexpr float breathBeforeReview = .7f;

std::vector<int> AllocateHiddenPieceInfos(std::vector<int> candidates, float percent) {
  if (candidates.empty()) return {};
  Random::Shuffle(candidates);
  candidates.resize(size_t(1 + float(candidates.size() - 1) * Clamp01(percent)));
  return candidates;
}

void LumaglyphBuilderGameLogic::SetupRound(const RoundElements& roundElements) {
  CleanupRound();
  _word = First(roundElements.targets).target;
  _boat->SailIn(_word->gPCText);
  _lumaglyphBuilder->SetWord(_word->gPCText);
  SpawnPieceSlots();
  SpawnPieces(DecoysFor(roundElements));
}

// A decoy that would fit a slot is no decoy.
std::vector<GPC> LumaglyphBuilderGameLogic::DecoysFor(const RoundElements& roundElements) const {
  SpellingMinigameContentPostProcessor contentPostProcessor;
  contentPostProcessor.decoyCount =
      std::clamp((data.mostPieces - taskSequenceCount()) / 2, 1, data.decoyCount);
  const RoundElements pieces = contentPostProcessor.ProcessRoundElements(roundElements);
  std::vector<GPC> decoys;
  for (const GameElementRef& decoy : First(pieces.targets).decoys) {
    if (!SpellingEqualityComparer().HasIntersectingGPCText(decoy->gPCText, _word->gPCText))
      decoys.push_back(decoy->gPCText[0]);
  }
  return decoys;
}

void LumaglyphBuilderGameLogic::SpawnPieceSlots() {
  const std::vector<int> withCue = _lumaglyphBuilder->phonemePlaces();
  std::vector<int> all(_word->gPCText.count());
  std::iota(all.begin(), all.end(), 0);
  Lumaglyph& word = _boat->word();
  for (const int index : AllocateHiddenPieceInfos(withCue, data.hiddenPhonemePercent.value()))
    _slots.push_back(word.Add<LumaglyphBuilderPhonemeSlot>(word, index));
  for (const int index : AllocateHiddenPieceInfos(all, data.hiddenGraphemesPercent.value()))
    _slots.push_back(word.Add<LumaglyphBuilderGraphemeSlot>(word, index));
}

void LumaglyphBuilderGameLogic::SpawnPieces(const std::vector<GPC>& decoys) {
  for (const Ref<LumaglyphBuilderSlot>& slot : _slots) AddPiece(slot->kind, slot->gpc);
  for (const GPC& decoy : decoys) {
    if (decoy.phoneme != PhonemeKey::NONE) AddPiece(Kind::Phoneme, decoy);
    AddPiece(Kind::Grapheme, decoy);
  }
  Random::Shuffle(_allPieces);
  const BuilderRow row(_allPieces, data.piecesSpacing, data.piecesWidth);
  for (size_t i = 0; i < _allPieces.size(); ++i) {
    _allPieces[i]->Spawn(data.piecesPivot + Vec3(row.offsets[i], i % 2 ? .08f : -.08f), row.scale);
  }
}

void LumaglyphBuilderGameLogic::AddPiece(Kind kind, const GPC& gpc) {
  Ref<LumaglyphBuilderPiece> piece;
  if (kind == Kind::Phoneme) {
    piece = Named(PictureOf(gpc.phoneme)).Add<LumaglyphBuilderPhonemePiece>(gpc);
  } else {
    piece = Named(gpc.grapheme).Add<LumaglyphBuilderGraphemePiece>(gpc);
  }
  piece->onGrab += {this, [=, this] { OnGrabPiece(*piece); }};
  piece->onDrop += {this, [this] { _inputStruggleDetector->Restart(); }};
  // The praise would speak over the line about a quiet letter, which is longer than a sound.
  if (gpc.phoneme == PhonemeKey::NONE) piece->onCorrectMatch += {this, [this] { _audio->StopAside(); }};
  piece->onCorrectMatch += {this, &LumaglyphBuilderGameLogic::OnCorrectMatch};
  piece->onIncorrectMatch += {this, &LumaglyphBuilderGameLogic::OnIncorrectMatch};
  piece->onArrived += {this, [=, this] { OnArrived(*piece); }};
  _allPieces.push_back(piece);
}

std::vector<Ref<LumaglyphBuilderSlot>> LumaglyphBuilderGameLogic::openSlots() const {
  std::vector<Ref<LumaglyphBuilderSlot>> open = _slots;
  std::erase_if(open, [](const Ref<LumaglyphBuilderSlot>& slot) { return slot->isTaken; });
  return open;
}

Ref<LumaglyphBuilderPiece> LumaglyphBuilderGameLogic::PieceFor(const LumaglyphBuilderSlot& slot) const {
  for (const Ref<LumaglyphBuilderPiece>& piece : _allPieces) {
    if (!piece->isMatched() && piece->Matches(slot)) return piece;
  }
  return {};
}

bool LumaglyphBuilderGameLogic::CheckForRoundCompletion() const {
  return _lumaglyphBuilder->phonemeRightGuessCount() + _lumaglyphBuilder->graphemeRightGuessCount() ==
         int(_slots.size());
}

// The turn is asked anew for each piece, since the answer of one ends it for the next.
void LumaglyphBuilderGameLogic::OnFrame() {
  for (const Ref<LumaglyphBuilderPiece>& piece : _allPieces) piece->SetInteractable(_turn->isOpen());
}

void LumaglyphBuilderGameLogic::OnGrabPiece(const LumaglyphBuilderPiece& piece) {
  _inputStruggleDetector->Restart();  // a piece that stays in the hand brings help too
  AudioChannel::Play(_audio->pickup);
  if (_turn->isOpen()) _audio->SayAside({SoundOf(piece.gpc.phoneme)});
}

void LumaglyphBuilderGameLogic::OnCorrectMatch(Ref<LumaglyphBuilderSlot> slot) {
  if (slot->kind == Kind::Phoneme) {
    _lumaglyphBuilder->TryAddPhoneme(slot->gpc.phoneme);
  } else {
    _lumaglyphBuilder->TryAddGrapheme(slot->gpc.grapheme);
  }
  _mistakes = 0;
  // Pieces come in any order, so only the one that glows counts as shown, whenever it comes.
  for (const Ref<LumaglyphBuilderPiece>& piece : _allPieces) {
    if (!piece->isMatched() || !piece->isGlowing()) continue;
    piece->isGlowing(false);
    _lifecycle->MarkAnswerShown();
  }
  onCorrectTarget();
}

void LumaglyphBuilderGameLogic::OnArrived(const LumaglyphBuilderPiece& piece) {
  AudioChannel::Play(_audio->aboard);
  _boat->Sparkle(piece.object().position());
  _boat->puffin->Cheer();
}

void LumaglyphBuilderGameLogic::OnIncorrectMatch(Ref<LumaglyphBuilderSlot> slot) {
  ++_mistakes;
  _missedSlot = slot;
  AudioChannel::Play(_audio->splash);
  onErrorTarget();
}

void LumaglyphBuilderGameLogic::ShowTheWay() {
  if (_mistakes == 0) return;
  Gestures::Swell(_missedSlot->object(), .6f, .2f);
  _audio->SayAside({SoundOf(_missedSlot->gpc.phoneme)});
  if (_mistakes > 1) PieceFor(*_missedSlot)->isGlowing(true);
}

float LumaglyphBuilderGameLogic::Review() {
  if (!CheckForRoundCompletion()) return 0;
  return _voice->Review(_word, breathBeforeReview, [this](int index) { _boat->PointOut(index); });
}

void LumaglyphBuilderGameLogic::SailOff() {
  CleanupRound();
  AudioChannel::Play(_audio->sailOff);
  _boat->SailOff();
}

void LumaglyphBuilderGameLogic::CleanupRound() {
  _voice->Stop();
  for (const Ref<LumaglyphBuilderSlot>& slot : std::exchange(_slots, {})) slot->Close();
  for (const Ref<LumaglyphBuilderPiece>& piece : std::exchange(_allPieces, {})) piece->Despawn();
  _mistakes = 0;
}

}  // namespace Tandrel::LumaglyphBuilder
