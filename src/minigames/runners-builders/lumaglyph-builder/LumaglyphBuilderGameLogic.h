#pragma once

#include "minigame/framework/LerpVariables.h"
#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/models/rounds/GameElement.h"
#include "minigame/models/rounds/WordBuilders.h"
#include "minigames/runners-builders/BuilderTurn.h"
#include "minigames/runners-builders/SpellingVoice.h"
#include "minigames/runners-builders/lumaglyph-builder/LumaglyphBuilderAudio.h"
#include "minigames/runners-builders/lumaglyph-builder/LumaglyphBuilderPiece.h"
#include "minigames/runners-builders/lumaglyph-builder/WordBoat.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::LumaglyphBuilder {

/// How the game is tuned. More of the word goes overboard as the child gets better.
struct LumaglyphBuilderMinigameData {
  FloatLerp hiddenPhonemePercent{.2f, .6f, MinigameVariables::gamingAdaptiveness};
  FloatLerp hiddenGraphemesPercent{.2f, .6f, MinigameVariables::gamingAdaptiveness};
  int decoyCount = 2;   ///< Each gives a friend and a plank.
  int mostPieces = 10;  ///< A long word gets fewer decoys, or its pieces would be too small for a finger.
  Vec3 piecesPivot{0, -3.9f};
  float piecesSpacing = .45f, piecesWidth = 18;
};

/// Some friends and some letters of a word have gone overboard, and swim among others. The child drags each
/// back to its slot, in any order.
class LumaglyphBuilderGameLogic : public GameLogicController {
 public:
  using Kind = LumaglyphBuilderElement::Kind;

  LumaglyphBuilderMinigameData data;

  Event<> onCorrectTarget, onErrorTarget;

  /// Those that still wait for their piece.
  std::vector<Ref<LumaglyphBuilderSlot>> openSlots() const;
  const std::vector<Ref<LumaglyphBuilderPiece>>& allPieces() const { return _allPieces; }
  /// A loose piece that belongs there.
  Ref<LumaglyphBuilderPiece> PieceFor(const LumaglyphBuilderSlot& slot) const;
  /// How many right answers the round still needs.
  int taskSequenceCount() const { return int(openSlots().size()); }
  bool CheckForRoundCompletion() const;

  void SetupRound(const RoundElements& roundElements);
  /// Sounds out the word if it is whole again. Answers how many seconds that takes.
  float Review();
  /// After one mistake the slot that was tried says its sound, and after two its piece glows.
  void ShowTheWay();
  /// Clears the water, and has the boat leave in the time of `WordBoat::secondsToSail`.
  void SailOff();
  void CleanupRound();

 private:
  void OnFrame() override;
  void SpawnPieceSlots();
  void SpawnPieces(const std::vector<GPC>& decoys);
  void AddPiece(Kind kind, const GPC& gpc);
  std::vector<GPC> DecoysFor(const RoundElements& roundElements) const;
  void OnGrabPiece(const LumaglyphBuilderPiece& piece);
  void OnCorrectMatch(Ref<LumaglyphBuilderSlot> slot);
  void OnIncorrectMatch(Ref<LumaglyphBuilderSlot> slot);
  void OnArrived(const LumaglyphBuilderPiece& piece);

  Needs<MinigameLumaglyphBuilder> _lumaglyphBuilder{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this};
  Needs<LumaglyphBuilderAudio> _audio{*this};
  Needs<WordBoat> _boat{*this};
  Needs<BuilderTurn> _turn{*this};
  Needs<SpellingVoice> _voice{*this};
  GameElementRef _word;
  std::vector<Ref<LumaglyphBuilderSlot>> _slots;
  std::vector<Ref<LumaglyphBuilderPiece>> _allPieces;
  Ref<LumaglyphBuilderSlot> _missedSlot;
  int _mistakes = 0;  // since the last right piece
};

/// Which of so many things to hide, in random order: one at a share of 0, all at 1.
std::vector<int> AllocateHiddenPieceInfos(std::vector<int> candidates, float percent);

}  // namespace Tandrel::LumaglyphBuilder
