#include "minigames/runners-builders/word-builder/WordBuilderGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "foundation/collections/ListExtensions.h"
#include "minigame/ui/SoundingOut.h"

namespace Tandrel::WordBuilder {

static constexpr float breathBeforeReview = .5f;

void WordBuilderGameLogic::SetupRound(const RoundElements& roundElements) {
  SpellingMinigameContentPostProcessor contentPostProcessor;
  contentPostProcessor.decoyCount = data.decoyCount.value();
  contentPostProcessor.isDecoysForFirstTargetOnly = false;
  BeginWord(First(roundElements.targets).target, contentPostProcessor.ProcessRoundElements(roundElements));
}

void NarrativeWordBuilderGameLogic::SetupRound(const RoundElements& roundElements) {
  std::vector<GPC> word;
  for (const auto& each : roundElements.targets) word.push_back(each.target->gPCText[0]);
  BeginWord(MakeGameElement({.gPCText = std::move(word)}), roundElements);
}

void WordBuilderGameLogic::BeginWord(GameElementRef word, RoundElements pieces) {
  CleanupRound();
  _word = std::move(word);
  _roundElements = std::move(pieces);
  _gpcBuilder->gpcText(_word->gPCText);
  SpawnTargetWordCards();
  PositionTargetWordCards();
  SpawnHandCards();
}

void WordBuilderGameLogic::SpawnTargetWordCards() {
  for (int index = 0; index < taskSequenceCount(); ++index) {
    const auto slot = _targetWordCards.emplace_back(data.targetWordCardSpawner->Spawn<WordBuilderCard>());
    slot->gPCText(ItemAt(_roundElements.targets, index).target->gPCText);
    slot->alpha(0);
  }
}

void WordBuilderGameLogic::PositionTargetWordCards() {
  const BuilderRow row(_targetWordCards, data.targetWordCardSpacing, WashingLine::right - WashingLine::left);
  const float middle = WashingLine::left + std::max(row.width, WashingLine::shortWordWidth) / 2;
  std::vector<Rect> slots;
  for (size_t i = 0; i < _targetWordCards.size(); ++i) {
    const Vec2 size = _targetWordCards[i]->size() * row.scale;
    const float x = middle + row.offsets[i];
    slots.push_back(Rect::Around({x, WashingLine::HeightAt(x) - size.y / 2}, size));
    _targetWordCards[i]->object().position(slots[i].Centre());
    _targetWordCards[i]->object().localScale(row.scale);
  }
  _line->Prepare(*_word, slots);
}

void WordBuilderGameLogic::SpawnHandCards() {
  if (!_handCards.empty() || isWordComplete()) return;
  const auto& wanted = ItemAt(_roundElements.targets, currentRoundTargetIndex());
  _targets->Spawn({.targets = {wanted}}, [this](GameTarget& target) {
    const auto card = _handCards.emplace_back(target.Get<WordBuilderCard>());
    card->gPCText(target.gameElement()->gPCText);
    card->onCardSelected += {this, &WordBuilderGameLogic::OnCardSelected};
    card->onCardTouchedEarly += {this, &WordBuilderGameLogic::OnCardTouchedEarly};
  });
  Random::Shuffle(_handCards);

  const BuilderRow row(_handCards, data.handCardsSpacing, data.handWidth, data.originalHandCardScale);
  for (size_t i = 0; i < _handCards.size(); ++i) {
    WordBuilderCard& card = *_handCards[i];
    card.object().position(data.handCardsSpawnPoint);
    card.object().localScale(row.scale);
    card.juice->Spawn(data.handCardsPivot + Vec3(row.offsets[i], card.size().y * row.scale / 2),
                      data.handCardSpawnDelay * float(i), [this] { AudioChannel::Play(_audio->cardSpawn); });
  }
  EnableHandCards(false);
}

Ref<WordBuilderCard> WordBuilderGameLogic::rightCard() const {
  for (const Ref<WordBuilderCard>& card : _handCards) {
    if (card->Get<GameTarget>()->isRightTarget) return card;
  }
  return {};
}

void WordBuilderGameLogic::OnFrame() {
  const bool isOpen = _turn->isOpen();
  EnableHandCards(isOpen);
  if (isOpen && _earlyPick) OnCardSelected(_earlyPick);
}

void WordBuilderGameLogic::EnableHandCards(bool isEnabled) {
  for (const Ref<WordBuilderCard>& card : _handCards) card->isInteractable(isEnabled);
}

// The pick counts once the voice has finished, unless a finger has only bounced on the card just refused.
void WordBuilderGameLogic::OnCardTouchedEarly(Ref<WordBuilderCard> card) {
  if (card == _lastPick || !Contains(_handCards, card)) return;
  _earlyPick = card;
  card->PointOut();
}

void WordBuilderGameLogic::OnCardSelected(Ref<WordBuilderCard> card) {
  if (!Contains(_handCards, card)) return;
  if (!_turn->isOpen()) return OnCardTouchedEarly(card);
  _inputStruggleDetector->HoldForInput();
  _voice->Stop();
  _lastPick = card;
  _earlyPick = {};
  if (_gpcBuilder->TryAddGPC(card->gpcInfo(), currentRoundTargetIndex())) return Accept(card);
  Refuse(card);
}

void WordBuilderGameLogic::Accept(Ref<WordBuilderCard> card) {
  const int index = currentRoundTargetIndex();
  const SceneObject& slot = _targetWordCards[index]->object();
  card->isGlowing(false);
  card->isInteractable(true);
  card->juice->MoveToContainer(slot.position(), slot.localScale().x, [=, this] {
    AudioChannel::Play(_audio->cardPegged);
    _line->Sparkle(index);
  });
  std::erase(_handCards, card);
  _correctWordCards.push_back(card);
  CleanupHandCards();
  _line->raccoon->Act("cheer");
  onCorrectTarget();
}

void WordBuilderGameLogic::Refuse(Ref<WordBuilderCard> card) {
  ++_mistakes;
  card->juice->ShakeNo();
  _line->raccoon->Act("giggle");
  AudioChannel::Play(_audio->giggle);
  onErrorTarget();
}

float WordBuilderGameLogic::SayPick() { return _audio->SayAside({SoundOf(_lastPick->gpcInfo().phoneme)}); }

float WordBuilderGameLogic::SoundOutPick() {
  const float seconds = SayPick();
  if (!isWordComplete()) return seconds;
  return _voice->Review(_word, seconds + breathBeforeReview,
                        [this](int index) { _correctWordCards[index]->PointOut(); });
}

void WordBuilderGameLogic::ShowTheWay() {
  const Ref<WordBuilderCard> wanted = rightCard();
  if (!wanted) return;
  wanted->isGlowing(_mistakes > 1);
  if (wanted->isGlowing()) _lifecycle->MarkAnswerShown();
  const PhonemeKey sound = wanted->gpcInfo().phoneme;
  if (_mistakes > 0 || sound == PhonemeKey::NONE)
    _voice->SayWanted(sound, [this] { _line->PointOut(currentRoundTargetIndex()); });
}

void WordBuilderGameLogic::BlowWordAway() {
  _voice->Stop();
  AudioChannel::Play(_audio->wind);
  _line->Celebrate();
  for (const Ref<WordBuilderCard>& card : _correctWordCards) card->juice->BlowAway(data.roundTransitionDelay);
}

void WordBuilderGameLogic::CleanupHandCards() {
  for (const Ref<WordBuilderCard>& card : std::exchange(_handCards, {})) {
    card->juice->Despawn([=, this] { _targets->Despawn(card->Get<GameTarget>()); });
  }
  _earlyPick = {};
  _mistakes = 0;
}

void WordBuilderGameLogic::CleanupRound() {
  _voice->Stop();
  CleanupHandCards();
  for (const auto& slot : std::exchange(_targetWordCards, {})) data.targetWordCardSpawner->Despawn(slot);
  for (const auto& card : std::exchange(_correctWordCards, {})) _targets->Despawn(card->Get<GameTarget>());
  _line->Clear();
}

}  // namespace Tandrel::WordBuilder
