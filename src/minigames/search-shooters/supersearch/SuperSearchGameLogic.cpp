#include "minigames/search-shooters/supersearch/SuperSearchGameLogic.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/drawing/Sprite.h"
#include "foundation/tools/Lerp.h"
#include "literacy/characters/SoundFriends.h"
#include "literacy/phonics/PhonicsUtility.h"

namespace Tandrel::SuperSearch {

static constexpr float faintestOpacity = .01f;

void SuperSearchGameLogic::OnEnableModule() {
  AimingGameLogic::OnEnableModule();
  Listen(_spyglass->value()->onTargetSearch, &SuperSearchGameLogic::OnSpyglassTargetFound);
  Listen(onCorrectTarget, [this] {
    StopShowRightTarget();
    AudioChannel::Play(_audio->correctObjectSelected);
  });
}

void SuperSearchGameLogic::SetupRound(const RoundElements& roundElements) {
  targets->DespawnAll();
  targets->Spawn(roundElements);
  SetTargetScaleAndPosition();
  ShowTargets(false);
}

std::vector<SuperSearchGameLogic::ScaleRange> SuperSearchGameLogic::CreateScaleRanges(size_t count) const {
  const auto at = [this](float share) { return Lerp(data.targetScaleMin, data.targetScaleMax, share); };
  std::vector<ScaleRange> bands{{at(0), at(.1f), .2f}, {at(.9f), at(1), .75f}, {at(.3f), at(.7f), .5f}};
  Random::Shuffle(bands);
  const float total = bands[0].weight + bands[1].weight + bands[2].weight;

  std::vector<ScaleRange> ranges;
  size_t band = 0;
  float bound = bands[0].weight;
  for (size_t picture = 0; picture < count; ++picture) {
    if (total * picture / count > bound) {
      band = std::min(band + 1, bands.size() - 1);
      bound += bands[band].weight;
    }
    ranges.push_back(bands[band]);
  }
  return ranges;
}

float SuperSearchGameLogic::CalculateOpacityForScale(float scale) const {
  return std::clamp(InverseLerp(data.targetScaleMax, data.targetScaleMin, scale), data.targetOpacityClampMin,
                    data.targetOpacityClampMax);
}

void SuperSearchGameLogic::SetTargetScaleAndPosition() {
  const std::vector<Vec3>& points = _screenPoints->shuffledOnScreenPoints();
  // Decoys come last, so they are what a round loses that has more pictures than the sky has points.
  while (targets->allTargets().size() > points.size()) targets->Despawn(targets->allTargets().back());

  MinigameTargets::Targets pictures = targets->allTargets();
  Random::Shuffle(pictures);  // the bands come in turn, and must not tell the right one apart
  const std::vector<ScaleRange> ranges = CreateScaleRanges(pictures.size());
  for (size_t i = 0; i < pictures.size(); ++i) {
    const float scale = Random::Range(ranges[i].min, ranges[i].max);
    pictures[i]->object().position(points[i]);
    pictures[i]->object().localScale(scale);
    pictures[i]->opacity(CalculateOpacityForScale(scale));
    pictures[i]->Get<SortingGroup>()->order = int(i);
  }
}

void SuperSearchGameLogic::ShowTargets(bool value) {
  for (const Ref<GameTarget>& picture : targets->allTargets()) picture->SetActive(value);
  if (value) return StartShowRightTarget();
  StopShowRightTarget();
}

void SuperSearchGameLogic::StartShowRightTarget() {
  StopShowRightTarget();
  _fadeDecoysRoutine = StartRoutine(FadeDecoys());
  _appearTargetsRoutine = StartRoutine(AppearTargets());
}

void SuperSearchGameLogic::StopShowRightTarget() {
  StopRoutine(_fadeDecoysRoutine);
  StopRoutine(_appearTargetsRoutine);
}

Routine SuperSearchGameLogic::FadeDecoys() {
  co_await Seconds(data.targetFadeDelay);
  for (const Ref<GameTarget>& decoy : targets->decoys()) {
    while (decoy->opacity() >= faintestOpacity) {
      decoy->opacity(decoy->opacity() - data.targetFadeSpeed * Time::delta());
      co_await NextFrame();
    }
    targets->Despawn(decoy);
    if (targets->decoys().empty()) _lifecycle->MarkAnswerShown();
  }
}

Routine SuperSearchGameLogic::AppearTargets() {
  co_await Seconds(data.targetFadeDelay);
  for (const Ref<GameTarget>& picture : targets->targets()) {
    while (picture->opacity() < 1) {
      picture->opacity(picture->opacity() + data.targetAppearSpeed * Time::delta());
      co_await NextFrame();
    }
  }
}

void SoundSearchMinigameLogic::SetupRound(const RoundElements& roundElements) {
  const GPCText& word = roundElements.targets.front().target->gPCText;
  const auto characterOf = [](PhonemeKey key) {
    const LumaglyphCharacter character = soundFriends->Item(key);
    return MakeGameElement({.phonemeKey = key, .audio = character.soundAudio, .image = character.idlePose});
  };

  std::vector<PhonemeKey> keys = roundElements.phonemeKeys;
  Random::Shuffle(keys);
  Target characters{characterOf(word[0].phoneme)};
  for (const PhonemeKey key : keys) {
    if (!FirstPhonemeComparer::Compare(key, word)) characters.decoys.push_back(characterOf(key));
  }
  SuperSearchGameLogic::SetupRound({.targets = {characters}});
}

}  // namespace Tandrel::SuperSearch
