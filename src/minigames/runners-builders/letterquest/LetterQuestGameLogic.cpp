#include "minigames/runners-builders/letterquest/LetterQuestGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/input/Pointers.h"
#include "foundation/collections/ListExtensions.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/models/rounds/SpellingMinigameContentPostProcessor.h"
#include "minigame/ui/SoundingOut.h"

namespace Tandrel::LetterQuest {

void LetterQuestGameLogic::OnEnableModule() {
  Listen(data.player->onCorrectTargetSelected, &LetterQuestGameLogic::OnCorrectTargetSelected);
  Listen(data.player->onWrongTargetSelected, &LetterQuestGameLogic::OnWrongTargetSelected);
  // A finger that never lets go gets help too.
  Listen(data.touchControl->onTouchInputDown, [this] { _inputStruggleDetector->Restart(); });
  Listen(data.touchControl->onTouchInputUp, [this] { _inputStruggleDetector->Restart(); });
}

// The hand stays for a child who only taps.
void LetterQuestGameLogic::OnFrame() {
  const Pointer& finger = Pointers::Current().latest();
  if (finger.isDown() && finger.hasSlid()) HidePointer();
}

void LetterQuestGameLogic::SetupGame() {
  data.touchControl->SetEnabled(true);
  data.crazyMonster->SetActive(_complexity->index() == MinigameComplexity::Crazy);
}

void LetterQuestGameLogic::CleanupGame() {
  data.touchControl->SetEnabled(false);
  data.crazyMonster->SetActive(false);
  data.vine->Prepare(0);
  _targets->DespawnAll();
  _voice->Stop();
  HidePointer();
}

void LetterQuestGameLogic::SetupRound(const RoundElements& roundElements) {
  SpellingMinigameContentPostProcessor postProcessor;
  postProcessor.isDecoysForFirstTargetOnly = false;
  _processedRoundElements = postProcessor.ProcessRoundElements(roundElements);
  _word = First(roundElements.targets).target;
  _gpcBuilder->gpcText(_word->gPCText);
  _currentRoundTargetIndex = 0;
  _voice->Stop();
  data.vine->Prepare(taskSequenceCount());
  SpawnSectorLetters();
}

void LetterQuestGameLogic::SpawnSectorLetters() {
  const Ref<LetterQuestSector> sector = data.levelGenerator->GetSector(_sectorIndex);
  if (!sector) {
    Log::Error("The level has no sector for the next letters");
    return _flow->gameEnd->Set();
  }
  _mistakes = 0;
  data.player->ForgetAim();  // the child hasn't seen these letters yet
  data.touchControl->OnLettersComeUp();
  std::vector petals{0xFFC93C_rgb, 0xF08BB4_rgb, 0xA98BE8_rgb};
  Random::Shuffle(petals);
  size_t bloomed = 0;
  _targets->DespawnAll();
  _targets->Spawn({.targets = {ItemAt(_processedRoundElements.targets, _currentRoundTargetIndex)}},
                  sector->letterPositions(), [&](GameTarget& target) {
                    target.Get<LetterQuestTarget>()->Bloom(petals[bloomed++ % petals.size()]);
                  });
}

Ref<LetterQuestTarget> LetterQuestGameLogic::rightLetter() const {
  const MinigameTargets::Targets right = _targets->targets();
  return right.empty() ? nullptr : right.front()->Get<LetterQuestTarget>();
}

// A letter that is touched before its task is open counts as soon as it is, since the touch is told again.
void LetterQuestGameLogic::OnCorrectTargetSelected(Ref<LetterQuestTarget> target) {
  if (target != rightLetter() || !_lifecycle->hasTaskStarted()) return;
  if (!data.player->IsAimedAt(*target)) _lifecycle->MarkAnswerShown();  // luck is no reading
  const Ref<LetterQuestSector> sector = data.levelGenerator->GetSector(_sectorIndex);
  sector->HideBarrier();
  for (const Vec3 place : {sector->barrierPosition(), target->GetPosition()}) _vfxPlayer->CorrectEvent(place);
  AudioChannel::Play(_audio->correctAnswer);

  _pickedSound = target->gpc().phoneme;
  _gpcBuilder->TryAddGPC(target->gpc(), _currentRoundTargetIndex);
  data.vine->Show(_currentRoundTargetIndex++, target->gpc());
  data.levelGenerator->CloseBehind(++_sectorIndex);
  _targets->DespawnAll();
  _voice->Stop();
  HidePointer();
  if (!isWordCompleted()) SendFrogOn();  // it stays to hear a finished word sounded out
  onCorrectTarget();
}

void LetterQuestGameLogic::SendFrogOn() {
  data.player->TravelTo(LetterQuestSector::width * _sectorIndex + LetterQuestSector::wayIn);
}

Routine LetterQuestGameLogic::ReachSector() {
  SendFrogOn();
  co_await While([this] { return data.player->isTravelling(); });
}

void LetterQuestGameLogic::OnWrongTargetSelected(Ref<LetterQuestTarget> target) {
  if (!rightLetter()) return;
  _pickedSound = target->gpc().phoneme;
  _voice->Stop();
  if (++_mistakes > 1) {
    rightLetter()->isGlowing(true);
    _lifecycle->MarkAnswerShown();
  }
  onErrorTarget();
}

void LetterQuestGameLogic::HidePointer() {
  if (_handUI->isShown()) _handUI->Hide();
}

void LetterQuestGameLogic::ShowRightPull() {
  if (!rightLetter()) return;
  _lifecycle->MarkAnswerShown();
  _handUI->ShowDrag(data.player, _handUI->WithOffset(rightLetter()), 4, 1.6f,
                    {this, &LetterQuestGameLogic::HidePointer});
}

float LetterQuestGameLogic::SoundOutPick() {
  constexpr float breath = .5f;
  const float seconds = _audio->SayAside({SoundOf(_pickedSound)});
  if (!isWordCompleted()) return seconds;
  return _voice->Review(
      _word, seconds + breath, [this](int index) { data.vine->PointOut(index); },
      [this] { data.confetti->Play(); });
}

void LetterQuestGameLogic::SayHint() {
  if (!rightLetter()) return;
  const PhonemeKey sound = rightLetter()->gpc().phoneme;
  if (_mistakes > 0 || sound == PhonemeKey::NONE)
    _voice->SayWanted(sound, [this] { data.vine->PointOut(_currentRoundTargetIndex); });
}

}  // namespace Tandrel::LetterQuest
