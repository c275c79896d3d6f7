#include "minigames/search-shooters/roomtidy/RoomTidyGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "minigame/ui/SoundingOut.h"

namespace Tandrel::RoomTidy {

void RoomTidyGameLogic::OnEnableModule() {
  for (const Ref<RoomTidyBox>& box : _data->boxes) {
    Listen(box->onCorrectMatch, [=, this](Ref<RoomTidyMatchable> thing) { OnCorrectMatch(*box, thing); });
    Listen(box->onIncorrectMatch, [=, this](Ref<RoomTidyMatchable> thing) { OnIncorrectMatch(*box, thing); });
  }
  Listen(_lifecycle->onPause, [this] {
    for (const Ref<RoomTidyMatchable>& matchable : _matchables) matchable->LetGo();
  });
}

void RoomTidyGameLogic::SetupRound(const RoundElements& roundElements) {
  CleanupMatchables();
  _audio->StopVOX();
  _data->InitializeBoxes(roundElements.phonemeKeys);
  AudioChannel::Play(_audio->intro);
  _targets->Spawn(roundElements, _screenPoints->shuffledOffScreenPoints(), [this](GameTarget& target) {
    const Ref<RoomTidyMatchable> matchable = _matchables.emplace_back(target.Get<RoomTidyMatchable>());
    matchable->onGrab += {this, &RoomTidyGameLogic::OnGrabMatchable};
    matchable->onDrop += {this, [this] {
                            UpdateHunger();
                            _inputStruggleDetector->Restart();
                          }};
    matchable->onDespawn += {this, [=, this] { _targets->Despawn(matchable); }};
  });
  _isRoomCleared = false;
}

void RoomTidyGameLogic::CleanupMatchables() {
  StopRoutine(_scattering);
  _matchables.clear();
  _targets->DespawnAll();
}

void RoomTidyGameLogic::StartScatterMatchablesRoutine() {
  _scattering = StartRoutine(ScatterMatchablesRoutine(_screenPoints->shuffledOnScreenPoints()));
}

Routine RoomTidyGameLogic::ScatterMatchablesRoutine(std::vector<Vec3> points) {
  const Matchables things = _matchables;
  for (size_t index = 0; index < things.size(); ++index) {
    co_await NextFrame();
    things[index]->MoveTo(points[index % points.size()]);
  }
  AudioChannel::Play(_audio->spawn, 1);
}

void RoomTidyGameLogic::SetMatchableInteractable(bool value) {
  for (const Ref<RoomTidyMatchable>& matchable : _matchables) matchable->SetInteractable(value);
}

Ref<RoomTidyBox> RoomTidyGameLogic::BoxFor(const RoomTidyMatchable& matchable) const {
  Ref<RoomTidyBox> found;
  for (const Ref<RoomTidyBox>& box : _data->boxes) {
    if (box->Fits(matchable)) found = box;
  }
  return found;
}

// A thing says its name; after a mistake its first sound too, and after two its chest gapes.
void RoomTidyGameLogic::OnGrabMatchable(Ref<RoomTidyMatchable> matchable) {
  const GameElement& word = *matchable->gameElement();
  AudioClips clips;
  if (word.audio) clips.push_back(word.audio);
  if (matchable->mistakes > 0) clips.push_back(SoundOf(word.gPCText[0].phoneme));
  _audio->StopAside();
  if (!clips.empty()) AudioChannel::PlayInARow(_audio->runtimeVOX(), clips);
  _inputStruggleDetector->Restart();  // a thing that stays in the hand brings help too

  matchable->isAnswerShown |= showsEveryAnswer || matchable->mistakes >= 2;
  UpdateHunger();
  for (const Ref<RoomTidyBox>& box : _data->boxes) {
    if (box->Fits(*matchable)) {
      box->AdjustBoxCollider(_data->correctBoxColliderSize, _data->correctBoxColliderOffset);
    } else {
      box->AdjustBoxCollider(_data->wrongBoxColliderSize, _data->wrongBoxColliderOffset);
    }
  }
  AudioChannel::Play(_audio->selected);
  onGrab();
}

void RoomTidyGameLogic::OnCorrectMatch(const RoomTidyBox& box, Ref<RoomTidyMatchable> matchable) {
  std::erase(_matchables, matchable);
  _lastBoxed = matchable->gameElement();
  _placementClips = {SoundOf(box.phonemeKey()), _lastBoxed->audio};
  _isRoomCleared = _matchables.empty();
  if (_isRoomCleared) _vfxPlayer->CorrectEvent({});
  if (matchable->isAnswerShown) _lifecycle->MarkAnswerShown();
  UpdateHunger();
  AudioChannel::Play(_audio->matched);
  onCorrectTarget();
  onMatchableBoxed();
}

void RoomTidyGameLogic::OnIncorrectMatch(const RoomTidyBox& box, Ref<RoomTidyMatchable> matchable) {
  _lastBoxed = matchable->gameElement();
  _placementClips = {SoundOf(box.phonemeKey())};
  _inputStruggleDetector->Restart();
  AudioChannel::Play(_audio->incorrectSFX);
  if (matchable->isPassing()) {
    onCloseMiss();
  } else {
    ++matchable->mistakes;
    onErrorTarget();
  }
  onMatchableBoxed();
}

// One thing may be held while another lands, or two may be held at once.
void RoomTidyGameLogic::UpdateHunger() {
  for (const Ref<RoomTidyBox>& box : _data->boxes) {
    box->SetHungry(std::ranges::any_of(_matchables, [&](const Ref<RoomTidyMatchable>& matchable) {
      return matchable->isHeld() && matchable->isAnswerShown && box->Fits(*matchable);
    }));
  }
}

}  // namespace Tandrel::RoomTidy
